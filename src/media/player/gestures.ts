/*
 * Follows the fingers on a surface from press to click and turns them into taps, drags and
 * pinches. A press starts a track that remembers where and on which side it began; moves decide
 * what it becomes, and the release of the last finger carries out what had to wait. Volume,
 * brightness, pan and zoom change during the move, while a seek waits for the release. The click
 * that a browser sends last counts as a plain tap if no track was begun.
 */
import { clampNumber } from "../../core/clampNumber";
import type { Clock } from "../../core/device";
import type { Undo } from "../../core/events";
import type { Playback } from "./playback";
import { percent, type Stage } from "./stage";
import { formatPlaybackTime } from "./time";
import { fingerDistance, panZoom, pinchZoom, type ZoomState } from "./zoom";

/**
 * Below this distance a finger is still tapping, since no finger holds quite still.
 */
const DRAG_PX = 14;
const DOUBLE_TAP_MS = 280;
const LEAVE_FULLSCREEN_PX = 90;
/** the whole width of the surface, or the whole medium where that is shorter */
const SEEK_SPAN = 120;
/** the share of the height that changes a volume or brightness by 1 */
const WHOLE_RANGE = 0.8;

/**
 * The places are measured in the window, as pointer events give them, and not from the surface's
 * corner.
 */
export interface Finger {
  id: number;
  x: number;
  y: number;
}

interface GestureOptions {
  clock: Clock;
  playback: Playback;
  stage: Stage;
  /** whether fingers do more than tap: not on sound, nor in a small dock */
  isWanted(): boolean;
  /**
   * Without drags the fingers still work while the picture is zoomed, so that it can be moved and
   * reset.
   */
  allowsDrags(): boolean;
  seekSeconds(): number;
  /** a tap where fingers do no more */
  onPlainTap(): void;
}

/**
 * `from` holds the value at the start of the drag. Each move is reckoned from it anew, so rounding
 * never adds up and going back restores the old value.
 */
type Drag =
  | { mode: "seek"; from: number; target: number }
  | { mode: "volume" | "brightness"; from: number }
  | { mode: "pan"; from: ZoomState };

interface GestureTrack {
  x: number;
  y: number;
  /**
   * It is settled at the press and stays, even if the finger wanders to the other side.
   */
  side: "left" | "middle" | "right";
  /**
   * Once set it rules out a tap, even if the finger returns to where it began.
   */
  moved: boolean;
  drag?: Drag | undefined;
  pinch?: { distance: number; zoom: number };
  /** before the fingers themselves brought them back */
  hadControls: boolean;
}

