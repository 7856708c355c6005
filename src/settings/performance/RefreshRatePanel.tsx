/*
 * Shows the screen's highest and current refresh rate and, on request, measures the frame rate
 * really reached. The rates come from the native shell through useScreenRate, which gives nothing
 * outside it. The measurement comes from measureFrameRate and works without them.
 */
import { useEffect, useState } from "react";
import { ZorvaRuntime } from "../../core/native/runtime";
import { isNativeShell } from "../../core/native/shell";
import { Pill } from "../../ui/buttons";
import { Note, Panel } from "../../ui/rows";
import { usePrefs } from "../prefs/prefs";
import type { FrameStats } from "./frames";
import { measureFrameRate } from "./recorder";
import "./panels.css";

/** Tells what the phone's screen can do, and measures what it does. */
export function RefreshRatePanel() {
  const screen = useScreenRate();
  const [isMeasuring, setIsMeasuring] = useState(false);
  // Undefined before and during a measurement, null when it gave no result; only null shows the
  // error note.
  const [measured, setMeasured] = useState<FrameStats | null>();

  const measure = async () => {
    setMeasured(undefined);
    setIsMeasuring(true);
    setMeasured(await measureFrameRate());
    setIsMeasuring(false);
  };

  return (
    <Panel className="perf-panel">
      {screen && (
        <Note>
          {screen.highest > 60
            ? `شاشة هاتفك تدعم حتى ${screen.highest} هرتز، وتعمل الآن على ${screen.current} هرتز.`
            : "شاشة هاتفك تعمل على 60 هرتز فقط، فلا يمكن للتطبيق رفعها."}
        </Note>
      )}
      <Pill kind="main" disabled={isMeasuring} onClick={measure}>
        {isMeasuring ? "جارٍ القياس…" : "قِس سرعة العرض الآن"}
      </Pill>
      {measured === null && <Note tone="error">تعذّر القياس. أعد المحاولة بعد أن تستقر الشاشة.</Note>}
      {measured && (
        <Note>
          {`المقاس فعلياً: ${measured.fps} إطار في الثانية. الإطارات المتأخرة: ${measured.late}%، وأبطأ إطار شائع استغرق ${measured.slowMs} مللي ثانية.`}
        </Note>
      )}
    </Panel>
  );
}

/** The phone answers anew after each choice that changes its rate. */
function useScreenRate() {
  const { refresh, perf } = usePrefs();
  // Stays undefined until the shell answers. If a later request fails, the previous answer
  // remains.
  const [rate, setRate] = useState<{ current: number; highest: number }>();
  // biome-ignore lint/correctness/useExhaustiveDependencies: the two choices are what the answer depends on
  useEffect(() => {
    if (!isNativeShell()) return;
    // The cleanup sets this so that a late answer is dropped. After two quick changes of refresh,
    // the first request can't overwrite the second even if it answers last.
    let gone = false;
    ZorvaRuntime.refreshInfo().then(
      (answer) => gone || setRate(answer),
      () => {}, // the panel measures without it
    );
    return () => {
      gone = true;
    };
  }, [refresh, perf]);
  return rate;
}
