/*
 * Hosts a YouTube film in an empty element and puts this device's sound controls beneath it. The
 * film is made once and opened again for each new media entry, while its store supplies readiness,
 * title and messages. Volume and mute live in the component's state: Sound proposes changes, the
 * parent stores them, and an effect hands them to the film. Whether the slider is open is also the
 * parent's state, because a change of video has to close it.
 */
import { ExternalLink, Minus, Play, Plus } from "lucide-react";
import {
  type CSSProperties,
  type RefObject,
  useEffect,
  useEffectEvent,
  useLayoutEffect,
  useRef,
  useState,
} from "react";
import { device } from "../../core/app";
import type { Undo } from "../../core/events";
import { useStore } from "../../core/store";
import { Pill } from "../../ui/buttons";
import { noI18n } from "../../ui/noI18n";
import type { RoomPlayerProps } from "../rooms/room";
import { FullscreenButton, GuestNote, MuteButton, Said } from "./parts";
import { type LocalVolume, stepVolume, volumePercent } from "./support";
import { createYouTubeFilm } from "./youtube";
import { loadYouTubeApi } from "./youtubeApi";
import "../../media/player/player.css";
import { useRoomFilm } from "./useRoomFilm";
import "./players.css";

/**
 * Both the volume at the start and the one to return to when no other has been set through the
 * slider or its step buttons.
 */
const USUAL_VOLUME = 75;
/**
 * How long the slider stays after the last touch, in ms.
 */
const PANEL_MS = 2_500;

/** YouTube's official player. Its own buttons act on this device alone; the room starts, stops and moves it. */
export function YouTubeRoomPlayer({ room, canControl, onEnded, onOpenExternal, onFilm }: RoomPlayerProps) {
  const box = useRef<HTMLDivElement>(null);
  // The film is opened inside this element, which React itself leaves without children.
  const place = useRef<HTMLDivElement>(null);
  // Reads the current props although the film holds on to the callback from the first render;
  // without control the end isn't passed on.
  const end = useEffectEvent(() => canControl && onEnded());
  const [film] = useState(() =>
    createYouTubeFilm({
      device,
      monotonic: () => performance.now(),
      load: loadYouTubeApi,
      origin: location.origin,
      onEnded: () => end(),
    }),
  );
  const { ready, message, title, isBlocked } = useStore(film);
  // The volume is kept while muted, so that unmuting can bring it back.
  const [sound, setSound] = useState<LocalVolume>({ volume: USUAL_VOLUME, muted: false });
  const [isPanelOpen, setPanelOpen] = useState(false);
  // Both are undefined when the room has no current media.
  const { id, mediaId: videoId } = room.currentMedia ?? {};

  // biome-ignore lint/correctness/useExhaustiveDependencies: the same film under a new id is loaded anew
  useLayoutEffect(() => {
    // Refs are attached before layout effects run, so the element is there by now; without a video
    // nothing is opened.
    if (!place.current || !videoId) return;
    setPanelOpen(false);
    // What open returns becomes the effect's cleanup, so the earlier video is undone before the
    // next one is opened, and on unmount.
    return film.open(place.current, videoId);
  }, [film, videoId, id]);
  useRoomFilm(film, { room, onFilm });
  useEffect(() => {
    // Waiting for the next frame merges quick changes: each new value cancels the pending one, so
    // a drag through 40, 45 and 50 within one frame sends only 50.
    const frame = requestAnimationFrame(() => film.setSound(sound));
    return () => cancelAnimationFrame(frame);
  }, [film, sound]);

  return (
    <div ref={box} className="wp-outside">
      <div className="wp-frame">
        <div ref={place} className="wp-frame-place" />
        {message && (
          <Said text={message}>
            {isBlocked && (
              <Pill mini className="is-here" icon={<Play />} onClick={film.play}>
                تفعيل التشغيل على هذا الجهاز
              </Pill>
            )}
            <Pill mini icon={<ExternalLink />} onClick={onOpenExternal}>
              فتح على YouTube
            </Pill>
          </Said>
        )}
      </div>
      <Sound sound={sound} onChange={setSound} disabled={!ready} isOpen={isPanelOpen} onOpen={setPanelOpen} box={box}>
        <p className="wp-whose">
          <span dir="auto" title={title} {...noI18n(true)}>
            {title}
          </span>
          <span>YouTube · مشغل رسمي</span>
        </p>
      </Sound>
      {!canControl && <GuestNote />}
    </div>
  );
}

/**
 * Sound holds neither the volume nor the open state itself; it asks for changes through onChange
 * and onOpen.
 */
