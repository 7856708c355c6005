/*
 * Tells whether a proposed delivery time falls within a window that the recipient has allowed. The
 * button waits for the window, the time and the consent; pressing it parses both and compares them
 * in milliseconds. Nothing is sent or scheduled, and the result is only a message.
 */
import { useState } from "react";
import { TickBox } from "../../ui/choosing";
import { parseLocalInputValue } from "../composer/times";
import { Alert, Hint, Next, Reading, Results, Step, Warning } from "../kit/face";
import { LocalTimeField } from "../kit/LocalTimeField";
import { useOutcome } from "../kit/outcome";
import { isFilled, NO_WINDOW, WindowFields } from "../kit/WindowFields";
import { parseLocalWindow } from "./windows";

/** Checks a time against the hours that somebody has allowed. */
export function DeliveryWindowCheck() {
  const [pair, setPair] = useState(NO_WINDOW);
  const [time, setTime] = useState("");
  const [hasAgreed, setAgreed] = useState(false);
  const check = useOutcome<"inside" | "outside" | "invalid">({ of: [pair, time, hasAgreed] });
  const start = () => {
    const [allowed, at] = [parseLocalWindow(pair.start, pair.end), parseLocalInputValue(time)];
    // The time is compared with undefined because 0 is a valid number of milliseconds and would
    // fail a plain truth test.
    if (!allowed || at === undefined) return "invalid";
    // The start belongs to the window and the end doesn't. For 09:00 to 12:00, a delivery at 09:00
    // is inside and one at 12:00 is outside.
    return at >= allowed.from && at < allowed.to ? "inside" : "outside";
  };
  return (
    <>
      <Step>
        <Hint>اختبار وقت مقترح ضمن نافذة وافق المستلم على مشاركتها، بتوقيت جهازك. ما في إرسال أو جدولة.</Hint>
        <WindowFields
          label="نافذة المستلم"
          pair={pair}
          onChange={(next) => {
            setPair(next);
            // Consent was given for the former window, so it ends with it. A new delivery time
            // leaves it standing.
            setAgreed(false);
          }}
        />
        <LocalTimeField label="وقت التسليم المقترح" value={time} onChange={setTime} />
        <TickBox checked={hasAgreed} onChange={setAgreed}>
          المستلم وافق على استخدام هالنافذة
        </TickBox>
        <Next disabled={!hasAgreed || !isFilled(pair) || !time} onClick={() => check.run(start)}>
          تحقّق من وقت التسليم
        </Next>
      </Step>
      <Results>
        {check.is === "done" && check.value === "invalid" && <Alert>راجع التاريخ والوقت.</Alert>}
        {check.is === "done" && check.value === "inside" && (
          <Reading>الوقت المقترح ضمن النافذة المسموحة. ما انبعت شي.</Reading>
        )}
        {check.is === "done" && check.value === "outside" && (
          <Reading>
            <Warning>الوقت المقترح خارج النافذة المسموحة.</Warning>
          </Reading>
        )}
      </Results>
    </>
  );
}
