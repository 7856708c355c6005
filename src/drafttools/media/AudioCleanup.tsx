/*
 * Lets a person pick a WAV file, set how it is cleaned, and compare the copy with the original.
 * The picked recording and the settings feed clean, which has the work done by cleanUpWav through
 * long and wraps the bytes in a new file. That file lives in a second outcome, tied to the
 * recording and every setting, and is offered for playing, attaching and saving.
 */
import { useState } from "react";
import { TickBox } from "../../ui/choosing";
import { Slider } from "../../ui/Slider";
import type { ToolHost } from "../kit/contract";
import { Alert, Busy, Hint, Made, Next, Results, Step } from "../kit/face";
import { SoundPlayer } from "../kit/files";
import { useOutcome } from "../kit/outcome";
import type { PickedWav } from "../kit/wav";
import { long } from "./long";
import { ResultActions } from "./ResultActions";
import { useWavSelection, WavInput } from "./WavInput";

/** Turns the noise of a recording down and its voice up, in a copy. */
export function AudioCleanup({ onFile }: Pick<ToolHost, "onFile">) {
  const source = useWavSelection();
  const recording = source.is === "done" ? source.value : undefined;
  const [noise, setNoise] = useState(true);
  const [normalize, setNormalize] = useState(true);
  const [volume, setVolume] = useState(100);
  // A change to any of these drops the finished copy, so what is played or saved always fits the
  // settings on show. A run still going is aborted, and its file is ignored when it comes.
  const cleaned = useOutcome<File>({ of: [recording, noise, normalize, volume] });

  async function clean({ bytes }: PickedWav): Promise<File> {
    // The slider's 50 to 200 percent becomes 0.5 to 2, the range cleanUpWav accepts; 150 is passed
    // as 1.5. Widening the slider alone would bring refusals.
    const output = await long("cleanUpWav", bytes, { noise, normalize, volume: volume / 100 });
    // cleanUpWav answers null for a recording or volume it doesn't take. Throwing turns that into
    // the failed state, which shows the alert.
    if (!output) throw new Error("refused");
    return new File([output], "zorva-cleaned.wav", { type: "audio/wav" });
  }
  return (
    <>
      <Step>
        <Hint>خفّف الضجيج الهادئ واضبط مستوى ملف WAV على جهازك. هاي مو أداة لعزل الكلام. الأصل بيضل متل ما هو.</Hint>
        <WavInput label="ملف WAV للتنظيف" source={source} />
        {recording && (
          <>
            <TickBox checked={noise} onChange={setNoise}>
              خفّف المقاطع الهادئة
            </TickBox>
            <TickBox checked={normalize} onChange={setNormalize}>
              اضبط أعلى مستوى تلقائياً
            </TickBox>
            <Slider label="مستوى الصوت" min={50} max={200} unit="%" value={volume} onChange={setVolume} />
            <SoundPlayer sound={recording.file} label="استمع للصوت الأصلي" />
            <Next
              disabled={cleaned.is === "busy" || (!noise && !normalize && volume === 100)}
              onClick={() => cleaned.run(() => clean(recording))}
            >
              جهّز نسخة أنظف
            </Next>
          </>
        )}
      </Step>
      <Results>
        {cleaned.is === "busy" && <Busy>عم جهّز المعاينة…</Busy>}
        {cleaned.is === "failed" && <Alert>ما قدرت أجهّز نسخة صوتية.</Alert>}
        {cleaned.is === "done" && (
          <Made>
            <SoundPlayer mine sound={cleaned.value} label="استمع للصوت المنظّف" />
            <ResultActions file={cleaned.value} onFile={onFile} label="النسخة المنظّفة" />
          </Made>
        )}
      </Results>
    </>
  );
}
