/*
 * Draws everything that lies over the picture: the title, the main buttons, the speed menu, the
 * time line and the tools for sound and film. What is shown comes from the two stores of the
 * player, `playback` for what is heard and how far it is, and `stage` for how it is presented. A
 * press calls one of their methods, and the parts that selected the changed value show it. That is
 * also how the button for the speed reaches its menu, which is drawn elsewhere. Only the choice
 * between total and remaining time is kept here.
 */
import {
  Captions,
  Lock,
  Maximize,
  Minimize,
  Pause,
  PictureInPicture2,
  Play,
  Repeat,
  RotateCcw,
  RotateCcwSquare,
  RotateCw,
  SkipBack,
  SkipForward,
  Square,
  Volume2,
  VolumeX,
  ZoomIn,
  ZoomOut,
} from "lucide-react";
import { type CSSProperties, type ReactNode, type RefObject, useState } from "react";
import { useStore } from "../../core/store";
import { FilePicker } from "../../ui/FilePicker";
import { useStepBack } from "../../ui/layers";
import { noI18n } from "../../ui/noI18n";
import type { NativePlayerProps, Player } from "./player";
import { PLAYBACK_RATES } from "./settings";
import { canRotate, FIT_MODES, percent } from "./stage";
import { formatPlaybackTime } from "./time";
import type { Subtitles } from "./useSubtitles";
import { ZOOM_MAX } from "./zoom";

interface ControlsProps extends NativePlayerProps {
  player: Player;
  /**
   * Needed here for picture in picture alone, which is asked for with the element itself.
   */
  media: RefObject<HTMLVideoElement | null>;
  subtitles: Subtitles;
}

/**
 * The title can be in any script, so `dir` is left to its own letters. The tools for film come
 * only with a video; anything else has the rest of the controls.
 */
export function Controls(props: ControlsProps) {
  const { player, kind, title } = props;
  return (
    <div className="zv-player-over">
      <b className="zv-player-title" dir="auto" {...noI18n(true)}>
        {title}
      </b>
      <MainButtons {...props} />
      <div className="zv-player-low">
        <Rates player={player} />
        <TimeLine player={player} />
        <div className="zv-player-row">
          <SoundButtons player={player} inStep={props.inStep} />
          {kind === "video" && <FilmButtons {...props} />}
        </div>
      </div>
    </div>
  );
}

/**
 * The buttons for previous and next are there only when their handlers were given. One setting
 * supplies the number on the skip buttons, the one in their labels and the distance: with 10,
 * going back calls `seekBy(-10)`.
 */
function MainButtons({ player: { playback }, settings, onPrevious, onNext }: ControlsProps) {
  const isPlaying = useStore(playback, ({ playing }) => playing);
  // `toggle` is handed to the button as it is, so it has to work without `this`.
  const { toggle, seekBy } = playback;
  const { seekSeconds } = settings;
  return (
    <div className="zv-player-mid">
      {onPrevious && <RoundButton label="السابق" icon={<SkipBack />} onClick={onPrevious} />}
      <RoundButton label={`إرجاع ${seekSeconds} ثوانٍ`} icon={<RotateCcw />} onClick={() => seekBy(-seekSeconds)}>
        {seekSeconds}
      </RoundButton>
      <button
        type="button"
        className="is-play"
        aria-label={isPlaying ? "إيقاف مؤقت" : "تشغيل الفيديو"}
        onClick={toggle}
      >
        {isPlaying ? <Pause fill="currentColor" /> : <Play fill="currentColor" />}
      </button>
      <RoundButton label={`تقديم ${seekSeconds} ثوانٍ`} icon={<RotateCw />} onClick={() => seekBy(seekSeconds)}>
        {seekSeconds}
      </RoundButton>
      {onNext && <RoundButton label="التالي" icon={<SkipForward />} onClick={onNext} />}
    </div>
  );
}

interface RoundButtonProps {
  /**
   * The only name a screen reader gets: it takes the place of the icon and of the number on it.
   */
  label: string;
  icon: ReactNode;
  children?: ReactNode;
  onClick(): void;
}

function RoundButton({ label, icon, children, onClick }: RoundButtonProps) {
  return (
    <button type="button" aria-label={label} onClick={onClick}>
      {icon}
      {children && <b>{children}</b>}
    </button>
  );
}

