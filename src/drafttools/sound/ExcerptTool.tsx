/*
 * Cuts a part out of a picked WAV recording and offers it for listening. The outer component holds
 * the picked recording, and the inner one exists only while that has been read, so permission and
 * typed times are dropped with it. The times stay text until the button is pressed; then they are
 * parsed and cutExcerpt does the rest. Having no recording and failing to cut both end in the same
 * advice.
 */
import { useState } from "react";
import { Pill } from "../../ui/buttons";
import { TickBox } from "../../ui/choosing";
import { Hint, Next, Pair, Reading, Results, Step } from "../kit/face";
import { useOutcome } from "../kit/outcome";
import { parseSecondsText } from "../kit/seconds";
import { bringToTop } from "../kit/sight";
import { TimeField } from "../kit/TimeField";
import type { PickedWav } from "../kit/wav";
import { cutExcerpt } from "./excerpt";
import { useWavSource, WavPicker } from "./WavPicker";
import { WavResult } from "./WavResult";

/** Repeats a part of a recording that one has and may hear again. */
export function ExcerptTool() {
  const source = useWavSource();
  // There is nothing to compute: running an empty function turns this to "done", and that alone
  // brings up the advice.
  const missing = useOutcome<void>({ of: [source.is] });
  return (
    <>
      <Step title="اسمع المقطع الأصلي">
        <Hint>بيقتطع من تسجيل معك ومأذون بإعادته. ما بيستعيد حكي ضايع من مكالمة ولا بيولّد كلام.</Hint>
        <WavPicker label="التسجيل الأصلي المتاح" source={source} />
        {source.is !== "done" && <Pill onClick={() => missing.run(() => {})}>ما عندي تسجيل متاح</Pill>}
      </Step>
      {source.is === "done" ? (
        <Excerpt recording={source.value} />
      ) : (
        <Results>{missing.is === "done" && <NotThere />}</Results>
      )}
    </>
  );
}

const NotThere = () => <Reading>المقطع غير متاح. اطلب من المتحدّث: «ممكن تعيد آخر جملة؟»</Reading>;

function Excerpt({ recording }: { recording: PickedWav }) {
  // Gives way to the time fields. Their text is held here beside it, so it survives when the box
  // is unticked and ticked again.
  const [isAllowed, setAllowed] = useState(false);
  const [start, setStart] = useState("");
  const [end, setEnd] = useState("");
  const excerpt = useOutcome<File>({ of: [isAllowed, start, end] });

  function cut(): File {
    // Throws when the times are reversed, equal or outside the recording, which shows as a failed
    // outcome. At 16,000 frames a second, 1.5 to 3 seconds takes the frames from 24,000 up to, but
    // not including, 48,000.
    const output = cutExcerpt(recording.bytes, parseSecondsText(start), parseSecondsText(end));
    return new File([output], "zorva-original-excerpt.wav", { type: "audio/wav" });
  }
  return (
    <>
      <Step>
        <TickBox checked={isAllowed} onChange={setAllowed}>
          عندي إذن بإعادة سماع المقطع
        </TickBox>
        {isAllowed && (
          <div ref={bringToTop} className="dt-step">
            <Pair>
              <TimeField label="بداية المقطع بالثواني" maxLength={6} value={start} onChange={setStart} />
              <TimeField label="نهاية المقطع بالثواني" maxLength={6} value={end} onChange={setEnd} />
            </Pair>
            <Next disabled={!start.trim() || !end.trim()} onClick={() => excerpt.run(cut)}>
              اسمع المقطع المحدّد
            </Next>
          </div>
        )}
      </Step>
      <Results>
        {excerpt.is === "failed" && <NotThere />}
        {excerpt.is === "done" && <WavResult file={excerpt.value} />}
      </Results>
    </>
  );
}
