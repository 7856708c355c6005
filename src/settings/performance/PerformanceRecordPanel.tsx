/*
 * Starts a performance recording and shows the latest report, both as sentences and as text to
 * copy. The recording and its report belong to the recorder module; the panel keeps copies in
 * state and refreshes them on each "perf-report" event. A recording that was already running when
 * the panel opened is thus picked up as well.
 */
import { useEffect, useState } from "react";
import { listen } from "../../core/events";
import { Pill } from "../../ui/buttons";
import { Actions, TextArea } from "../../ui/fields";
import { Note, Panel } from "../../ui/rows";
import { usePrefs } from "../prefs/prefs";
import { getAutoPerf } from "./governor";
import { clearPerfReport, isPerfRecording, readPerfReport, recordPerformance } from "./recorder";
import { type PerfReport, performanceReportText, verdictSentences } from "./report";
import "./panels.css";

/**
 * Indexed by getAutoPerf().level, so the order must run from the full look at 0 to motion switched
 * off at 2.
 */
const LEVELS = [
  "الوضع التلقائي الآن: الشكل الكامل.",
  "الوضع التلقائي خفّف التأثيرات وخفض معدل الشاشة إلى 90 هرتز لأن الأداء أو الحرارة أو توفير الطاقة تطلّب ذلك. سيعيدها وحده عند استقرار الأداء.",
  "الوضع التلقائي أوقف الحركة وخفض الشاشة إلى 60 هرتز لأن الهاتف حار أو الأداء ضعيف. سيعيدها وحده عند استقرار الأداء.",
] as const;

/** Records half a minute of real use and shows what it has found. */
export function PerformanceRecordPanel() {
  const { perf } = usePrefs();
  // The function itself is passed, so React calls it for the initial state only and not on each
  // render.
  const [isRecording, setIsRecording] = useState(isPerfRecording);
  const [report, setReport] = useState(readPerfReport);

  useEffect(
    () =>
      listen("perf-report", () => {
        setReport(readPerfReport());
        setIsRecording(isPerfRecording());
      }),
    [],
  );

  const record = async () => {
    setIsRecording(true);
    try {
      setReport(await recordPerformance());
    } catch {
      // Another recording runs; its report will come.
    }
    // Asks the recorder instead of assuming false: after a refused start, the other recording may
    // still be running and the button must stay disabled.
    setIsRecording(isPerfRecording());
  };

  return (
    <Panel className="perf-panel">
      {perf === "auto" && <Note>{LEVELS[getAutoPerf().level]}</Note>}
      <Pill kind="main" disabled={isRecording} onClick={record}>
        {isRecording ? "جارٍ التسجيل… استخدم التطبيق" : "سجّل أداء التطبيق 30 ثانية"}
      </Pill>
      {report && <Report key={report.at} report={report} isOld={isRecording} />}
    </Panel>
  );
}

/**
 * Keyed by report.at in the panel, so a new report starts with isCopied false. isOld brings back
 * the copy label while the next recording runs.
 */
function Report({ report, isOld }: { report: PerfReport; isOld: boolean }) {
  const [isCopied, setIsCopied] = useState(false);
  const text = performanceReportText(report);
  const copy = () =>
    navigator.clipboard.writeText(text).then(
      () => setIsCopied(true),
      () => setIsCopied(false),
    );
  return (
    <>
      <Note>
        {verdictSentences(report).map((sentence) => (
          <span key={sentence}>{`${sentence} `}</span>
        ))}
      </Note>
      <TextArea className="perf-report" readOnly dir="rtl" rows={11} aria-label="تقرير الأداء" value={text} />
      <Actions>
        <Pill onClick={copy}>{isCopied && !isOld ? "تم النسخ" : "انسخ التقرير"}</Pill>
        <Pill onClick={clearPerfReport}>امسح التقرير</Pill>
      </Actions>
    </>
  );
}
