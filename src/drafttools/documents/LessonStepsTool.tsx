/*
 * Plays a video from the device together with a list of timed steps, and moves the player to the
 * time of a chosen step. checkVideo lets a file through, FilmPlayer then reports a duration or an
 * error, and only with a duration can the typed steps be parsed into a guide. Failures of both
 * stages end in the one outcome, picked, so the file field shows them all. LessonStepsTool holds
 * the player, and Guide asks for a jump through onLead.
 */
import { Film } from "lucide-react";
import { memo, useRef, useState } from "react";
import { TickBox } from "../../ui/choosing";
import { noI18n } from "../../ui/noI18n";
import { Fact } from "../kit/asides";
import { Area } from "../kit/draft";
import { FilmPlayer } from "../kit/FilmPlayer";
import { Hint, Made, Next, Reading, Results, Step } from "../kit/face";
import { FileField } from "../kit/files";
import { Group } from "../kit/group";
import { VIDEO_TYPES } from "../kit/media";
import { useOutcome } from "../kit/outcome";
import { bringIntoSight } from "../kit/sight";
import { type LessonGuide, MAX_STEPS_TEXT, parseLessonSteps, writeMinutes } from "./lessons";
import "./documents.css";

/**
 * This is 62,914,560 bytes. FAILURES.unsupported states the same limit in words, so the two have
 * to change together.
 */
const MAX_BYTES = 60 * 1_024 * 1_024;

/** What can be wrong with a video. */
const FAILURES = {
  unsupported: "اختَر MP4 أو WebM بحجم أقصاه ٦٠ ميغابايت.",
  unplayable: "ما قدرت أشغّل هالفيديو على الجهاز.",
  endless: "الفيديو ما عنده مدة واضحة.",
} as const;

type Failure = keyof typeof FAILURES;

/**
 * The key travels as the message of the error, and the file field's failure callback looks it up
 * in FAILURES. Returning never lets a call stand where a File is expected.
 */
function refuse(failure: Failure): never {
  throw new Error(failure);
}

/**
 * Takes a listed type from 1 byte up to and including MAX_BYTES. The browser doesn't derive the
 * type by decoding the film, so a file can pass here and still turn out unplayable.
 */
const checkVideo = (file: File): File =>
  VIDEO_TYPES.includes(file.type) && file.size > 0 && file.size <= MAX_BYTES ? file : refuse("unsupported");

/**
 * Keeps a duration together with the file it was read from, so that one left over from an earlier
 * video can be told apart.
 */
interface Loaded {
  video: File;
  duration: number;
}

/** Leads through a lesson on video, step by step. */
export const LessonStepsTool = memo(function LessonStepsTool() {
  const picked = useOutcome<File>();
  const video = picked.is === "done" ? picked.value : undefined;
  const [loaded, setLoaded] = useState<Loaded>();
  // Compares the File objects themselves. After another video is picked, the old duration is still
  // in the state but counts as undefined until the new metadata arrives, and the button rests
  // meanwhile.
  const duration = video && loaded?.video === video ? loaded.duration : undefined;
  const [steps, setSteps] = useState("");
  const guide = useOutcome<LessonGuide>({ of: [duration, video, steps] });
  const player = useRef<HTMLVideoElement>(null);

  // Runs the picking again with a certain refusal. That turns picked from done to failed, which
  // clears video, takes the player off the screen and shows the message.
  const fail = (failure: Failure) => picked.run(() => refuse(failure));
  // The time is in seconds, as currentTime expects, and parseLessonSteps has kept it below the
  // duration. Without a player on the screen nothing happens.
  const lead = (time: number) => {
    if (!player.current) return;
    player.current.currentTime = time;
    bringIntoSight(player.current, "start");
  };
  return (
    <>
      <Step>
        <Hint>
          اختَر فيديو من جهازك، واكتب الخطوات مع وقتها. مثلاً «00:15 اخلط المكوّنات». ما في استخراج تلقائي أو رفع.
        </Hint>
        <FileField
          label="فيديو الدرس"
          accept={VIDEO_TYPES.join()}
          icon={<Film />}
          outcome={picked}
          read={checkVideo}
          failure={(error) => FAILURES[(error as Error).message as Failure]}
        />
        {video && (
          <FilmPlayer
            film={video}
            label="درس الفيديو"
            player={player}
            onLoadedMetadata={({ currentTarget: { duration } }) =>
              Number.isFinite(duration) && duration > 0 ? setLoaded({ video, duration }) : fail("endless")
            }
            onError={() => fail("unplayable")}
          />
        )}
        <Area label="خطوات مع توقيت" rows={4} maxLength={MAX_STEPS_TEXT} value={steps} onChange={setSteps} />
        <Next
          disabled={duration === undefined || !steps.trim()}
          onClick={() => guide.run(() => parseLessonSteps(steps, duration ?? 0))}
        >
          جهّز الدليل التفاعلي
        </Next>
      </Step>
      <Results>{guide.is === "done" && <Guide {...guide.value} onLead={lead} />}</Results>
    </>
  );
});

function Guide({ steps, invalid, onLead }: LessonGuide & { onLead(time: number): void }) {
  // Like done, this holds a place in steps and not a time, since two steps may share the same
  // time.
  const [led, setLed] = useState<number>();
  // Holds the ticked places in the order of ticking. The count at the end is its length, so a
  // place must stand in it only once.
  const [done, setDone] = useState<number[]>([]);
  return (
    <Made title="الدليل التفاعلي">
      {invalid.length > 0 && <Reading>{`أسطر بتوقيت غير صالح: ${invalid.join("، ")}`}</Reading>}
      {steps.length === 0 && <Reading>ما في خطوة قابلة للعرض.</Reading>}
      {steps.map(({ time, instruction }, at) => (
        // biome-ignore lint/suspicious/noArrayIndexKey: a step is its place
        <Group key={at} title={<bdi {...noI18n(true)}>{instruction}</bdi>}>
          <div className="dt-lead">
            <button
              type="button"
              aria-pressed={led === at}
              onClick={() => {
                setLed(at);
                onLead(time);
              }}
            >
              {`روح للدقيقة ${writeMinutes(time)}`}
            </button>
            <TickBox
              checked={done.includes(at)}
              onChange={(isDone) => setDone(isDone ? [...done, at] : done.filter((one) => one !== at))}
            >
              {`خلصت الخطوة ${at + 1}`}
            </TickBox>
          </div>
        </Group>
      ))}
      {steps.length > 0 && <Fact>{`أكملت ${done.length} من ${steps.length}.`}</Fact>}
    </Made>
  );
}
