import type { FilmElement } from "../../src/watch/rooms/room";
import type { Place } from "./weather";

const LONGEST_LOAD_MS = 4_000;
const LONGEST_SEEK_MS = 2_500;
/** Events come a little after what they tell of, in their order. */
const LATE_MS = 60;

export type SimulatedFilm = ReturnType<typeof createFilm>;

interface Options extends Pick<Place, "page" | "random"> {
  /** seconds */
  duration: number;
  /** A browser plays nothing before a finger was on its page. */
  isTouched(): boolean;
}

/**
 * A film as a browser plays it: its length is known late, seeks take time, it may stand still on a weak line, and events
 * come after the deed.
 */
export function createFilm({ page, random, duration, isTouched }: Options) {
  const target = new EventTarget();
  let toldAt = 0;
  function tell(event: string): void {
    toldAt = Math.max(toldAt, page.now() + random() * LATE_MS);
    page.after(toldAt - page.now(), () => target.dispatchEvent(new Event(event)));
  }
  /** Some servers give only the whole file: then a browser goes to its start and nowhere else. */
  const hasRanges = random() > 0.03;
  let length = Number.NaN;
  let paused = true;
  let seeking = false;
  let isStalled = false;
  let isClosed = false;
  /** where it stood, and since when it runs from there */
  let place = { at: 0, since: page.now() };
  let stopSeek = () => {};
  let stopEnd = () => {};
  let stopStall = () => {};

  const isRunning = () => !paused && !seeking && !isStalled && length > 0;
  const now = () => (isRunning() ? Math.min(length, place.at + (page.now() - place.since) / 1_000) : place.at);

  /** Every change of how it runs goes through here. */
  function change(run: () => void): void {
    place = { at: now(), since: page.now() };
    run();
    stopEnd();
    if (isRunning()) stopEnd = page.after((length - place.at) * 1_000, end);
  }
  /** Whoever seeks to the end has ended it too. */
  function end(): void {
    change(() => {
      if (!paused) tell("pause");
      paused = true;
      tell("ended");
    });
    place.at = length;
  }
  function seek(to: number): void {
    change(() => {
      place.at = Math.min(length, Math.max(0, to));
      seeking = true;
      tell("seeking");
    });
    stopSeek();
    stopSeek = page.after(random() * LONGEST_SEEK_MS, () => {
      change(() => {
        seeking = false;
      });
      tell("seeked");
      if (place.at >= length) end();
    });
  }

  page.after(random() * LONGEST_LOAD_MS, () => {
    if (isClosed) return;
    change(() => {
      length = duration;
    });
    target.dispatchEvent(new Event("loadedmetadata"));
  });

  const element: FilmElement = {
    get duration() {
      return length;
    },
    get paused() {
      return paused;
    },
    get seekable() {
      return { length: length > 0 ? 1 : 0, start: () => 0, end: () => (hasRanges ? length : 0) };
    },
    get seeking() {
      return seeking;
    },
    get ended() {
      return now() >= length;
    },
    get currentTime() {
      return now();
    },
    set currentTime(seconds) {
      if (length > 0) seek(hasRanges ? seconds : 0);
    },
    async play() {
      if (!isTouched()) throw new DOMException("A finger has to come first.", "NotAllowedError");
      if (!paused || isClosed) return;
      if (element.ended) seek(0);
      change(() => {
        paused = false;
      });
      tell("play");
    },
    pause() {
      if (paused) return;
      change(() => {
        paused = true;
      });
      tell("pause");
    },
    addEventListener: target.addEventListener.bind(target),
    removeEventListener: target.removeEventListener.bind(target),
  };
  return {
    element,
    /** The line gives nothing for a while. */
    stall(ms: number) {
      stopStall();
      const set = (next: boolean) =>
        change(() => {
          isStalled = next;
        });
      set(true);
      stopStall = page.after(ms, () => set(false));
    },
    close() {
      element.pause();
      isClosed = true;
      stopSeek();
      stopEnd();
      stopStall();
    },
  };
}
