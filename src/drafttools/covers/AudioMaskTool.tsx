/*
 * Lets one pick a WAV recording, type a start and an end in seconds, and get a copy that is silent
 * between them. The outer component reads the recording and keeps the switch; the inner one exists
 * only while a recording is ready, keeps the two times and makes the copy when asked. The
 * recording's bytes go through silenceWavRange and come back as a new file, which can be played
 * and handed on through onFile. The picked file itself can be handed on as well, with or without
 * silencing.
 */
import { Paperclip } from "lucide-react";
import { useState } from "react";
import { wavSeconds } from "../../media/sound/wav";
import { Pill } from "../../ui/buttons";
import { Switch } from "../../ui/rows";
import { Fact } from "../kit/asides";
import type { ToolHost } from "../kit/contract";
import { Alert, Hint, Made, Next, Pair, Results, Step } from "../kit/face";
import { FileActions, SoundPlayer } from "../kit/files";
import { useOutcome } from "../kit/outcome";
import { parseSecondsToMs } from "../kit/seconds";
import { bringToTop } from "../kit/sight";
import { TimeField } from "../kit/TimeField";
import { type PickedWav, WavField } from "../kit/wav";
import { silenceWavRange } from "./silence";

type Props = Pick<ToolHost, "onFile">;

/** Silences a part of a recording, in a copy. */
export function AudioMaskTool({ onFile }: Props) {
  // Kept out here because Masking goes away whenever no recording is ready: the typed times go
  // with it, the switch stays as it was.
  const [isMasking, setMasking] = useState(false);
  const recording = useOutcome<PickedWav>();
  return (
    <>
      <Step>
        <Hint>
          {"اختَر ملف WAV \u200F(PCM 16-bit) حتى دقيقة. الحجب يدوي وعلى نسخة؛ الأصل ما بيتغيّر وما بينرفع شي بالمعاينة."}
        </Hint>
        <WavField
          label="تسجيل WAV"
          outcome={recording}
          failure="هالملف مو WAV PCM مدعوم أو حجمه أو مدته أكبر من الحد."
          busy="عم اقرأ التسجيل…"
        />
      </Step>
      {recording.is === "done" && (
        <Masking recording={recording.value} isMasking={isMasking} setMasking={setMasking} onFile={onFile} />
      )}
    </>
  );
}

interface MaskingProps extends Props {
  /**
   * Its file is played and handed on unchanged; its bytes are what the silencing works from.
   */
  recording: PickedWav;
  isMasking: boolean;
  setMasking(isMasking: boolean): void;
}

function Masking({ recording: { file, bytes }, isMasking, setMasking, onFile }: MaskingProps) {
  const [start, setStart] = useState("");
  const [end, setEnd] = useState("");
  // The results further down are shown without a look at the switch or the times, so the outcome
  // itself is tied to all three.
  const copy = useOutcome<File | undefined>({ of: [isMasking, start, end] });

  function mask(): File | undefined {
    // "1.5" becomes 1,500 ms. Text that is no time becomes NaN, which silenceWavRange answers with
    // undefined, as it does for times outside the recording. That is passed on as a finished
    // outcome without a file, and the alert about the times depends on it.
    const masked = silenceWavRange(bytes, parseSecondsToMs(start), parseSecondsToMs(end));
    return masked && new File([masked], "zorva-redacted.wav", { type: "audio/wav" });
  }
  return (
    <>
      <Step>
        <SoundPlayer sound={file} label="اسمع التسجيل الأصلي" />
        {onFile && (
          <Pill icon={<Paperclip aria-hidden="true" />} onClick={() => onFile(file)}>
            متابعة بالأصل للإرفاق
          </Pill>
        )}
        <label className="dt-switch">
          <b>تفعيل الحجب الاختياري</b>
          <input type="checkbox" checked={isMasking} onChange={() => setMasking(!isMasking)} />
          <Switch on={isMasking} />
        </label>
        {isMasking && (
          <div ref={bringToTop} className="dt-step">
            <Fact>{`مدة التسجيل: ${wavSeconds(bytes).toFixed(3)} ثانية.`}</Fact>
            <Pair>
              <TimeField label="بداية الحجب بالثواني" value={start} onChange={setStart} />
              <TimeField label="نهاية الحجب بالثواني" value={end} onChange={setEnd} />
            </Pair>
            <Next onClick={() => copy.run(mask)}>عاين نسخة محجوبة</Next>
          </div>
        )}
      </Step>
      <Results>
        {copy.is === "done" && !copy.value && <Alert>حدّد بداية ونهاية بالثواني ضمن مدة التسجيل.</Alert>}
        {copy.is === "done" && copy.value && (
          <Made>
            <SoundPlayer mine sound={copy.value} label="اسمع النسخة المحجوبة" />
            <FileActions file={copy.value} onFile={onFile} attach="متابعة بالنسخة المحجوبة للإرفاق" />
          </Made>
        )}
      </Results>
    </>
  );
}
