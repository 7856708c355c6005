/*
 * Draws a film or a sound with its controls and messages, and ties them to a player object that
 * lives outside React's state. That player is made once; layout effects then hand it the newest
 * props, the elements and the source, in that order. Pointer events on the surface go to the
 * gestures, which change the stage and the playback. Those two stores are read here and in the
 * smaller components, and so decide the classes, the picture's look and the messages.
 */
import { LockOpen, Volume2 } from "lucide-react";
import { type RefObject, useLayoutEffect, useRef, useState } from "react";
import { device } from "../../core/app";
import { useStore } from "../../core/store";
import { usePicture } from "../../ui/Avatar";
import { useStepBack } from "../../ui/layers";
import { noI18n } from "../../ui/noI18n";
import { Controls } from "./Controls";
import { createPlayer, type NativePlayerProps, type Player } from "./player";
import { FIT_MODES } from "./stage";
import { type Subtitles, useSubtitles } from "./useSubtitles";
import { fingerOf, zoomTransform } from "./zoom";
import "../../ui/dark.css";
import "../../ui/states.css";
import "./player.css";

/** The app's own player for a film or a sound that the web view can decode. Its kind stays: another one needs another key. */
export function NativePlayer(props: NativePlayerProps) {
  const { src, kind, settings, poster, compact, fill } = props;
  const isFilm = kind === "video";
  const { picture, fail } = usePicture(poster ?? "");
  const box = useRef<HTMLDivElement>(null);
  const surface = useRef<HTMLDivElement>(null);
  // The audio element is put into this ref too, so for a sound no more can be relied on than what
  // both elements share.
  const media = useRef<HTMLVideoElement>(null);
  // The function form makes the player at the first render and keeps it. Later props don't reach
  // it here but through `follow`.
  const [player] = useState(() => createPlayer(device.clock, props));
  const { playback, stage, gestures } = player;
  const subtitles = useSubtitles(media, stage.say);

  // It has no dependency list and so runs after every render. It stands first because effects run
  // in order, so attaching and opening already find the current props.
  useLayoutEffect(() => player.follow(props));
  // By now the refs are filled. What `attach` returns becomes the cleanup. It runs again for
  // another player but not for another element, which is why the kind must stay the same under one
  // key.
  useLayoutEffect(
    () =>
      box.current && surface.current && media.current
        ? player.attach(box.current, surface.current, media.current)
        : undefined,
    [player],
  );
  // This must come after attaching, since a source needs an element to go into. Only a new source
  // or player opens again; a change of settings does not.
  useLayoutEffect(() => player.open(src), [player, src]);

  // The zoom is cut down to a yes or no here, as the classes need no more. `Film` reads the exact
  // value for itself.
  const { isLocked, isZoomed, isFullscreen, areControlsCalled } = useStore(stage, (view) => ({
    isLocked: view.locked,
    isZoomed: view.zoom.zoom > 1,
    isFullscreen: view.isFullscreen,
    areControlsCalled: view.controlsVisible,
  }));
  const isPlaying = useStore(playback, ({ playing }) => playing);
  // While the player fills the screen, a step back leaves full screen.
  useStepBack(isFullscreen, () => void stage.toggleFullscreen());

  // Conditions that fail leave false or undefined in the list, which the filter below drops before
  // the names are joined.
  const looks = [
    isFilm ? "is-film" : "is-sound",
    compact && "is-compact",
    (fill || isFullscreen) && "is-filling",
    // Elsewhere a finger scrolls the page.
    isFilm && !compact && (settings.gestures || isZoomed) && "has-gestures",
    // They leave a film alone while it plays, and never a sound.
    (areControlsCalled || !isPlaying) && !isLocked && "has-controls",
  ];
  return (
    <div ref={box} className={["zv-player zv-dark", ...looks].filter(Boolean).join(" ")} dir="ltr">
      {/* biome-ignore lint/a11y/noStaticElementInteractions: the buttons over it do the same */}
      {/* biome-ignore lint/a11y/useKeyWithClickEvents: the buttons over it do the same */}
      <div
        ref={surface}
        className="zv-player-surface"
        onPointerDown={(event) => {
          // Other mouse buttons are no gesture. The touch of a finger counts as button 0 and
          // passes.
          if (event.button !== 0) return;
          // With the pointer captured, its moves and its end still arrive here when it slides off
          // the surface. Otherwise a finger could stay counted as down.
          event.currentTarget.setPointerCapture(event.pointerId);
          // From here the same pointer id leads through move to release. A cancelled pointer ends
          // in release as well, so it is taken off the count too.
          gestures.press(fingerOf(event));
        }}
        onPointerMove={(event) => gestures.move(fingerOf(event))}
        onPointerUp={(event) => gestures.release(fingerOf(event))}
        onPointerCancel={(event) => gestures.release(fingerOf(event))}
        onClick={gestures.click}
      >
        {isFilm ? (
          <Film {...props} player={player} media={media} subtitles={subtitles} />
        ) : (
          <>
            {/* biome-ignore lint/a11y/useMediaCaption: people's recordings have none */}
            <audio ref={media} preload={preloadOf(props)} />
            {picture ? <img src={picture} alt="" referrerPolicy="no-referrer" onError={fail} /> : <Volume2 />}
          </>
        )}
      </div>
      {isLocked ? (
        <button
          type="button"
          className="zv-player-unlock"
          aria-label="فتح قفل المشغل"
          onClick={() => stage.lock(false)}
        >
          <LockOpen />
          اضغط لفتح القفل
        </button>
      ) : (
        <Controls {...props} player={player} media={media} subtitles={subtitles} />
      )}
      <Messages player={player} />
    </div>
  );
}

