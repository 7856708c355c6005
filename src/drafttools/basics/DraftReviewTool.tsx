/*
 * Looks through the current draft on request and lists questions about what it leaves open, each
 * as a button that adds that question to the draft. The draft itself belongs to the host: it comes
 * in as a prop and changes through `onAdd`. Adding a question ends the round, so the next question
 * needs a new review.
 */
import { ArrowDownToLine } from "lucide-react";
import { useState } from "react";
import { noI18n } from "../../ui/noI18n";
import type { ToolHost } from "../kit/contract";
import { DraftIsEmpty, DraftIsFull, fitsDraftAsTyped } from "../kit/draft";
import { Next, Reading, Results, Said, Step } from "../kit/face";
import { useOutcome } from "../kit/outcome";
import { meetingMissingDetails, vaguenessQuestions } from "./review";
import "./basics.css";

/** Asks what the draft leaves open. */
export function DraftReviewTool({ draft, onAdd }: Pick<ToolHost, "draft" | "onAdd">) {
  const review = useOutcome<string[]>({ of: [draft] });
  const [isAdded, setAdded] = useState(false);
  const start = () => {
    setAdded(false);
    // Meeting questions come before those about vague wording. The question texts serve as React
    // keys below, so the two lists must not share one.
    review.run(() => [...meetingMissingDetails(draft), ...vaguenessQuestions(draft)]);
  };
  const add = (question: string) => {
    onAdd(question);
    // The list was made for the draft before this addition, so it is dropped as a whole: of three
    // questions, adding one removes the other two as well.
    review.clear();
    setAdded(true);
  };
  // An empty list is reported only once a review is done, so it isn't confused with no review yet.
  // The notice that the draft is full appears as soon as one question doesn't fit, while buttons
  // are disabled one by one: a shorter question may still be added.
  return (
    <>
      <Step>
        {!draft.trim() && <DraftIsEmpty />}
        <Next disabled={!draft.trim()} onClick={start}>
          راجع النص الحالي
        </Next>
      </Step>
      <Results>
        {review.is === "done" && review.value.length === 0 && (
          <Reading>ما لقيت تفاصيل ناقصة ضمن الأشياء اللي بقدر أراجعها.</Reading>
        )}
        {review.is === "done" && review.value.length > 0 && (
          <>
            {review.value.some((question) => !fitsDraftAsTyped(draft, question)) && <DraftIsFull />}
            <div className="dt-asks">
              {review.value.map((question) => (
                <button
                  key={question}
                  type="button"
                  disabled={!fitsDraftAsTyped(draft, question)}
                  onClick={() => add(question)}
                >
                  <ArrowDownToLine aria-hidden="true" />
                  <span>
                    أضف للمسودة: <b {...noI18n(true)}>{question}</b>
                  </span>
                </button>
              ))}
            </div>
          </>
        )}
        {isAdded && <Said>انضاف السؤال للمسودة، ما انبعت.</Said>}
      </Results>
    </>
  );
}
