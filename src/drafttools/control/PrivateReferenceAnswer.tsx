/*
 * Looks up a typed question in a reference that the person has written and allowed, and shows the
 * answer found there. Reference, question and consent are held in component state, and the search
 * runs when the button is pressed. An empty result is shown as no clear match.
 */
import { useState } from "react";
import { TickBox } from "../../ui/choosing";
import { noI18n } from "../../ui/noI18n";
import { Area } from "../kit/draft";
import { Hint, Next, Reading, Results, Step } from "../kit/face";
import { useOutcome } from "../kit/outcome";
import { TextField } from "../kit/TextField";
import { findReferenceAnswer, MAX_REFERENCE } from "./reference";

const NOTE =
  "مساعد كتابة خاص يمكن تستخدمه أثناء المكالمة: الجواب فقط من مرجع بتوافق عليه. ما بيسمع المكالمة ولا بيفتح المايك. اكتب كل مرجع بشكل «سؤال => جواب».";

/** Answers from what one has written down for a call, and from nothing else. */
export function PrivateReferenceAnswer() {
  const [reference, setReference] = useState("");
  const [question, setQuestion] = useState("");
  const [isAllowed, setAllowed] = useState(false);
  // The search depends on these three, so they are named as what the answer belongs to.
  const answer = useOutcome<string | undefined>({ of: [reference, question, isAllowed] });
  return (
    <>
      <Step>
        <Hint>{NOTE}</Hint>
        <Area
          label="المرجع الخاص"
          maxLength={MAX_REFERENCE}
          value={reference}
          onChange={(next) => {
            setReference(next);
            // The consent covers the reference as it was when ticked, so any edit takes it back.
            // Another question may be asked under the same consent.
            setAllowed(false);
          }}
        />
        <TickBox checked={isAllowed} onChange={setAllowed}>
          بسمح باستخدام هالمرجع بس
        </TickBox>
        <TextField label="سؤالك أثناء المكالمة" maxLength={180} value={question} onChange={setQuestion} />
        <Next
          disabled={!isAllowed || !reference.trim() || !question.trim()}
          onClick={() => answer.run(() => findReferenceAnswer(question, reference))}
        >
          اعرض جواباً خاصاً
        </Next>
      </Step>
      <Results>
        {answer.is === "done" &&
          (answer.value ? (
            <Reading>
              <p dir="auto" {...noI18n(true)}>
                {answer.value}
              </p>
            </Reading>
          ) : (
            <Reading>ما لقيت جواب واضح ومطابق بالمرجع الموافق عليه.</Reading>
          ))}
      </Results>
    </>
  );
}
