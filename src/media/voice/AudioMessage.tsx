/*
 * Renders one recording as a group around a hidden audio element, either as a voice line with a
 * draggable waveform or as a file line with a range input. The playback state lives in the object
 * that usePlayer returns, and the smaller components get it spread as props. Presses, drags and
 * keys call its functions, which act on the audio element; the element's events then set the state
 * that redraws the parts. The element has to carry player.audio, since its ref and handlers are
 * what tie the two together.
 */
import { FileHeadphone, Pause, Play, RotateCcw, RotateCw } from "lucide-react";
import type { CSSProperties, PointerEvent } from "react";
import { nameInitial } from "../../core/identity/profile";
import { usePicture } from "../../ui/Avatar";
import { noI18n } from "../../ui/noI18n";
import { formatClock } from "./playback";
import { type Recording, usePlayer } from "./usePlayer";
import { WAVE_BARS } from "./waveform";
import "./AudioMessage.css";

interface AudioMessageProps extends Recording {
  /** a voice message, not a file with a name */
  voice?: boolean;
  sender?: Sender | undefined;
  /** without the tools that come with playing */
  plain?: boolean;
}

interface Sender {
  name: string;
  /** a whole address */
  photo?: string;
}

type Player = ReturnType<typeof usePlayer>;

const SKIP_SECONDS = 10;
/**
 * A key without an entry gives undefined, and Wave leaves it to the browser. Right is later in the
 * recording on Arabic pages too, as the whole message is laid out from left to right.
 */
const KEY_SECONDS: Partial<Record<string, number>> = { ArrowRight: 5, ArrowLeft: -5 };

/** Plays one recording that is on the device already. */
export function AudioMessage({ voice = false, sender, plain = false, ...recording }: AudioMessageProps) {
  // What is left of the props is the Recording itself, so a field added to that type reaches
  // usePlayer without a change here.
  const player = usePlayer(recording);
  const { isPlaying, isPlayed, position, speed } = player;
  // Holds through a pause in the middle, so the tools don't vanish between two presses. After the
  // end the position is back at 0, and at speed 1 the message looks untouched again.
  const isActive = !plain && (isPlaying || position > 0 || speed !== 1);
  const classes = [
    "zv-audio",
    voice ? "is-voice" : "is-file",
    voice && sender && "has-who",
    recording.mine && "is-mine",
    !isPlayed && "is-new",
    isActive && "is-active",
    isPlaying && "is-playing",
  ];
  const { name } = recording;
  return (
    // biome-ignore lint/a11y/useSemanticElements: a fieldset is for form fields
    <div
      className={classes.filter(Boolean).join(" ")}
      role="group"
      dir="ltr"
      // Counted down aloud, the seconds would lie over the voice.
      aria-live="off"
      aria-label={voice ? `رسالة صوتية ${name}` : `ملف صوتي ${name}`}
      data-ui=""
    >
      <audio {...player.audio} hidden />
      {voice ? (
        <>
          <div className="zv-line">
            {sender && <SenderFace {...sender} />}
            <PlayButton {...player} />
            <Wave {...player} isActive={isActive} />
            <Time {...player} />
          </div>
          {isActive && <Tools {...player} />}
        </>
      ) : (
        <FileLine {...player} name={name} />
      )}
      {player.hasFailed && (
        <p className="zv-audio-error" role="alert" dir="auto" data-ui="">
          تعذر تشغيل هذا التسجيل على جهازك. يمكنك حفظه وفتحه بتطبيق آخر.
        </p>
      )}
    </div>
  );
}

function SenderFace({ name, photo = "" }: Sender) {
  const { picture, fail } = usePicture(photo);
  return (
    <span className="zv-who" title={name} aria-hidden="true" {...noI18n(true)}>
      {picture ? <img src={picture} alt="" loading="lazy" onError={fail} /> : nameInitial(name, "؟")}
    </span>
  );
}

function PlayButton({ isPlaying, toggle }: Player) {
  return (
    <button
      type="button"
      className="zv-play"
      aria-label={isPlaying ? "إيقاف مؤقت" : "تشغيل الصوت"}
      data-ui=""
      onClick={toggle}
    >
      {isPlaying ? <Pause fill="currentColor" /> : <Play fill="currentColor" />}
    </button>
  );
}

/**
 * A slider made of bars: the pointer gives drag a share of the width, the arrow keys give skip a
 * number of seconds. Its value is told in whole seconds, while bars and knob follow progress, from
 * 0 to 1.
 */
