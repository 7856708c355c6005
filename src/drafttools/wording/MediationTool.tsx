/*
 * Takes the points of two people and makes one text of them, with consent asked for twice. Before
 * the text is made, each side agrees to have its points shown; afterwards, each confirms having
 * read the result, and only then can it go to the draft. MediationTool holds the first pair of
 * ticks and Points the second.
 */
import { useState } from "react";
import { TickBox } from "../../ui/choosing";
import type { ToolHost } from "../kit/contract";
import { AddToDraft, Area, DraftText } from "../kit/draft";
import { Hint, Made, Next, Results, Step } from "../kit/face";
import { useOutcome } from "../kit/outcome";
import { splitMediationPoints, writeMediation } from "./mediation";

type Props = Pick<ToolHost, "draft" | "onAdd">;

/** six points with their line ends */
const MAX_SIDE = 1_445;

/** Sets what two people say beside each other, once both agree. */
export function MediationTool(props: Props) {
  const [first, setFirst] = useState("");
  const [isFirstWilling, setFirstWilling] = useState(false);
  const [second, setSecond] = useState("");
  const [isSecondWilling, setSecondWilling] = useState(false);
  // Both texts and both consents count as inputs, since the result rests on all four.
  const preview = useOutcome<string>({ of: [first, isFirstWilling, second, isSecondWilling] });
  return (
    <>
      <Step>
        <Hint>كل طرف يدخل نقاطه بنفسه وبموافقته. الجلسة بهالجهاز فقط، وما بتثبت هوية أو اتفاق.</Hint>
        <Area
          label="منظور الطرف الأول"
          maxLength={MAX_SIDE}
          value={first}
          onChange={(text) => {
            // New words need a new consent, so an edit takes back this side's tick. The other
            // side's tick stays, as its text hasn't changed.
            setFirst(text);
            setFirstWilling(false);
          }}
        />
        <TickBox checked={isFirstWilling} onChange={setFirstWilling}>
          الطرف الأول وافق على عرض نقاطه
        </TickBox>
        <Area
          label="منظور الطرف الثاني"
          maxLength={MAX_SIDE}
          value={second}
          onChange={(text) => {
            // The same rule for the second side: editing here leaves the first side's consent
            // standing.
            setSecond(text);
            setSecondWilling(false);
          }}
        />
        <TickBox checked={isSecondWilling} onChange={setSecondWilling}>
          الطرف الثاني وافق على عرض نقاطه
        </TickBox>
        <Next
          disabled={!first.trim() || !second.trim() || !isFirstWilling || !isSecondWilling}
          onClick={() => preview.run(() => writeMediation(splitMediationPoints(first, second)))}
        >
          راجع نقاط الطرفين
        </Next>
      </Step>
      <Results>
        {preview.is === "done" && (
          <section className="dt-made" aria-label="معاينة الوساطة">
            <Points text={preview.value} {...props} />
          </section>
        )}
      </Results>
    </>
  );
}

/**
 * Shows the joint text and keeps back the button that adds it until both have ticked. Unticking
 * either one takes the button away again.
 */
function Points({ text, draft, onAdd }: Props & { text: string }) {
  // Separate from the consents above: those allow the points to be shown, these say that the
  // finished text was read. They start unticked whenever this part is mounted.
  const [hasFirstRead, setFirstRead] = useState(false);
  const [hasSecondRead, setSecondRead] = useState(false);
  return (
    <Made title="مسودة النقاط">
      <DraftText>{text}</DraftText>
      <TickBox checked={hasFirstRead} onChange={setFirstRead}>
        الأول راجع المسودة
      </TickBox>
      <TickBox checked={hasSecondRead} onChange={setSecondRead}>
        الثاني راجع المسودة
      </TickBox>
      <Results>{hasFirstRead && hasSecondRead && <AddToDraft text={text} draft={draft} onAdd={onAdd} />}</Results>
    </Made>
  );
}
