/*
 * Finds the loud stretches of a picked WAV file and lists them as moments tied to its player. The
 * recording and threshold go through long to findLoudSegments, and the segments are kept in an
 * outcome that is cleared when either changes. The audio element is shared by way of state:
 * SoundPlayer hands it up, and Signals follows its time to mark the segment that is playing.
 */
import { AudioLines } from "lucide-react";
import { useState } from "react";
import { Slider } from "../../ui/Slider";
import { Alert, Busy, Hint, Made, Next, Reading, Results, Step } from "../kit/face";
import { SoundPlayer } from "../kit/files";
import { Moment, Moments, usePlaybackTime } from "../kit/moments";
import { useOutcome } from "../kit/outcome";
import type { PickedWav } from "../kit/wav";
import { long } from "./long";
import type { LoudSegment } from "./longRules";
import { useWavSelection, WavInput } from "./WavInput";
import "./media.css";

/** Shows where a recording is loud, for whoever doesn't hear it. */
export function VisualHearing() {
  const source = useWavSelection();
  const recording = source.is === "done" ? source.value : undefined;
  const [threshold, setThreshold] = useState(18);
  // Kept in state and not in a ref, so that Signals renders again with the element once the player
  // hands it over.
  const [player, setPlayer] = useState<HTMLAudioElement | null>(null);
  // Moving the threshold removes the list until the search is started again, so the segments shown
  // always belong to the slider's value.
  const found = useOutcome<LoudSegment[]>({ of: [recording, threshold] });

  async function find({ bytes }: PickedWav): Promise<LoudSegment[]> {
    // Percent becomes a share: 18 is passed as 0.18. The slider's 2 to 90 matches the 0.02 to 0.9
    // that findLoudSegments accepts; outside it the answer is null, which the next line turns into
    // a failure.
    const segments = await long("findLoudSegments", bytes, threshold / 100);
    if (!segments) throw new Error("refused");
    return segments;
  }
  return (
    <>
      <Step>
        <Hint>
          بيعرض مقاطع الصوت الأعلى كتنبيهات مرئية ضمن ملف WAV مختار. ما بيحدد نوع الصوت وما بينفع كإنذار للطوارئ. ما
          بيفتح المايك.
        </Hint>
        <WavInput label="ملف WAV للتنبيه المرئي" source={source} />
        {recording && (
          <>
            <Slider label="حدّ ظهور الإشارة" min={2} max={90} unit="%" value={threshold} onChange={setThreshold} />
            <Next disabled={found.is === "busy"} onClick={() => found.run(() => find(recording))}>
              اعرض المقاطع الصوتية
            </Next>
            <SoundPlayer sound={recording.file} label="شغّل الملف مع الإشارات" player={setPlayer} />
          </>
        )}
      </Step>
      <Results>
        {found.is === "busy" && <Busy>عم أفحص التسجيل…</Busy>}
        {found.is === "failed" && <Alert>ما قدرت أقرأ الملف.</Alert>}
        {found.is === "done" && <Signals segments={found.value} player={player} />}
      </Results>
    </>
  );
}

function Signals({ segments, player }: { segments: LoudSegment[]; player: HTMLAudioElement | null }) {
  const now = usePlaybackTime(player);
  // The start belongs to a segment and the end doesn't: one from 1.2 to 1.5 is active at 1.2 but
  // no longer at 1.5. Tenths that touch were already merged by findLoudSegments, so the signal
  // doesn't flicker between them.
  const isNow = ({ start, end }: LoudSegment) => now >= start && now < end;
  return (
    <Made title="الإشارات المرئية">
      {segments.some(isNow) && (
        <p className="dt-signal">
          <AudioLines aria-hidden="true" />
          <span>
            <b>إشارة نشطة:</b> ارتفاع بمستوى الصوت
          </span>
        </p>
      )}
      <Reading>
        {segments.length > 0
          ? `${segments.length} إشارة — اضغط لتروح لوقتها بالملف.`
          : "ما في مقاطع بتتجاوز الحد المختار."}
      </Reading>
      <Moments>
        {segments.map((segment) => (
          <Moment key={segment.start} player={player} second={segment.start} isNow={isNow(segment)}>
            {`إشارة عند ${segment.start.toFixed(1)} ثانية · الشدة ${Math.round(segment.peak * 100)}%`}
          </Moment>
        ))}
      </Moments>
    </Made>
  );
}