/** Turns the touches on a film into what the player does. */
export function createGestures({ clock, playback, stage, ...options }: GestureOptions) {
  const fingers = new Map<number, Finger>();
  // It stays undefined when a press found the gestures inactive. `click` tells a plain tap by
  // that.
  let track: GestureTrack | undefined;
  // Minus infinity is further back than any time, so the next tap counts as a first one.
  let tappedAt = Number.NEGATIVE_INFINITY;
  let stopTap: Undo = () => {};

  const isZoomed = () => stage.get().zoom.zoom > 1;
  // This is asked again at every step, so a lock that comes in the middle of a gesture stops it
  // there.
  const isActive = () => options.isWanted() && !stage.get().locked && (options.allowsDrags() || isZoomed());

  function pinch({ pinch }: GestureTrack, width: number, height: number): void {
    // Two fingers on the same spot have distance 0, which could not be divided by.
    if (!pinch?.distance) return;
    // The zoom comes from the pinch's start: begun at 1.5 with 100 pixels between the fingers, 200
    // pixels ask for 3.
    const zoom = pinchZoom(stage.get().zoom, pinch.zoom, fingerDistance(fingers) / pinch.distance, width, height);
    stage.change({ zoom });
    stage.say(percent(zoom.zoom));
  }

  function startDrag({ side, pinch }: GestureTrack, isSideways: boolean): Drag | undefined {
    // The finger that is left of a pinch stands anywhere.
    if (pinch || !options.allowsDrags()) return undefined;
    // The values are read once, as the drag begins, and serve as its fixed start.
    const { currentTime, volume, muted } = playback.get();
    if (isSideways) return { mode: "seek", from: currentTime, target: currentTime };
    // A muted film counts as silent, so the volume rises from 0 and doesn't jump to the stored
    // one.
    if (side === "right") return { mode: "volume", from: muted ? 0 : volume };
    if (side === "left") return { mode: "brightness", from: stage.get().brightness };
    return undefined;
  }

  function follow(drag: Drag, dx: number, dy: number, { width, height }: DOMRect): void {
    // Down is positive on a screen, so this is negative for a finger that rises, and it is
    // subtracted below. On a height of 200, 40 pixels up give −0.25.
    const risen = dy / (WHOLE_RANGE * height);
    if (drag.mode === "pan") stage.change({ zoom: panZoom(drag.from, dx, dy, width, height) });
    else if (drag.mode === "seek") {
      const { duration } = playback.get();
      if (duration === 0) return;
      // Short media use their own length as the span: with 30 seconds, half the width moves by 15
      // and not by 60.
      drag.target = clampNumber(drag.from + (dx / width) * Math.min(SEEK_SPAN, duration), 0, duration);
      const moved = Math.abs(Math.round(drag.target - drag.from));
      stage.say(`${formatPlaybackTime(drag.target)} (${dx >= 0 ? "+" : "−"}${moved}s)`);
    } else if (drag.mode === "volume") {
      const volume = clampNumber(drag.from - risen, 0, 1);
      // Reaching 0 mutes as well, and any louder value takes the mute away.
      playback.set({ volume, muted: volume === 0 });
      stage.say(`🔊 ${percent(volume)}`);
    } else {
      const brightness = clampNumber(drag.from - risen, 0.3, 1.6);
      stage.change({ brightness });
      stage.say(`☀ ${percent(brightness)}`);
    }
  }

  // A first tap must wait before it acts, since a second one may follow. The second cancels it and
  // skips, plays or resets the zoom at once.
  function tap({ side, hadControls }: GestureTrack): void {
    const now = clock.now();
    const isSecond = now - tappedAt < DOUBLE_TAP_MS;
    stopTap();
    // A second tap closes the pair. Otherwise a third quick one would count as another double tap.
    tappedAt = isSecond ? Number.NEGATIVE_INFINITY : now;
    if (!isSecond)
      stopTap = clock.after(DOUBLE_TAP_MS, () => {
        if (hadControls) stage.hideControls();
        else stage.showControls();
      });
    else if (isZoomed()) stage.resetZoom();
    else if (side === "middle") playback.toggle();
    else playback.seekBy(side === "left" ? -options.seekSeconds() : options.seekSeconds());
  }

  return {
    press(finger: Finger): void {
      // This comes before the check, so that a press that is not wanted also clears the old track
      // and its click is seen as plain.
      track = undefined;
      if (!isActive()) return;
      // The finger is counted before the track is made, so that the second one finds two and can
      // note their distance.
      fingers.set(finger.id, finger);
      const { left, width } = stage.surface();
      const share = (finger.x - left) / width;
      const { zoom, controlsVisible } = stage.get();
      track = {
        x: finger.x,
        y: finger.y,
        side: share < 0.4 ? "left" : share > 0.6 ? "right" : "middle",
        moved: false,
        ...(fingers.size === 2 && { pinch: { distance: fingerDistance(fingers), zoom: zoom.zoom } }),
        hadControls: controlsVisible,
      };
    },

    move(finger: Finger): void {
      if (!track || !fingers.has(finger.id) || !isActive()) return;
      fingers.set(finger.id, finger);
      const surface = stage.surface();
      // With more than one finger nothing is dragged. Three or more do nothing, but still rule out
      // a tap.
      if (fingers.size > 1) {
        track.moved = true;
        if (fingers.size === 2) pinch(track, surface.width, surface.height);
        return;
      }
      const [dx, dy] = [finger.x - track.x, finger.y - track.y];
      if (!track.drag) {
        if (Math.hypot(dx, dy) < DRAG_PX) return;
        track.moved = true;
        if (isZoomed()) {
          // The pan starts where the finger is now, so the picture doesn't leap by the pixels that
          // were needed to recognise the drag.
          track = { ...track, x: finger.x, y: finger.y, drag: { mode: "pan", from: stage.get().zoom } };
          return;
        }
        // Upright in the middle this gives nothing, so the next move asks again.
        track.drag = startDrag(track, Math.abs(dx) > Math.abs(dy));
      }
      if (track.drag) follow(track.drag, dx, dy, surface);
    },

    release(finger: Finger): void {
      // The finger is taken off before all the checks, so it doesn't stay counted when the player
      // was locked meanwhile.
      const isOurs = fingers.delete(finger.id);
      if (!isOurs || !track || fingers.size > 0 || !isActive()) return;
      const { drag, moved, pinch, side, y } = track;
      if (drag?.mode === "seek") playback.seekTo(drag.target);
      else if (!drag && !moved) tap(track);
      else if (!drag && !pinch && side === "middle" && stage.get().isFullscreen && finger.y - y > LEAVE_FULLSCREEN_PX)
        void stage.toggleFullscreen();
    },

    /** What was no gesture ends in a click. */
    click(): void {
      if (!track && !stage.get().locked) options.onPlainTap();
    },

    // Stops a tap that still waits, so it can't reach the stage after the player has gone.
    close: (): void => stopTap(),
  };
}

export type Gestures = ReturnType<typeof createGestures>;