/**
 * A share as a CSS percentage: 30 of 120 is 25%. As long as the length is 0 the answer is 0%,
 * where a division would give NaN or Infinity, and a part that runs past the end stays at 100%.
 */
const shareOf = (part: number, whole: number) => `${whole > 0 ? Math.min(100, (part / whole) * 100) : 0}%`;

/**
 * Until the length is known, the slider is disabled and dashes stand in for the time at its end.
 * Its maximum is never below 1, so it always has a range.
 */
function TimeLine({ player: { playback } }: { player: Player }) {
  const [showsRest, setShowsRest] = useState(false);
  const { currentTime, bufferedEnd, duration } = useStore(playback, ({ currentTime, bufferedEnd, duration }) => ({
    currentTime,
    bufferedEnd,
    duration,
  }));
  // Custom properties, from which the style sheet can draw what was played and what is loaded.
  // `CSSProperties` doesn't know such names, hence the cast below.
  const shares = { "--at": shareOf(currentTime, duration), "--buffered": shareOf(bufferedEnd, duration) };
  // At 30 of 120 seconds this is either the remaining 90 behind a minus sign or the full 120.
  const end = showsRest ? `−${formatPlaybackTime(duration - currentTime)}` : formatPlaybackTime(duration);
  return (
    <div className="zv-player-time">
      <span>{formatPlaybackTime(currentTime)}</span>
      <div className="zv-player-slide" style={shares as CSSProperties}>
        <input
          type="range"
          aria-label="موضع التشغيل"
          aria-valuetext={formatPlaybackTime(currentTime)}
          max={Math.max(1, duration)}
          step={0.1}
          disabled={duration === 0}
          value={currentTime}
          onChange={({ target }) => playback.seekTo(target.valueAsNumber)}
        />
      </div>
      <button type="button" aria-label="تبديل عرض المدة والمتبقي" onClick={() => setShowsRest(!showsRest)}>
        {duration === 0 ? "--:--" : end}
      </button>
    </div>
  );
}

/**
 * Whether the menu is open is kept in the stage, because the button that opens it sits in
 * `SoundButtons`.
 */
function Rates({ player: { playback, stage } }: { player: Player }) {
  const isOpen = useStore(stage, ({ ratesOpen }) => ratesOpen);
  const rate = useStore(playback, ({ rate }) => rate);
  const close = () => stage.change({ ratesOpen: false });
  // It has to come before the early return: React expects the same hooks at every rendering, open
  // or closed.
  useStepBack(isOpen, close);
  if (!isOpen) return null;
  return (
    <div className="zv-player-rates" role="menu" aria-label="سرعة التشغيل">
      {PLAYBACK_RATES.map((one) => (
        <button
          key={one}
          type="button"
          role="menuitemradio"
          aria-checked={one === rate}
          className={one === rate ? "is-on zv-lean" : undefined}
          onClick={() => {
            // One choice is all the menu is for, so it closes behind it.
            playback.set({ rate: one });
            close();
          }}
        >
          {`${one}x`}
        </button>
      ))}
    </div>
  );
}

interface ToolProps {
  label: string;
  /** when given at all, it can be switched */
  on?: boolean;
  /**
   * Goes to the button untouched, together with `onClick`.
   */
  disabled?: boolean;
  /** it leans without being a switch: what it shows isn't the usual */
  isSet?: boolean;
  /**
   * Only for a tool that opens something; left out, the button has no `aria-expanded`.
   */
  expanded?: boolean;
  onClick(): void;
  children: ReactNode;
}

/**
 * A switch leans while it is on, because `isSet` follows `on` unless it is given. The speed gives
 * only `isSet`: at 1.5 it leans, yet it has no `aria-pressed`, since React leaves out an attribute
 * that is undefined. An `on` of false is still written, so a switch that is off is known as a
 * switch.
 */
function Tool({ label, on, isSet = on, expanded, children, ...button }: ToolProps) {
  return (
    <button
      type="button"
      className={isSet ? "is-on zv-lean" : undefined}
      aria-label={label}
      aria-pressed={on}
      aria-expanded={expanded}
      {...button}
    >
      {children}
    </button>
  );
}

/**
 * With `inStep`, the repeat and speed buttons are left out; volume and stop stay.
 */
