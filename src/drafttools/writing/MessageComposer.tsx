/*
 * Turns typed details into a message with a greeting and, if wanted, a closing, and offers it for
 * the draft. The button runs `composeMessage` on the details, tone, language and length chosen at
 * that moment, and `of` names all four. The outcome then holds either the composed text, shown as
 * a preview, or a mark that it was added, shown as a note. One value carries both states, so the
 * two cannot appear together.
 */
import { useState } from "react";
import { Select, TickBox } from "../../ui/choosing";
import type { ToolHost } from "../kit/contract";
import { DraftTextField } from "../kit/draft";
import { Hint, Next, Pair, Results, Said, Step } from "../kit/face";
import { useOutcome } from "../kit/outcome";
import { composeMessage, MAX_DETAILS, TONE_LABELS, type Tone, type WritingLanguage } from "./compose";
import { SuggestionPreview } from "./SuggestionPreview";
import { WritingLanguageSelect } from "./WritingLanguageSelect";

/**
 * A symbol equals no composed text, so checking for a string is enough to tell the two states
 * apart.
 */
const ADDED = Symbol("added");
const TONES = Object.entries(TONE_LABELS);

/** Dresses what one has to say in a greeting and a closing. */
export function MessageComposer({ draft, onAdd }: Pick<ToolHost, "draft" | "onAdd">) {
  const [details, setDetails] = useState("");
  const [tone, setTone] = useState<Tone>("formal");
  const [language, setLanguage] = useState<WritingLanguage>("shami");
  // True leaves out the closing; the greeting stays. A neutral tone has neither, whatever is
  // ticked.
  const [isShort, setShort] = useState(true);
  // After adding, `clear` only swaps the value for `ADDED`. It leaves these inputs alone, so the
  // details stay in the field for another wording.
  const message = useOutcome<string | typeof ADDED>({ of: [details, tone, language, isShort] });
  return (
    <>
      <Step>
        <Hint>صيغ رسالة من التفاصيل اللي بتدخلها. اللغة بتغيّر المقدّمة والخاتمة، ما بترجم جسم النص.</Hint>
        <DraftTextField
          label="تفاصيل الرسالة"
          rows={4}
          maxLength={MAX_DETAILS}
          value={details}
          onChange={setDetails}
          draft={draft}
          takeLabel="استخدم نص المسودة الحالية"
        />
        <Pair>
          <Select label="نبرة الرسالة" value={tone} onChange={({ target }) => setTone(target.value as Tone)}>
            {TONES.map(([id, name]) => (
              <option key={id} value={id}>
                {name}
              </option>
            ))}
          </Select>
          <WritingLanguageSelect value={language} onChange={setLanguage} />
        </Pair>
        <TickBox checked={isShort} onChange={setShort}>
          مقدّمة وخاتمة مختصرة
        </TickBox>
        <Next
          disabled={!details.trim()}
          onClick={() => message.run(() => composeMessage(details, tone, language, isShort))}
        >
          عاين الصياغة
        </Next>
      </Step>
      <Results>
        {message.is === "done" && message.value === ADDED && <Said>انضاف النص للمسودة، ما انبعت.</Said>}
        {message.is === "done" && typeof message.value === "string" && (
          <SuggestionPreview text={message.value} draft={draft} onAdd={onAdd} clear={() => message.run(() => ADDED)} />
        )}
      </Results>
    </>
  );
}
