import type { FilmElement } from "../../src/watch/rooms/room";
import type { Place } from "./weather";

const LONGEST_LOAD_MS = 4_000;
const LONGEST_SEEK_MS = 2_500;
/** Events come a little after what they tell of. */
const LATE_MS = 60;

export type SimulatedFilm = ReturnType<typeof createFilm>;

/**
 * A film as a browser plays it: its length is known late, seeks take time, the first play may want a touch, and events
 * come after the deed.
 */
export function createFilm(
  { page, random }: Pick<Place, "page" | "random">,
  duration: number,
  isTouched: () => boolean,
) {
  const target = new EventTarget();
  const tell = (event: string) => page.after(random() * LATE_MS, () => target.dispatchEvent(new Event(event)));
  let length = Number.NaN;
  let paused = true;
  let isClosed = false;
  /** where it stood, and since when it runs from there */
  let place = { at: 0, since: page.now() };
  let seekEnd = () => {};
  let isSeeking = false;

  const isRunning = () => !paused && !isSeeking && length > 0;
  const now = () => (isRunning() ? Math.min(length, place.at + (page.now() - place.since) / 1_000) : place.at);
  const stand = () => {
    place = { at: now(), since: page.now() };
  };
  let stopEnd = () => {};
  /** It pauses by itself when it has ended. */
  function watchEnd(): void {
    stopEnd();
    if (!isRunning()) return;
    stopEnd = page.after((length - now()) * 1_000, () => {
      stand();
      paused = true;
      tell("pause");
      tell("ended");
    });
  }

  page.after(random() * LONGEST_LOAD_MS, () => {
    if (isClosed) return;
    length = duration;
    place.since = page.now();
    watchEnd();
    target.dispatchEvent(new Event("loadedmetadata"));
  });

  const element: FilmElement = {
    get duration() {
      return length;
    },
    get paused() {
      return paused;
    },
    get ended() {
      return length > 0 && now() >= length;
    },
    get currentTime() {
      return now();
    },
    set currentTime(seconds) {
      stand();
      place.at = Math.min(length || 0, Math.max(0, seconds));
      isSeeking = true;
      seekEnd();
      seekEnd = page.after(random() * LONGEST_SEEK_MS, () => {
        isSeeking = false;
        place.since = page.now();
        watchEnd();
        tell("seeked");
      });
    },
    async play() {
      if (!isTouched()) throw new DOMException("play() needs a touch", "NotAllowedError");
      if (!paused || isClosed) return;
      if (element.ended) place = { at: 0, since: page.now() };
      paused = false;
      place.since = page.now();
      watchEnd();
      tell("play");
    },
    pause() {
      if (paused) return;
      stand();
      paused = true;
      stopEnd();
      tell("pause");
    },
    addEventListener: target.addEventListener.bind(target),
    removeEventListener: target.removeEventListener.bind(target),
  };
  return {
    element,
    onEnded: (run: () => void) => target.addEventListener("ended", run),
    close() {
      isClosed = true;
      element.pause();
      stopEnd();
      seekEnd();
    },
  };
}