function SoundButtons({ player: { playback, stage }, inStep }: Pick<ControlsProps, "player" | "inStep">) {
  const { volume, muted, loop, rate } = useStore(playback, ({ volume, muted, loop, rate }) => ({
    volume,
    muted,
    loop,
    rate,
  }));
  const areRatesOpen = useStore(stage, ({ ratesOpen }) => ratesOpen);
  // The icon, the label and the slider all go by this, so sound that is muted looks the same as a
  // volume of 0. The mute button sends `muted` alone and leaves the volume out of it. The slider
  // sends both: moved to 0 it mutes, and moved anywhere else it also lifts the mute.
  const heard = muted ? 0 : volume;
  return (
    <>
      <Tool label={heard === 0 ? "إعادة الصوت" : "كتم الصوت"} onClick={() => playback.set({ muted: !muted })}>
        {heard === 0 ? <VolumeX /> : <Volume2 />}
      </Tool>
      <div className="zv-player-slide is-volume" style={{ "--at": percent(heard) } as CSSProperties}>
        <input
          type="range"
          aria-label="مستوى صوت المحتوى"
          max={1}
          step={0.05}
          value={heard}
          onChange={({ target: { valueAsNumber: next } }) => playback.set({ volume: next, muted: next === 0 })}
        />
      </div>
      <Tool label="إيقاف التشغيل" onClick={playback.stop}>
        <Square fill="currentColor" />
      </Tool>
      {!inStep && (
        <>
          <Tool label="تكرار" on={loop} onClick={() => playback.set({ loop: !loop })}>
            <Repeat />
          </Tool>
          <Tool
            label="سرعة التشغيل"
            isSet={rate !== 1}
            expanded={areRatesOpen}
            onClick={() => stage.change({ ratesOpen: !areRatesOpen })}
          >
            {`${rate}x`}
          </Tool>
        </>
      )}
    </>
  );
}

/**
 * Some tools depend on the moment or the device: the switch for subtitles needs a loaded track,
 * zooming out and resetting need a zoom above 1, and picture in picture and rotation need a
 * browser that can do them. Zooming in is always there and is only disabled at the maximum.
 */
function FilmButtons({ player: { stage }, media, subtitles }: ControlsProps) {
  const { fit, zoom, isFullscreen } = useStore(stage, ({ fit, zoom: { zoom }, isFullscreen }) => ({
    fit,
    zoom,
    isFullscreen,
  }));
  // `fit` is a position in `FIT_MODES`. A press goes on to the next one, and from the last back to
  // the first.
  const fitLabel = FIT_MODES[fit]?.label;
  return (
    <>
      <FilePicker accept=".srt,.vtt,text/vtt,application/x-subrip" onFiles={([file]) => void subtitles.pick(file)}>
        {(open) => (
          <Tool label="إضافة ملف ترجمة" onClick={open}>
            <Captions />
          </Tool>
        )}
      </FilePicker>
      {subtitles.track && (
        <Tool label="إظهار الترجمة أو إخفاؤها" on={subtitles.isOn} onClick={subtitles.toggle}>
          CC
        </Tool>
      )}
      <Tool label={`أبعاد العرض: ${fitLabel}`} onClick={() => stage.change({ fit: (fit + 1) % FIT_MODES.length })}>
        {fitLabel}
      </Tool>
      <Tool label="تكبير الصورة" disabled={zoom >= ZOOM_MAX} onClick={() => stage.step(1)}>
        <ZoomIn />
      </Tool>
      {zoom > 1 && (
        <>
          <Tool label="تصغير الصورة" onClick={() => stage.step(-1)}>
            <ZoomOut />
          </Tool>
          <Tool label="العودة إلى الحجم الأصلي" isSet onClick={stage.resetZoom}>
            {percent(zoom)}
          </Tool>
        </>
      )}
      {document.pictureInPictureEnabled && (
        <Tool label="صورة داخل صورة" onClick={() => media.current && void stage.togglePictureInPicture(media.current)}>
          <PictureInPicture2 />
        </Tool>
      )}
      {canRotate() && (
        <Tool label="تدوير الشاشة" onClick={() => void stage.rotate()}>
          <RotateCcwSquare />
        </Tool>
      )}
      <Tool label="قفل المشغل" onClick={() => stage.lock(true)}>
        <Lock />
      </Tool>
      <Tool label={isFullscreen ? "الخروج من ملء الشاشة" : "ملء الشاشة"} onClick={() => void stage.toggleFullscreen()}>
        {isFullscreen ? <Minimize /> : <Maximize />}
      </Tool>
    </>
  );
}