/** What is on the phone already costs no data. */
const preloadOf = ({ src, settings }: NativePlayerProps) =>
  settings.dataSaver && !src.startsWith("blob:") ? "none" : "metadata";

interface FilmProps extends NativePlayerProps {
  player: Player;
  /**
   * This is the ref that the parent attaches from, so the video must be drawn into it before the
   * parent's effects run.
   */
  media: RefObject<HTMLVideoElement | null>;
  subtitles: Subtitles;
}

/**
 * Has its own subscription to the stage, for the values that a finger changes many times a second.
 * At brightness 1 no filter is set at all, and a fit without an entry in the list sets no
 * `objectFit`.
 */
function Film({ player, media, subtitles, ...props }: FilmProps) {
  const { fit, zoom, brightness } = useStore(player.stage, ({ fit, zoom, brightness }) => ({ fit, zoom, brightness }));
  // Its address is the key below, so another subtitle file gets a new track element instead of a
  // changed one.
  const { track } = subtitles;
  return (
    <video
      ref={media}
      aria-label={props.title}
      {...noI18n(true)}
      poster={props.poster}
      preload={preloadOf(props)}
      playsInline
      controlsList="nodownload noplaybackrate"
      disablePictureInPicture={!document.pictureInPictureEnabled}
      style={{
        objectFit: FIT_MODES[fit]?.id,
        transform: zoomTransform(zoom),
        filter: brightness === 1 ? undefined : `brightness(${brightness})`,
      }}
    >
      {track && <track key={track.url} kind="subtitles" src={track.url} label={track.name} default />}
    </video>
  );
}

/**
 * Shows the loader, the passing word on what a gesture did, and the error. The error is an alert,
 * which screen readers speak at once, while the other two are quieter statuses.
 */
function Messages({ player: { playback, stage } }: { player: Player }) {
  // An error hides the loader even if loading is still set, so the two are never seen together.
  const { loading, error } = useStore(playback, ({ loading, error }) => ({ loading, error }));
  // An empty text means that there is nothing to say and draws no element.
  const hud = useStore(stage, ({ hud }) => hud);
  return (
    <>
      {loading && !error && <span className="zv-player-wait id-loader" role="status" aria-label="جارٍ التحميل" />}
      {hud && (
        <p className="zv-player-hud" role="status" dir="auto">
          {hud}
        </p>
      )}
      {error && (
        <p className="zv-player-error" role="alert" dir="auto">
          {error}
        </p>
      )}
    </>
  );
}
