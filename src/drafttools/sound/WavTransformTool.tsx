/*
 * Changes one picked recording in one of three ways: less noise, fewer clicks or another voice.
 * The feature number decides which controls are shown and which long-running function gets the
 * bytes. The result is a new file, and the picked one stays available for comparison. Changing the
 * voice also needs consent, which counts for a single recording.
 */
import { useState } from "react";
import { Select, TickBox } from "../../ui/choosing";
import { Slider } from "../../ui/Slider";
import type { ToolHost } from "../kit/contract";
import { Alert, Busy, Hint, Next, Reading, Results, Step } from "../kit/face";
import { SoundPlayer } from "../kit/files";
import { useOutcome } from "../kit/outcome";
import type { PickedWav } from "../kit/wav";
import { long } from "./long";
import type { NoiseLevel } from "./longRules";
import { useWavSource, WavPicker } from "./WavPicker";
import { WavResult } from "./WavResult";

interface Props extends Pick<ToolHost, "onFile"> {
  feature: 16 | 41 | 45;
}

/**
 * The file names go out with the recording; the one for the voice effect says that the sound was
 * modified, and the page points this out beside the result.
 */
const AUDIO_TOOL_TEXTS = {
  16: {
    title: "تخفيف الضجيج",
    help: "ثلاث درجات بتخفّف الخلفية الهادئة بناءً على مستوى الصوت بالملف. ممكن تأثّر كمان على الكلام الخافت.",
    name: "zorva-noise-reduced.wav",
  },
  41: {
    title: "إصلاح الطقطقة",
    help: "بيسوّي النقرات الحادّة القصيرة حول العينات المستقرة. ما بيرمّم صوت مفقود وما بيعدّل الأصل.",
    name: "zorva-click-repair.wav",
  },
  45: {
    title: "تأثير صوت اختياري",
    help: "بيغيّر نبرة التسجيل بتأثير عام، ما بيقلّد حدا، وما بيضمن إخفاء هويتك. لازم تخبّر المستمع إن الصوت معدّل.",
    name: "zorva-voice-effect-modified.wav",
  },
};

/**
 * In the order of the menu. The ids have to be levels that reduceNoise knows, which the type
 * checks.
 */
const LEVELS: [NoiseLevel, string][] = [
  ["mild", "خفيف"],
  ["balanced", "متوازن"],
  ["strong", "قوي"],
];

interface Transformed {
  file: File;
  /**
   * Samples smoothed by the click repair, and undefined for the other two. A count of 0 is shown
   * as well, so the page compares with undefined.
   */
  repaired?: number;
}

/** Makes a better or another sound of one recording. */
export function WavTransformTool({ feature, onFile }: Props) {
  const { title, help, name } = AUDIO_TOOL_TEXTS[feature];
  const source = useWavSource();
  const recording = source.is === "done" ? source.value : undefined;
  const [level, setLevel] = useState<NoiseLevel>("balanced");
  // In percent. The slider goes from 25 to 100, which becomes the 0.25 to 1 that applyVoiceEffect
  // accepts.
  const [strength, setStrength] = useState(65);
  // Holds the very recording that was agreed to instead of a yes or no. After a tick for one
  // recording, picking another leaves the two unequal, so the box is empty and the button locked
  // again.
  const [consent, setConsent] = useState<PickedWav>();
  const reducesNoise = feature === 16;
  const changesVoice = feature === 45;
  // Without a recording both sides are undefined and equal, which does no harm: the button is only
  // there once one has been read.
  const isAllowed = !changesVoice || consent === recording;
  // Consent is listed, too, so a result belongs to the consent under which it was made.
  const result = useOutcome<Transformed>({ of: [recording, level, strength, consent] });

  async function transform({ bytes }: PickedWav): Promise<Transformed> {
    const fileOf = (output: BlobPart) => new File([output], name, { type: "audio/wav" });
    // At "balanced" a noise level of 100 gives a threshold of 500: windows up to 300 keep 0.44 of
    // their level, those from 900 on keep all, and one at 600 lies halfway with 0.72.
    if (reducesNoise) return { file: fileOf(await long("reduceNoise", bytes, level)) };
    // A strength of 65 becomes 0.65. The tremble moves between 0.42 and 0.92, so the sample is
    // multiplied by about 0.62 to 0.95, before a small share of its change is added.
    if (changesVoice) return { file: fileOf(await long("applyVoiceEffect", bytes, strength / 100)) };
    // What is left is the click repair, the only one that returns a count beside the bytes.
    const { output, repaired } = await long("repairClicks", bytes);
    return { file: fileOf(output), repaired };
  }
  return (
    <>
      <Step title={title}>
        <Hint>{`${help} كل شي على الجهاز.`}</Hint>
        <WavPicker label="اختَر التسجيل" source={source} />
        {recording && (
          <>
            <SoundPlayer sound={recording.file} label="اسمع الأصل" />
            {reducesNoise && (
              <Select
                label="درجة التخفيف"
                value={level}
                onChange={({ target }) => setLevel(target.value as NoiseLevel)}
              >
                {LEVELS.map(([id, name]) => (
                  <option key={id} value={id}>
                    {name}
                  </option>
                ))}
              </Select>
            )}
            {changesVoice && (
              <>
                <Slider label="شدّة التأثير" min={25} max={100} unit="%" value={strength} onChange={setStrength} />
                <TickBox
                  checked={consent === recording}
                  onChange={(isGiven) => setConsent(isGiven ? recording : undefined)}
                >
                  التسجيل مأذون إلي أعدّله، ورح وضّح إن الصوت معدّل
                </TickBox>
              </>
            )}
            <Next disabled={!isAllowed || result.is === "busy"} onClick={() => result.run(() => transform(recording))}>
              جهّز المعاينة
            </Next>
          </>
        )}
      </Step>
      <Results>
        {result.is === "busy" && <Busy>عم جهّز المعاينة…</Busy>}
        {result.is === "failed" && <Alert>ما قدرت أجهّز المعاينة.</Alert>}
        {result.is === "done" && (
          <>
            {result.value.repaired !== undefined && <Reading>{`عينات تصلّحت: ${result.value.repaired}`}</Reading>}
            {changesVoice && <Hint>النسخة عليها تنبيه بالاسم إن الصوت معدّل. الاسم مو حماية للهوية.</Hint>}
            <WavResult file={result.value.file} onFile={onFile} />
          </>
        )}
      </Results>
    </>
  );
}
