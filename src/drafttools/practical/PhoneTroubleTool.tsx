/*
 * Looks up steps for a phone problem, by a chosen kind, by the text of an error, or by both.
 * `phoneSteps` does the matching when the button is pressed; the component shows its list or, when
 * there is none, a sentence that asks for the kind.
 */
import { useState } from "react";
import { Select } from "../../ui/choosing";
import { Hint, Made, Next, Reading, Results, Step } from "../kit/face";
import { useOutcome } from "../kit/outcome";
import { TextField } from "../kit/TextField";
import { type PhoneTrouble, phoneSteps } from "./devices";
import "./practical.css";

/** What to try when a phone doesn't do as it should. */
export function PhoneTroubleTool() {
  // The empty string is the option that relies on the error text. It becomes undefined on the way
  // to `phoneSteps`, and the button then needs a message that isn't blank.
  const [kind, setKind] = useState<PhoneTrouble | "">("");
  const [message, setMessage] = useState("");
  // Undefined is a result here: the message wasn't recognised. Only `is` tells it from not having
  // asked yet.
  const steps = useOutcome<readonly string[] | undefined>({ of: [kind, message] });
  return (
    <>
      <Step>
        <Hint>إرشادات محلية حسب عرض المشكلة أو النصّ اللي أدخلته. ما في مشاركة شاشة أو تحكم بالجهاز.</Hint>
        <Select label="نوع المشكلة" value={kind} onChange={({ target }) => setKind(target.value as PhoneTrouble | "")}>
          <option value="">اعتمد على نص الخطأ</option>
          <option value="connection">الإنترنت</option>
          <option value="storage">التخزين</option>
          <option value="frozen">تعليق تطبيق</option>
        </Select>
        <TextField label="نص الخطأ الظاهر" maxLength={100} value={message} onChange={setMessage} />
        <Next
          disabled={!kind && !message.trim()}
          onClick={() => steps.run(() => phoneSteps(kind || undefined, message))}
        >
          اعرض خطوات آمنة
        </Next>
      </Step>
      <Results>
        {steps.is === "done" && (
          <Made title="خطوات الهاتف">
            <Reading>
              {steps.value ? (
                <ol className="dt-numbered">
                  {steps.value.map((step) => (
                    <li key={step}>{step}</li>
                  ))}
                </ol>
              ) : (
                "ما عرفت هالرسالة. اختَر نوع المشكلة، أو راجع دعم التطبيق قبل أي إجراء مؤثّر."
              )}
            </Reading>
          </Made>
        )}
      </Results>
    </>
  );
}
