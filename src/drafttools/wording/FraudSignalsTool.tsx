/*
 * Runs a pasted message through a set of rules and lists the signs they find, each with a title
 * and what to do next. The text goes from the field to findFraudSignals on a press, and its list
 * goes straight to the page.
 */
import { useState } from "react";
import type { ToolHost } from "../kit/contract";
import { Hint, Made, Next, Reading, Results, Step } from "../kit/face";
import { useOutcome } from "../kit/outcome";
import { type FraudSignal, findFraudSignals } from "./fraud";
import { SourceField } from "./SourceField";
import "./wording.css";

/** Shows what in a message is worth a second look before one pays. */
export function FraudSignalsTool({ draft }: Pick<ToolHost, "draft">) {
  const [text, setText] = useState("");
  // An empty list is a finished result and differs from not having run. It gets its own words,
  // which say that finding no sign proves nothing about the request.
  const signals = useOutcome<FraudSignal[]>({ of: [text] });
  // `code` is the key of a list item, so one result should hold each code once.
  return (
    <>
      <Step>
        <Hint>
          فحص تحذيري على هالجهاز. لا تلصق كلمة السر أو رمزك الحقيقي. الروابط ما بتنفتح، وما عم نتحقق من هوية المرسل.
        </Hint>
        <SourceField label="نص طلب الدفع أو الرسالة" value={text} onChange={setText} draft={draft} />
        <Next disabled={!text.trim()} onClick={() => signals.run(() => findFraudSignals(text))}>
          افحص إشارات الاحتيال
        </Next>
      </Step>
      <Results>
        {signals.is === "done" && (
          <Made title="إشارات الاحتيال">
            <Reading>
              {signals.value.length > 0 ? (
                <>
                  <p>إشارات تستحق التأكّد، مو إثبات احتيال.</p>
                  <ul className="dt-signs">
                    {signals.value.map(({ code, title, next }) => (
                      <li key={code}>
                        <b>{title}</b> {next}
                      </li>
                    ))}
                  </ul>
                </>
              ) : (
                "ما لقيت إشارة من القواعد المتاحة. هاد مو تأكيد إن الطلب آمن."
              )}
            </Reading>
          </Made>
        )}
      </Results>
    </>
  );
}
