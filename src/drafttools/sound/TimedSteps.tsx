/*
 * Keeps a list of short notes, each tied to a second of a picked recording. A time is typed or
 * taken from the player, checked against the length of the file and stored with its text in order
 * of time. The list lives only in the state of the inner component, which is there while the
 * recording is.
 */
import { MapPin, Trash2 } from "lucide-react";
import { useState } from "react";
import { wavSeconds } from "../../media/sound/wav";
import { IconButton } from "../../ui/buttons";
import { noI18n } from "../../ui/noI18n";
import { Area } from "../kit/draft";
import { Alert, Hint, Next, Results, Step } from "../kit/face";
import { SoundPlayer } from "../kit/files";
import { Moment, Moments } from "../kit/moments";
import { parseSecondsText } from "../kit/seconds";
import { TimeField } from "../kit/TimeField";
import type { PickedWav } from "../kit/wav";
import { useWavSource, WavPicker } from "./WavPicker";

interface TimedStep {
  /**
   * Names the step for React, as its place in the list changes when an earlier one is added or
   * removed.
   */
  id: number;
  /** in seconds */
  time: number;
  /**
   * Trimmed and not empty, since the button stays locked until there is something besides spaces.
   */
  text: string;
}

/**
 * The add button is locked once this many steps are listed; deleting one frees it.
 */
const MAX_STEPS = 24;

/** Lets a person write down what is said at which moment of a recording. */
export function TimedSteps() {
  const source = useWavSource();
  return (
    <>
      <Step title="خطوات على التسجيل">
        <Hint>اكتب نص الخطوة بنفسك واربطها بتوقيت التسجيل. هالأداة ما بتفرّغ الكلام تلقائياً.</Hint>
        <WavPicker label="اختَر تسجيل الخطوات" source={source} />
      </Step>
      {source.is === "done" && <Steps recording={source.value} />}
    </>
  );
}

function Steps({ recording: { file, bytes } }: { recording: PickedWav }) {
  const [steps, setSteps] = useState<TimedStep[]>([]);
  const [time, setTime] = useState("");
  const [text, setText] = useState("");
  const [isOutside, setOutside] = useState(false);
  const [player, setPlayer] = useState<HTMLAudioElement | null>(null);

  // Typing and taking the player's time both come through here, so the alert about a time outside
  // the file goes away as soon as the time changes.
  const changeTime = (next: string) => {
    setTime(next);
    setOutside(false);
  };
  function add() {
    const seconds = parseSecondsText(time);
    // Written as a negation so that NaN is refused, too. In a file of 10 seconds 9.999 passes and
    // 10 doesn't. The typed time and text stay for correction.
    if (!(seconds < wavSeconds(bytes))) return setOutside(true);
    // One above the highest id, not the length plus one: with 1, 2 and 3, deleting 1 leaves two
    // steps, and the length would give 3 a second time. The 0 makes the first id 1.
    const id = Math.max(0, ...steps.map((step) => step.id)) + 1;
    // Sorts a new array, as state must not be changed in place. Steps at the same time keep the
    // order in which they were added.
    setSteps([...steps, { id, time: seconds, text: text.trim() }].sort((a, b) => a.time - b.time));
    changeTime("");
    setText("");
  }
  return (
    <>
      <Step>
        <SoundPlayer sound={file} label="تسجيل الخطوات" player={setPlayer} />
        <div className="dt-took">
          <TimeField label="التوقيت بالثواني" maxLength={6} value={time} onChange={changeTime} />
          <button type="button" onClick={() => changeTime((player?.currentTime ?? 0).toFixed(3))}>
            <MapPin aria-hidden="true" />
            خذ وقت المؤشّر
          </button>
        </div>
        <Area label="نص الخطوة" rows={2} maxLength={180} value={text} onChange={setText} />
        <Next disabled={!text.trim() || !time.trim() || steps.length >= MAX_STEPS} onClick={add}>
          أضف الخطوة
        </Next>
        {isOutside && <Alert>اختَر توقيت ضمن مدة الملف.</Alert>}
      </Step>
      <Results>
        {steps.length > 0 && (
          <Moments>
            {steps.map((step, at) => (
              <Moment
                key={step.id}
                player={player}
                second={step.time}
                end={
                  <IconButton
                    icon={<Trash2 />}
                    label={`احذف الخطوة ${at + 1}`}
                    onClick={() => setSteps(steps.filter((one) => one !== step))}
                  />
                }
              >
                {`${step.time.toFixed(2)} ث · `}
                <bdi {...noI18n(true)}>{step.text}</bdi>
              </Moment>
            ))}
          </Moments>
        )}
      </Results>
    </>
  );
}
