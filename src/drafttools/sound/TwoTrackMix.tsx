/*
 * Mixes two picked recordings into one new file, in one of two ways that the feature number
 * decides: spread over left and right, or one in front of the other. Both recordings have to be
 * read before the button works. The sliders count in percent, and blend turns that into the shares
 * which the mixing functions expect. The result is offered for listening and attaching.
 */
import { useState } from "react";
import { Select } from "../../ui/choosing";
import { Slider } from "../../ui/Slider";
import type { ToolHost } from "../kit/contract";
import { Alert, Busy, Hint, Next, Results, Step } from "../kit/face";
import { SoundPlayer } from "../kit/files";
import { useOutcome } from "../kit/outcome";
import type { PickedWav } from "../kit/wav";
import { long } from "./long";
import { useWavSource, WavPicker } from "./WavPicker";
import { WavResult } from "./WavResult";

interface Props extends Pick<ToolHost, "onFile"> {
  feature: 64 | 76;
}

const TEXTS = {
  64: {
    title: "مزج ستيريو لمسارين",
    help: "حدّد المسارين بالأول، وبعدين وزّعهن على اليمين واليسار.",
    run: "جهّز مزج ستيريو",
    name: "zorva-stereo-mix.wav",
  },
  76: {
    title: "قدّم صوت مسار",
    help: "اختَر ملفّين منفصلين وحدّد أي واحد بدك تسمعه بالمقدّمة. ما بيفصل أصوات من ملف مختلط.",
    run: "جهّز معاينة التركيز",
    name: "zorva-foreground.wav",
  },
};

/** Makes one recording of two. */
export function TwoTrackMix({ feature, onFile }: Props) {
  const { title, help, run, name } = TEXTS[feature];
  const isStereo = feature === 64;
  // Written out as two calls, so that the hooks run in the same order at each render.
  const sources = [useWavSource(), useWavSource()] as const;
  const [first, second] = sources.map((source) => (source.is === "done" ? source.value : undefined));
  // For stereo only. At 100 each track has one ear to itself, at 0 both are in the middle.
  const [balance, setBalance] = useState(100);
  // This and the level below matter only when one track is put in front.
  const [front, setFront] = useState<1 | 2>(1);
  const [bleed, setBleed] = useState(0);
  // Lists the settings of both ways, so the result belongs to exactly these tracks and values.
  const mix = useOutcome<File>({ of: [first, second, balance, front, bleed] });

  // Fails when the sample rates differ, which is what the alert speaks of. Different lengths are
  // fine: the shorter track counts as silence after its end.
  async function blend(one: PickedWav, other: PickedWav): Promise<File> {
    // A balance of 50 becomes 0.5 and puts the first track at 22.5 degrees: about 0.92 of it goes
    // left and 0.38 right, mirrored for the second, all times 0.68. A level of 35 becomes 0.35,
    // the highest one accepted, and gives (front + 0.35 × back) / 1.35, so the sum can't exceed
    // the 16-bit range.
    const output = isStereo
      ? await long("mixStereo", one.bytes, other.bytes, balance / 100)
      : await long("mixForeground", one.bytes, other.bytes, front, bleed / 100);
    return new File([output], name, { type: "audio/wav" });
  }
  return (
    <>
      <Step title={title}>
        <Hint>{`${help} المحاذاة من بداية الملفّين؛ لازم نفس معدل العيّنة، وما في معالجة مكالمة مباشرة.`}</Hint>
        <WavPicker label="المسار الأول WAV" source={sources[0]} />
        {first && <SoundPlayer sound={first.file} label="اسمع المسار الأول" />}
        <WavPicker label="المسار الثاني WAV" source={sources[1]} />
        {second && <SoundPlayer sound={second.file} label="اسمع المسار الثاني" />}
        {isStereo ? (
          <Slider label="توزيع يمين ويسار" min={0} max={100} unit="%" value={balance} onChange={setBalance} />
        ) : (
          <>
            <Select
              label="الصوت بالمقدّمة"
              value={front}
              onChange={({ target }) => setFront(target.value === "1" ? 1 : 2)}
            >
              <option value={1}>المسار الأول</option>
              <option value={2}>المسار الثاني</option>
            </Select>
            <Slider label="مستوى المسار الآخر" min={0} max={35} unit="%" value={bleed} onChange={setBleed} />
          </>
        )}
        <Next
          disabled={!first || !second || mix.is === "busy"}
          onClick={() => first && second && mix.run(() => blend(first, second))}
        >
          {run}
        </Next>
      </Step>
      <Results>
        {mix.is === "busy" && <Busy>عم جهّز المعاينة…</Busy>}
        {mix.is === "failed" && <Alert>تأكّد إن معدل عيّنة الملفّين نفسه.</Alert>}
        {mix.is === "done" && <WavResult file={mix.value} onFile={onFile} />}
      </Results>
    </>
  );
}
