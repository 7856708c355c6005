/*
 * Turns touches and wheel turns into a scale and a shift, kept in a store that a component can
 * subscribe to. A press notes the finger and what it may become: a swipe, a pinch or the second of
 * two taps. Moves then change the view through show, which keeps it within bounds, and release
 * decides about the swipe before it forgets the finger. Callers must end each press with release
 * or cancel, or the finger goes on counting.
 */
import { clampNumber } from "../../core/clampNumber";
import { createStore } from "../../core/store";
import { clampShift, fingerDistance } from "../../media/player/zoom";

const LARGEST = 6;
const DOUBLE_TAP_MS = 300;
const DOUBLE_TAP_SCALE = 2.5;
const WHEEL_STEP = 0.3;
const SWIPE_PX = 56;
/** so much further sideways than up or down */
const SWIPE_SLOPE = 1.4;

interface PictureView {
  scale: number;
  /** pixels from the middle */
  x: number;
  y: number;
}

export interface Touch {
  id: number;
  x: number;
  y: number;
  /** ms */
  at: number;
}

const WHOLE: PictureView = { scale: 1, x: 0, y: 0 };

/** How a picture follows the fingers on it: two enlarge it, one moves it or, while it is whole, turns to the next. */
export function createPictureZoom(size: () => { width: number; height: number }) {
  const view = createStore(WHOLE);
  const fingers = new Map<number, Touch>();
  let pinch: { distance: number; scale: number } | undefined;
  // Where a lone finger went down on a whole picture; a second finger or any cancel clears it.
  let swipe: Touch | undefined;
  let pressedAt = Number.NEGATIVE_INFINITY;

  function show({ scale, x, y }: PictureView): void {
    const { width, height } = size();
    // The scale is bounded first, since the reach of the shift depends on it. Back at 1 the shift
    // is dropped, so the picture lies in the middle again.
    const next = clampNumber(scale, 1, LARGEST);
    view.set(next === 1 ? WHOLE : { scale: next, x: clampShift(x, next, width), y: clampShift(y, next, height) });
  }

  function cancel(id: number): void {
    swipe = undefined;
    fingers.delete(id);
    if (fingers.size < 2) pinch = undefined;
  }

  return {
    get: view.get,
    subscribe: view.subscribe,

    press(finger: Touch): void {
      fingers.set(finger.id, finger);
      const { scale } = view.get();
      const isAlone = fingers.size === 1;
      swipe = isAlone && scale === 1 ? finger : undefined;
      if (fingers.size === 2) pinch = { distance: fingerDistance(fingers), scale };
      // The second tap acts as it goes down, not as it lifts. A press 299 ms after the last
      // counts, one after 300 does not.
      if (isAlone && finger.at - pressedAt < DOUBLE_TAP_MS) {
        view.set(scale > 1 ? WHOLE : { ...WHOLE, scale: DOUBLE_TAP_SCALE });
      }
      pressedAt = finger.at;
    },

    move(finger: Touch): void {
      const before = fingers.get(finger.id);
      if (!before) return;
      fingers.set(finger.id, finger);
      const now = view.get();
      // Measured from the start of the pinch, not from the last move: 100 px apart at scale 1,
      // then 150, gives 1.5. A distance of 0 is passed over, as it can't be divided by.
      if (fingers.size === 2 && pinch?.distance)
        show({ ...now, scale: (pinch.scale * fingerDistance(fingers)) / pinch.distance });
      else if (fingers.size === 1 && now.scale > 1)
        show({ ...now, x: now.x + finger.x - before.x, y: now.y + finger.y - before.y });
    },

    /** Gives the step to another picture when it was a swipe. */
    release({ id, x, y }: Touch): 1 | -1 | undefined {
      // Read before cancel clears it. The scale is asked again because a double tap or the wheel
      // may have enlarged the picture since the press.
      const start = fingers.size === 1 && fingers.has(id) && view.get().scale === 1 ? swipe : undefined;
      cancel(id);
      if (!start) return undefined;
      const [dx, dy] = [x - start.x, y - start.y];
      const isSwipe = Math.abs(dx) > SWIPE_PX && Math.abs(dx) > SWIPE_SLOPE * Math.abs(dy);
      return isSwipe ? (dx < 0 ? 1 : -1) : undefined;
    },

    cancel,

    wheel(isUp: boolean): void {
      const now = view.get();
      show({ ...now, scale: now.scale + (isUp ? WHEEL_STEP : -WHEEL_STEP) });
    },
  };
}
