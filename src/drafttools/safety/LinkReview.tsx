/*
 * Reviews the shape of a link when the person asks for it and shows what stands out. The field
 * starts with the draft, a press of the button hands its text to reviewLinkShape, and useOutcome
 * holds the result until Review draws it. The link is shown as text and never as something to tap.
 */
import { useState } from "react";
import { noI18n } from "../../ui/noI18n";
import type { ToolHost } from "../kit/contract";
import { Alert, Hint, Made, Next, Reading, Results, Step } from "../kit/face";
import { useOutcome } from "../kit/outcome";
import { TextField } from "../kit/TextField";
import { type LinkReviewResult, MAX_LINK, reviewLinkShape } from "./link";
import "./safety.css";

/** Looks at a link without opening it. */
export function LinkReview({ draft }: Pick<ToolHost, "draft">) {
  // Trimming comes before cutting, so that spaces in front don't use up the MAX_LINK characters.
  // It happens on the first render only.
  const [link, setLink] = useState(() => draft.trim().slice(0, MAX_LINK));
  const review = useOutcome<LinkReviewResult>({ of: [link] });
  return (
    <>
      <Step>
        <Hint>فحص شكلي محلي للرابط قبل فتحه. ما بنتّصل بالموقع وما منقدر نضمن إنه آمن.</Hint>
        <TextField
          label="الرابط المراد مراجعته"
          dir="ltr"
          inputMode="url"
          autoCapitalize="off"
          spellCheck={false}
          maxLength={MAX_LINK}
          value={link}
          onChange={setLink}
        />
        <Next disabled={!link.trim()} onClick={() => review.run(() => reviewLinkShape(link))}>
          راجع الرابط
        </Next>
      </Step>
      <Results>
        {review.is === "done" && (
          <Made title="نتيجة مراجعة الرابط">
            <Review {...review.value} />
          </Made>
        )}
      </Results>
    </>
  );
}

function Review(review: LinkReviewResult) {
  // An invalid link ends here, before its host or indicators are read.
  if (review.status === "invalid") return <Alert>حط رابطاً كاملاً من دون مسافات أو محارف تحكّم.</Alert>;
  const { hostname, indicators } = review;
  // The host's paragraph is left out when there is none. Its left-to-right isolation keeps the
  // parts of the name in order within the Arabic sentence.
  return (
    <Reading>
      {hostname && (
        <p>
          النطاق الفعلي:{" "}
          <b>
            <bdi dir="ltr" {...noI18n(true)}>
              {hostname}
            </bdi>
          </b>
        </p>
      )}
      {indicators.length > 0 ? (
        <ul className="dt-indicators">
          {indicators.map((indicator) => (
            <li key={indicator}>{indicator}</li>
          ))}
        </ul>
      ) : (
        <p>ما طلع مؤشر واضح بالفحص المحلي. هالشي مو ضمان أمان.</p>
      )}
      <p>إذا الرابط بيطلب تسجيل دخول أو دفعة، افتح الموقع من التطبيق الرسمي أو اكتب عنوانه المعروف بنفسك.</p>
    </Reading>
  );
}