function Wave({ bars, position, duration, progress, isDragged, drag, skip, isActive }: Player & { isActive: boolean }) {
  const follow = ({ currentTarget, clientX }: PointerEvent) => {
    // Measured at each event, since the message may have moved since the press. A captured pointer
    // also reports from outside the bars, hence the clamp: with left 100 and width 200, a clientX
    // of 150 gives 0.25, and 350 gives 1 instead of 1.25.
    const { left, width } = currentTarget.getBoundingClientRect();
    drag(Math.min(1, Math.max(0, (clientX - left) / width)));
  };
  return (
    <div
      className={isDragged ? "zv-wave is-dragged" : "zv-wave"}
      role="slider"
      tabIndex={0}
      aria-label="موضع التسجيل"
      aria-valuemin={0}
      aria-valuemax={Math.round(duration)}
      aria-valuenow={Math.round(position)}
      data-ui=""
      onPointerDown={(event) => {
        // With the capture, moves beyond the bars still arrive here, and losing it ends the drag
        // whether the pointer was lifted or cancelled.
        event.currentTarget.setPointerCapture(event.pointerId);
        // A tap without any move seeks too.
        follow(event);
      }}
      onPointerMove={(event) => {
        // A mouse also moves across the bars with no button down; without this check that would
        // seek.
        if (event.currentTarget.hasPointerCapture(event.pointerId)) follow(event);
      }}
      onLostPointerCapture={() => drag(undefined)}
      onKeyDown={(event) => {
        const seconds = KEY_SECONDS[event.key];
        // Comes before preventDefault, so that Tab and the other keys keep their usual effect.
        if (!seconds) return;
        event.preventDefault();
        // skip stays within the recording: ArrowLeft at 3 seconds leads to 0, not to -2.
        skip(seconds);
      }}
    >
      {bars.map((height, bar) => (
        <i
          // biome-ignore lint/suspicious/noArrayIndexKey: a bar is its place
          key={bar}
          className={bar / WAVE_BARS < progress ? "is-played" : undefined}
          style={{ height: `${Math.round(height * 100)}%` }}
        />
      ))}
      {isActive && <b className="zv-knob" style={{ left: `${progress * 100}%` }} />}
    </div>
  );
}

/** The whole length, or how much is left once it has begun. */
function Time({ isPlaying, position, duration }: Player) {
  // With an unknown length there is nothing to count down from, so it reads 0:00 even while
  // playing. At 12 of 60.5 seconds the remaining 48.5 are shown as -0:48.
  const hasBegun = duration > 0 && (isPlaying || position > 0);
  return <span className="zv-time">{hasBegun ? `-${formatClock(duration - position)}` : formatClock(duration)}</span>;
}

/**
 * The skip buttons are disabled while the length is 0, because seek returns at once then. The
 * speed can be changed all the same.
 */
function Tools(player: Player) {
  const { duration, skip } = player;
  return (
    <div className="zv-tools">
      <button
        type="button"
        className="zv-skip"
        aria-label="رجوع ١٠ ثوانٍ"
        data-ui=""
        disabled={duration === 0}
        onClick={() => skip(-SKIP_SECONDS)}
      >
        <RotateCcw />
        10
      </button>
      <button
        type="button"
        className="zv-skip"
        aria-label="تقديم ١٠ ثوانٍ"
        data-ui=""
        disabled={duration === 0}
        onClick={() => skip(SKIP_SECONDS)}
      >
        10
        <RotateCw />
      </button>
      <SpeedButton {...player} />
    </div>
  );
}

/**
 * Shows the rate in use: the speed given with the recording if there is one, else the one that
 * presses step through.
 */
function SpeedButton({ speed, changeSpeed }: Player) {
  return (
    <button
      type="button"
      className={speed === 1 ? "zv-speed" : "zv-speed is-fast"}
      aria-label={`سرعة التشغيل ${speed}`}
      data-ui=""
      onClick={changeSpeed}
    >
      {`${speed}×`}
    </button>
  );
}

function FileLine(player: Player & { name: string }) {
  const { name, duration, position, seek } = player;
  // In place of an unknown length, so that the share below is 0 / 1 and not 0 / 0, which would put
  // NaN% into the style.
  const end = duration || 1;
  // The position is the element's, while the length may come from the stored waveform; if they
  // differ slightly, the fill still ends at 100%.
  const at = Math.min(position, end);
  return (
    <>
      <PlayButton {...player} />
      <div className="zv-body">
        <span className="zv-file-name" {...noI18n(true)}>
          <FileHeadphone />
          <b dir="auto">{name}</b>
        </span>
        <input
          type="range"
          className="zv-range"
          aria-label="موضع التسجيل"
          data-ui=""
          max={end}
          step={0.1}
          disabled={duration === 0}
          value={at}
          style={{ "--at": `${(at / end) * 100}%` } as CSSProperties}
          onChange={({ target }) => seek(target.valueAsNumber)}
        />
        <div className="zv-foot">
          <Time {...player} />
        </div>
      </div>
      <SpeedButton {...player} />
    </>
  );
}
