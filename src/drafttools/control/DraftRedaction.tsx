/*
 * Masks the chosen kinds of detail in a text and, once the preview has been seen, offers the
 * result in place of the draft. The text may be typed or taken from the draft. When it was taken,
 * the draft is remembered, so a later change to it blocks masking until the text is taken again or
 * edited.
 */
import { useState } from "react";
import { TickBox } from "../../ui/choosing";
import { Fact } from "../kit/asides";
import type { ToolHost } from "../kit/contract";
import { DraftTextField, ForDraft, fitsDraft } from "../kit/draft";
import { Hint, Next, Results, Step, Warning } from "../kit/face";
import { useOutcome } from "../kit/outcome";
import { MAX_TEXT, REDACTION_LABELS, type Redaction, type RedactionCategory, redactDraft } from "./redact";

/**
 * The order of the labels sets the order of the tick boxes and of the chosen categories.
 */
const CATEGORIES = Object.keys(REDACTION_LABELS) as RedactionCategory[];

/** Masks in the draft what one may not want to show. */
export function DraftRedaction({ draft, onReplace }: Pick<ToolHost, "draft" | "onReplace">) {
  const [text, setText] = useState("");
  /** the draft, where the text is taken of it */
  const [source, setSource] = useState<string>();
  const [categories, setCategories] = useState(CATEGORIES);
  const masked = useOutcome<Redaction | undefined>({ of: [text, categories, draft] });
  // Typed text has no source and so can't become old.
  const isOld = source !== undefined && source !== draft;

  // The source is found by comparing texts, so one edited letter makes the text the person's own
  // and ends the tie to the draft. What is remembered is the whole draft, not the part that was
  // taken, so a change past MAX_TEXT is noticed too.
  const write = (next: string) => {
    setText(next);
    setSource(next && next === draft.slice(0, MAX_TEXT) ? draft : undefined);
  };
  // Filtering the full list, not adding to the chosen one, keeps the order fixed and rules out
  // duplicates.
  const choose = (category: RedactionCategory, isWanted: boolean) =>
    setCategories(CATEGORIES.filter((one) => (one === category ? isWanted : categories.includes(one))));
  return (
    <>
      <Step>
        <Hint>المعالجة على هالجهاز فقط. الحجب اختياري وما بيكتشف كل المعلومات الحساسة. ما منغيّر شي قبل موافقتك.</Hint>
        <DraftTextField
          label="النص الخاص للمراجعة"
          maxLength={MAX_TEXT}
          draft={draft}
          take={draft.slice(0, MAX_TEXT)}
          takeLabel="استخدم نص المسودة المختار"
          value={text}
          onChange={write}
        />
        {isOld && <Warning>تغيّرت المسودة. استورد النسخة الحالية من جديد إذا بدك تحجب منها.</Warning>}
        {CATEGORIES.map((category) => (
          <TickBox
            key={category}
            checked={categories.includes(category)}
            onChange={(isWanted) => choose(category, isWanted)}
          >
            {REDACTION_LABELS[category]}
          </TickBox>
        ))}
        <Next
          disabled={isOld || !text.trim() || categories.length === 0}
          onClick={() => masked.run(() => redactDraft(text, categories))}
        >
          عاين النسخة المحجوبة
        </Next>
      </Step>
      <Results>
        {masked.is === "done" && masked.value && (
          <Masked
            {...masked.value}
            onReplace={(value) => {
              onReplace(value);
              // Clears the source too. Otherwise the draft just replaced would differ from it and
              // bring up the warning.
              write("");
            }}
          />
        )}
      </Results>
    </>
  );
}

/**
 * The button needs at least one masked place, since with a count of 0 there is nothing to replace
 * the draft for.
 */
function Masked({ value, count, onReplace }: Redaction & Pick<ToolHost, "onReplace">) {
  return (
    <section className="dt-made" aria-label="معاينة الحجب المحلي">
      <Fact>{`المواضع المحجوبة: ${count}`}</Fact>
      <ForDraft
        text={value}
        // It takes the draft's place.
        draft=""
        fits={(draft, text) => count > 0 && fitsDraft(draft, text)}
        onAdd={onReplace}
        label="استبدل المسودة بالنص المحجوب"
      />
    </section>
  );
}
