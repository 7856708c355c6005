import { clampNumber } from "../../core/clampNumber";
import { createStore, type Readable } from "../../core/store";
import { clampShift, fingerDistance } from "../../media/player/zoom";

export const MAX_ZOOM = 6;
const TAP_PX = 10;
const DOUBLE_TAP_MS = 280;
const DOUBLE_TAP_ZOOM = 2.5;
const SWIPE_PX = 70;
const SWIPE_SLANT_PX = 50;

interface AlbumView {
  zoom: number;
  /** pixels from the middle */
  x: number;
  y: number;
}

interface Finger {
  id: number;
  x: number;
  y: number;
}

const WHOLE: AlbumView = { zoom: 1, x: 0, y: 0 };

export interface AlbumZoom extends Readable<AlbumView> {
  press(finger: Finger): void;
  move(finger: Finger): void;
  /** Gives the step to another picture when it was a swipe. */
  release(finger: Finger, now: number): 1 | -1 | undefined;
  times(factor: number): void;
  reset(): void;
}

/** How a picture follows the fingers on it: two enlarge it, one moves it or, while it is whole, turns the page. */
export function createAlbumZoom(size: () => { width: number; height: number }): AlbumZoom {
  const view = createStore(WHOLE);
  const fingers = new Map<number, Finger>();
  /** what the fingers started from; it begins anew with each that comes or leaves */
  let start = { finger: { id: 0, x: 0, y: 0 }, view: WHOLE, distance: 0 };
  /** One of several fingers is neither a tap nor a swipe. */
  let isAlone = true;
  let tappedAt = Number.NEGATIVE_INFINITY;

  function show({ zoom, x, y }: AlbumView): void {
    const { width, height } = size();
    const next = clampNumber(zoom, 1, MAX_ZOOM);
    view.set(next === 1 ? WHOLE : { zoom: next, x: clampShift(x, next, width), y: clampShift(y, next, height) });
  }
  const begin = (finger: Finger) => {
    start = { finger, view: view.get(), distance: fingerDistance(fingers) };
  };

  return {
    get: view.get,
    subscribe: view.subscribe,
    reset: () => view.set(WHOLE),
    times: (factor) => show({ ...view.get(), zoom: view.get().zoom * factor }),

    press(finger) {
      isAlone = fingers.size === 0;
      fingers.set(finger.id, finger);
      begin(finger);
    },

    move(finger) {
      if (!fingers.has(finger.id)) return;
      fingers.set(finger.id, finger);
      const { view: from, distance } = start;
      if (fingers.size > 1) {
        if (distance > 0) show({ ...view.get(), zoom: (from.zoom * fingerDistance(fingers)) / distance });
      } else if (from.zoom > 1)
        show({ ...from, x: from.x + finger.x - start.finger.x, y: from.y + finger.y - start.finger.y });
    },

    release(finger, now) {
      if (!fingers.delete(finger.id)) return undefined;
      const [staying] = fingers.values();
      if (staying) {
        begin(staying);
        return undefined;
      }
      if (!isAlone) return undefined;
      const [dx, dy] = [finger.x - start.finger.x, finger.y - start.finger.y];
      const isTap = Math.hypot(dx, dy) < TAP_PX;
      if (isTap && now - tappedAt < DOUBLE_TAP_MS) {
        tappedAt = Number.NEGATIVE_INFINITY;
        show({ ...WHOLE, zoom: view.get().zoom > 1 ? 1 : DOUBLE_TAP_ZOOM });
        return undefined;
      }
      tappedAt = now;
      const isSwipe = view.get().zoom === 1 && Math.abs(dx) > SWIPE_PX && Math.abs(dy) < SWIPE_SLANT_PX;
      return isSwipe ? (dx < 0 ? 1 : -1) : undefined;
    },
  };
}