interface SoundProps {
  sound: LocalVolume;
  onChange(sound: LocalVolume): void;
  disabled: boolean;
  isOpen: boolean;
  onOpen(isOpen: boolean): void;
  /** what fills the screen */
  box: RefObject<HTMLElement | null>;
  children: React.ReactNode;
}

/** Mute, volume and full screen of this device. The slider leaves again once nobody touches it. */
function Sound({ sound, onChange, disabled, isOpen, onOpen, box, children }: SoundProps) {
  const { volume, muted } = sound;
  // The last volume above zero. Stepping down from 10 gives volume 0 and muted, while this keeps
  // 10, so the mute button brings back 10 and not silence.
  const last = useRef(USUAL_VOLUME);
  const opener = useRef<HTMLButtonElement>(null);
  const stopClosing = useRef<Undo>(() => {});
  const isDragging = useRef(false);
  // What the controls show: volume 75 while muted reads 0%, and the slider then starts from 0.
  const heard = muted ? 0 : volume;

  // Every touch cancels the earlier timer and starts a full wait. A drag also passes here through
  // set, so a timer can run out while the finger is held still; the drag is therefore checked when
  // it fires, not when it is set.
  const closeSoon = () => {
    stopClosing.current();
    stopClosing.current = device.clock.after(PANEL_MS, () => !isDragging.current && onOpen(false));
  };
  // The ref is read at unmount, so it is the latest timer that gets cancelled, not the one from
  // the first render.
  useEffect(() => () => stopClosing.current(), []);

  function set(next: LocalVolume) {
    // Zero is never remembered, otherwise unmuting could lead back to silence.
    if (next.volume > 0) last.current = next.volume;
    onChange(next);
    closeSoon();
  }
  // One release can arrive both as pointer up and as lost capture; the second call only starts the
  // wait again.
  const letGo = () => {
    isDragging.current = false;
    closeSoon();
  };
  return (
    <>
      <div className="wp-local">
        <MuteButton
          muted={muted}
          label={muted ? "تشغيل الصوت على هذا الجهاز" : "كتم الصوت على هذا الجهاز"}
          disabled={disabled}
          onClick={() => onChange({ volume: muted && volume === 0 ? last.current : volume, muted: !muted })}
        >
          {muted ? "تشغيل الصوت" : "كتم الصوت"}
        </MuteButton>
        <button
          ref={opener}
          type="button"
          className="zv-lean"
          aria-label="مستوى الصوت المحلي"
          aria-expanded={isOpen}
          disabled={disabled}
          onClick={() => {
            onOpen(!isOpen);
            // Opening starts the countdown too, so a slider that nobody touches closes by itself.
            closeSoon();
          }}
        >
          <bdi>{`${heard}%`}</bdi>
        </button>
        <FullscreenButton box={box} />
        {children}
      </div>
      {isOpen && (
        <div className="wp-volume">
          <button
            type="button"
            aria-label="خفض الصوت على هذا الجهاز"
            disabled={disabled || heard === 0}
            onClick={() => set(stepVolume(sound, -1))}
          >
            <Minus />
          </button>
          <span className="zv-player-slide is-volume" style={{ "--at": `${heard}%` } as CSSProperties}>
            <input
              type="range"
              aria-label="مستوى الصوت المحلي"
              max={100}
              value={heard}
              onChange={({ target }) => {
                // A value that isn't a number becomes 0. Zero and muted go together here, and any
                // higher value unmutes.
                const next = volumePercent(target.valueAsNumber);
                set({ volume: next, muted: next === 0 });
              }}
              onPointerDown={(event) => {
                // With the pointer captured, the release is heard even when the finger has left
                // the slider; otherwise the drag would never end and the panel would stay open.
                event.currentTarget.setPointerCapture(event.pointerId);
                isDragging.current = true;
                stopClosing.current();
              }}
              onPointerUp={letGo}
              onPointerCancel={letGo}
              onLostPointerCapture={letGo}
              onKeyDown={({ key }) => {
                // Any other key counts as a touch and prolongs the wait.
                if (key !== "Escape") return closeSoon();
                onOpen(false);
                // The focused slider disappears with the panel, so focus goes back to the button
                // that opened it.
                opener.current?.focus();
              }}
            />
          </span>
          <button
            type="button"
            aria-label="رفع الصوت على هذا الجهاز"
            disabled={disabled || heard === 100}
            onClick={() => set(stepVolume(sound, 1))}
          >
            <Plus />
          </button>
          <output aria-live="polite">
            <bdi>{`${heard}%`}</bdi>
          </output>
        </div>
      )}
    </>
  );
}
