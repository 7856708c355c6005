/*
 * Takes a phrase as heard and the speaker's own wording, shows both on a card, and offers only the
 * clarified one to the draft. The card is a copy made on request and depends on both fields, so
 * typing in either takes it away until it is asked for again.
 */
import { useState } from "react";
import type { ToolHost } from "../kit/contract";
import { Area, DraftTextField, ForDraft } from "../kit/draft";
import { Hint, Made, Next, Quote, Results, Said, Step } from "../kit/face";
import { useOutcome } from "../kit/outcome";

const LONGEST = 320;

/** Sets what was heard beside what the speaker says that it was. */
export function SpeechClarificationCard({ draft, onAdd }: Pick<ToolHost, "draft" | "onAdd">) {
  const [heard, setHeard] = useState("");
  const [meant, setMeant] = useState("");
  const [isAdded, setAdded] = useState(false);
  const card = useOutcome<{ original: string; clarified: string }>({ of: [heard, meant] });
  // Trimmed before they are compared: "hello " and "hello" count as the same, and no card can be
  // made of them.
  const [original, clarified] = [heard.trim(), meant.trim()];

  // Wraps a field's setter so that the message about the last addition goes away as soon as
  // something new is typed.
  const edit = (change: (text: string) => void) => (text: string) => {
    change(text);
    setAdded(false);
  };
  // Emptying the fields also drops the card, which depends on them. The setters are called
  // directly and not through edit, which would take the message away again.
  const close = () => {
    setHeard("");
    setMeant("");
    setAdded(true);
  };
  return (
    <>
      <Step title="بطاقة توضيح الكلام">
        <Hint>اكتب العبارة اللي سمعتها والبديل اللي يقصده المتحدّث. ما منخمّن الكلام وما منغيّر الأصل تلقائياً.</Hint>
        <DraftTextField
          label="العبارة الأصلية"
          rows={2}
          maxLength={LONGEST}
          value={heard}
          onChange={edit(setHeard)}
          draft={draft}
          takeLabel="استخدم نص المسودة كنسخة أصلية"
        />
        <Area label="توضيح المتحدّث" rows={2} maxLength={LONGEST} value={meant} onChange={edit(setMeant)} />
        <Next
          disabled={!original || !clarified || original === clarified}
          onClick={() => card.run(() => ({ original, clarified }))}
        >
          عاين بطاقة التوضيح
        </Next>
      </Step>
      <Results>
        {card.is === "done" && (
          <Made title="بطاقة التوضيح">
            <Hint>الأصل (ما تغيّر):</Hint>
            <Quote>{card.value.original}</Quote>
            <Hint>التوضيح المقترح:</Hint>
            <ForDraft
              text={card.value.clarified}
              draft={draft}
              onAdd={onAdd}
              label="وافق وأضف التوضيح للمسودة"
              onAdded={close}
            />
          </Made>
        )}
        {isAdded && <Said>أُضيف التوضيح للمسودة من دون إرسال.</Said>}
      </Results>
    </>
  );
}
