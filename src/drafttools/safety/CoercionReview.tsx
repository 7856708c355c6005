/*
 * Checks the wording of a message for signs of a threat when the person asks for it. The text
 * starts as the draft, can be edited, and goes to coercionIndicators on a press of the button;
 * useOutcome holds the answer, and the result appears once it is done. Nothing here sends, blocks
 * or reports.
 */
import { useState } from "react";
import type { ToolHost } from "../kit/contract";
import { cut } from "../kit/cut";
import { Area } from "../kit/draft";
import { Hint, Made, Next, Reading, Results, Step } from "../kit/face";
import { useOutcome } from "../kit/outcome";
import { coercionIndicators, MAX_TEXT } from "./coercion";
import "./safety.css";

/** Says when a message is worded like a threat, and what helps then. */
export function CoercionReview({ draft }: Pick<ToolHost, "draft">) {
  // The function runs on the first render only, so a later change of the draft doesn't overwrite
  // what was typed.
  const [text, setText] = useState(() => cut(draft, MAX_TEXT));
  // An empty array is a finished review too: the list is left out and the text says that no
  // pattern was found. The indicators serve as React keys, so they have to differ from one
  // another.
  const indicators = useOutcome<string[]>({ of: [text] });
  return (
    <>
      <Step>
        <Hint>أداة اختيارية لمراجعة صياغة رسالة. ما بتحكم على مرسلها وما بتبلّغ عنه تلقائياً.</Hint>
        <Area label="النص المراد مراجعته" maxLength={MAX_TEXT} value={text} onChange={setText} />
        <Next disabled={!text.trim()} onClick={() => indicators.run(() => coercionIndicators(text))}>
          راجع مؤشرات التهديد
        </Next>
      </Step>
      <Results>
        {indicators.is === "done" && (
          <Made title="نتيجة مراجعة التهديد">
            <Reading>
              {indicators.value.length > 0 && (
                <ul className="dt-indicators">
                  {indicators.value.map((indicator) => (
                    <li key={indicator}>{indicator}</li>
                  ))}
                </ul>
              )}
              <p>
                {indicators.value.length > 0
                  ? "إذا حسّيت بتهديد، لا تبعت مال أو رموز. احفظ الرسالة الأصلية لأدلتك، واحكِ لشخص بتثق فيه. بإمكانك تستخدم الحظر أو الإبلاغ بنفسك. إذا في خطر مباشر، تواصل مع الطوارئ المحلية."
                  : "ما لقيت صياغة واضحة بالأنماط المحدودة اللي بفحصها. إذا حسّيت بخطر لا تعتمد على هالنتيجة."}
              </p>
            </Reading>
          </Made>
        )}
      </Results>
    </>
  );
}
