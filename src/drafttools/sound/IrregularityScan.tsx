/*
 * Searches a picked recording for sudden jumps and clipped stretches and lists them beside a
 * player. The search goes through long and is started by hand, with the button locked while it
 * runs. The list is in order of time, and each entry gets the player together with its second.
 */
import { useState } from "react";
import { Alert, Busy, Hint, Made, Next, Reading, Results, Step } from "../kit/face";
import { SoundPlayer } from "../kit/files";
import { Moment, Moments } from "../kit/moments";
import { useOutcome } from "../kit/outcome";
import { long } from "./long";
import type { Finding } from "./longRules";
import { useWavSource, WavPicker } from "./WavPicker";

/**
 * The keys are the kinds that findIrregularities reports, so a new kind there needs its text here.
 */
const KINDS = { step: "تغيّر مفاجئ", clipped: "تشبّع المستوى" };

/** Shows where a recording's level jumps or is cut off. What that means is left to the person. */
export function IrregularityScan() {
  const source = useWavSource();
  // Undefined until a file has been read; the player and the button appear only with it.
  const recording = source.is === "done" ? source.value : undefined;
  // Holds 24 findings at most. The first channel is searched to its end or to that limit before
  // the second one is begun, and only then is the list sorted by time.
  const scan = useOutcome<Finding[]>({ of: [recording] });
  // Kept as state, not as a ref, so that the moments are rendered again once the audio element is
  // there. It is null until then.
  const [player, setPlayer] = useState<HTMLAudioElement | null>(null);
  return (
    <>
      <Step title="فحص إشارات التسجيل">
        <Hint>
          بيبيّن تغيّر مفاجئ بالمستوى أو تشبّع بالصوت. ممكن يكون السبب جهاز التسجيل أو تعديل عادي. ما بيعطي حكم إن التسجيل
          أصلي أو مزيف.
        </Hint>
        <WavPicker label="اختَر ملف الفحص" source={source} />
        {recording && (
          <>
            <SoundPlayer sound={recording.file} label="التسجيل قيد الفحص" player={setPlayer} />
            <Next
              disabled={scan.is === "busy"}
              onClick={() => scan.run(() => long("findIrregularities", recording.bytes))}
            >
              افحص الإشارات
            </Next>
          </>
        )}
      </Step>
      <Results>
        {scan.is === "busy" && <Busy>عم أفحص التسجيل…</Busy>}
        {scan.is === "failed" && <Alert>ما قدرت أفحص التسجيل.</Alert>}
        {scan.is === "done" && (
          <Made title="إشارات الفحص">
            <Reading>
              {scan.value.length > 0
                ? `الأصالة غير محسومة — ${scan.value.length} إشارة ضمن أول ٢٤ نتيجة.`
                : "ما ظهرت إشارات ضمن الفحص المحدود."}
            </Reading>
            <Moments>
              {scan.value.map(({ kind, channel, second }) => (
                <Moment key={`${channel} ${second} ${kind}`} player={player} second={second}>
                  {`${KINDS[kind]} · قناة ${channel} · ${second.toFixed(3)} ث`}
                </Moment>
              ))}
            </Moments>
          </Made>
        )}
      </Results>
    </>
  );
}
