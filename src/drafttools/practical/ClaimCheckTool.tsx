/*
 * Takes a claim's topic, value and day together with quoted excerpts, has `compareClaim` weigh
 * them when the button is pressed, and shows the verdict above the excerpts that counted. The four
 * texts live in the form's state; the result sits in `useOutcome`, which is given the same four as
 * `of`. The comparison works on the typed text alone.
 */
import { useState } from "react";
import { noI18n } from "../../ui/noI18n";
import { Area } from "../kit/draft";
import { Hint, Made, Next, Pair, Reading, Results, Step } from "../kit/face";
import { useOutcome } from "../kit/outcome";
import { TextField } from "../kit/TextField";
import { type ClaimResult, compareClaim, type Evidence } from "./claim";

/**
 * `insufficient` also covers a claim for which only plans were quoted: their relation is
 * `context`, which settles nothing. One plan line on the right day and topic therefore puts this
 * text above a list that isn't empty.
 */
const STATUS_TEXT: Record<ClaimResult["status"], string> = {
  invalid: "التاريخ أو الادعاء غير صالح.",
  disagree: "المقتطفات اللي أدخلتها متعارضة.",
  match: "في مقتطف يطابق القيمة؛ الحقيقة مو متحقّقة.",
  differs: "القيم بالمقتطفات بتختلف عن القيمة اللي أدخلتها.",
  insufficient: "ما في تقارير مطابقة لليوم والموضوع.",
};

const RELATION_TEXT: Record<Evidence["relation"], string> = {
  match: "قيمة مطابقة",
  conflict: "قيمة مختلفة",
  context: "خطة، مو تقرير عن نتيجة",
};

/** Holds a claim against what one has quoted on it. */
export function ClaimCheckTool() {
  const [topic, setTopic] = useState("");
  const [value, setValue] = useState("");
  const [date, setDate] = useState("");
  const [excerpts, setExcerpts] = useState("");
  const result = useOutcome<ClaimResult>({ of: [topic, value, date, excerpts] });
  // Blank fields hold back the button, but a filled date that is no valid day gets through, and
  // `compareClaim` answers it with `invalid`.
  const isComplete = [topic, value, date, excerpts].every((text) => text.trim());
  return (
    <>
      <Step>
        <Hint>هالمقارنة بتقرأ المقتطفات اللي أدخلتها بس. ما بتزور المصادر، ولا بتتحقّق من صحة الخبر.</Hint>
        <TextField label="موضوع الادعاء" maxLength={120} value={topic} onChange={setTopic} />
        <Pair>
          <TextField label="القيمة المطروحة" maxLength={160} value={value} onChange={setValue} />
          <TextField label="تاريخ الادعاء YYYY-MM-DD" dir="ltr" maxLength={10} value={date} onChange={setDate} />
        </Pair>
        <Hint>كل سطر: رابط HTTPS | التاريخ | الموضوع | القيمة | المقتطف الذي يذكر القيمة | تقرير أو خطة.</Hint>
        <Area label="مقتطفات المصادر" maxLength={7_500} value={excerpts} onChange={setExcerpts} />
        <Next disabled={!isComplete} onClick={() => result.run(() => compareClaim(topic, value, date, excerpts))}>
          قارن الادعاء بالمقتطفات
        </Next>
      </Step>
      <Results>{result.is === "done" && <Comparison {...result.value} />}</Results>
    </>
  );
}

/**
 * A repeated excerpt is merged before it gets here and isn't counted as skipped: the same good
 * line twice and one line for another day give one entry and `skipped` 1. With `invalid` the list
 * is empty and `skipped` is 0, so the status sentence stands alone.
 */
function Comparison({ status, evidence, skipped }: ClaimResult) {
  return (
    <Made title="نتيجة مقارنة الادعاء">
      <Reading>
        <b>{STATUS_TEXT[status]}</b>
        {skipped > 0 && <p>{`استُبعدت ${skipped} أسطر بتاريخ أو موضوع أو تنسيق مختلف.`}</p>}
        {evidence.map(({ relation, source, date, quote }) => (
          <div key={`${source} ${relation} ${quote}`} className="dt-evidence">
            <h4>{RELATION_TEXT[relation]}</h4>
            <p dir="auto" {...noI18n(true)}>
              {quote}
            </p>
            <small>
              رابط المصدر المدخل: <bdi {...noI18n(true)}>{source}</bdi>؛ التاريخ: <bdi>{date}</bdi>
            </small>
          </div>
        ))}
      </Reading>
    </Made>
  );
}
