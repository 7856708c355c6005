/*
 * Drives the playback with a made-up media element and a clock that the tests move by hand. `open`
 * goes the way a player does: it creates the playback, attaches the element, opens a source and,
 * unless told otherwise, lets the element say that it is loaded. The element's events are sent by
 * hand or by its own methods, and the tests then compare its fields with the playback's state and
 * reports.
 */
import { expect, test, vi } from "vitest";
import { emit } from "../../core/events";
import { createTestDevice } from "../../core/testDevice";
import { createPlayback, type Playback, type PlaybackHost } from "./playback";
import { DEFAULT_WATCH_SETTINGS } from "./settings";

/** As much of a media element as a player needs, a hundred seconds long. */
class Film extends EventTarget {
  /**
   * Real elements carry these constants themselves, so code that reads them from the element works
   * here too.
   */
  HAVE_FUTURE_DATA = 3;
  NETWORK_LOADING = 2;
  readyState = 4;
  networkState = 1;
  buffered = { length: 0 };
  duration = 100;
  currentTime = 0;
  playbackRate = 1;
  paused = true;
  error: { code: number; MEDIA_ERR_SRC_NOT_SUPPORTED: number } | null = null;
  tell(...events: string[]): void {
    for (const event of events) this.dispatchEvent(new Event(event));
  }
  /**
   * Both events are sent before the call returns, so a test can look at the state right after
   * `toggle`.
   */
  async play(): Promise<void> {
    this.paused = false;
    this.tell("play", "playing");
  }
  pause(): void {
    this.paused = true;
    this.tell("pause");
  }
  /**
   * As on a real element, loading clears the error and goes back to the start. Whatever place the
   * film has afterwards was set by the playback.
   */
  load = vi.fn(() => {
    this.error = null;
    this.currentTime = 0;
  });
  removeAttribute(): void {}
}

/**
 * With `isLoaded` false the film stays without metadata, so a test can let something happen before
 * it is ready.
 */
function open(host: Partial<PlaybackHost> = {}, isLoaded = true) {
  const { device, pass } = createTestDevice();
  const film = new Film();
  const settings = { ...DEFAULT_WATCH_SETTINGS, autoplay: false };
  const playback = createPlayback(device.clock, { settings, ...host }, { showControls() {}, say() {} });
  playback.attach(film as unknown as HTMLMediaElement);
  playback.open("film.mp4");
  if (isLoaded) film.tell("durationchange", "loadedmetadata");
  /** The film goes on; the phone tells so every `step` seconds. */
  async function watch(seconds: number, step: number): Promise<void> {
    for (let at = 0; at < seconds; at += step) {
      await pass(step * 1_000);
      // The clock counts real seconds and the film its own: at 1.5 a step of one second moves it
      // by 1.5.
      film.currentTime += step * film.playbackRate;
      film.tell("timeupdate");
    }
  }
  return { film, playback, watch };
}

test("what was watched is told every eight seconds, in seconds of the film; gaps barely count", async () => {
  const onProgress = vi.fn();
  const { playback, watch } = open({ onProgress });
  playback.set({ rate: 1.5 });
  playback.toggle();
  // The first second and its reports are set aside, so that the count below begins at 1.5.
  await watch(1, 1);
  onProgress.mockClear();
  await watch(10, 1);
  // Eight real seconds at 1.5 are 12 of the film, and 1.5 + 12 = 13.5. The two seconds after that
  // are not told yet.
  expect(onProgress.mock.calls).toEqual([[{ position: 13.5, duration: 100, watchedSeconds: 12 }]]);
  // One leap of a minute: 3 film seconds were still untold, so a total of 5 means that the gap
  // itself added 2. The position passes the duration because this element doesn't stop at its end.
  await watch(60, 60);
  playback.toggle();
  expect(onProgress.mock.calls.slice(1)).toEqual([
    [{ position: 106.5, duration: 100, watchedSeconds: 5 }],
    [{ position: 106.5, duration: 100, watchedSeconds: 0 }],
  ]);
});

// Of a hundred seconds, 3 is too near the start and 97 too near the end to go on from, so both
// begin at the front.
test.each([
  [3, 0],
  [40, 40],
  [97, 0],
])("a film left at %i seconds begins at %i", (startAt, at) => {
  expect(open({ startAt }).film.currentTime).toBe(at);
});

test.each<[string, (playback: Playback) => void, isPlayed: boolean]>([
  ["nothing happens", () => {}, true],
  ["a call rings", () => emit("audio-playing", null), false],
  ["it is stopped", (playback) => playback.stop(), false],
])("a film that begins by itself once it is loaded, while %s: %j", (_, happen, isPlayed) => {
  const { film, playback } = open({ settings: DEFAULT_WATCH_SETTINGS }, false);
  // It happens after opening and before the metadata, when the film has yet to start by itself. A
  // call or a stop must cancel that start.
  happen(playback);
  film.tell("durationchange", "loadedmetadata");
  expect(film.paused).toBe(!isPlayed);
});

test("a film that broke off is loaded anew by the play button, and goes on where it was", async () => {
  const { film, playback } = open();
  playback.toggle();
  film.currentTime = 50;
  // The code differs from the one for an unsupported source, so the message speaks of the
  // connection and not of the format.
  film.error = { code: 2, MEDIA_ERR_SRC_NOT_SUPPORTED: 4 };
  film.tell("error");
  expect(playback.get()).toMatchObject({
    playing: false,
    error: "تعذر تشغيل الملف. تحقق من الاتصال أو من صلاحية الرابط.",
  });
  playback.toggle();
  // The old place can be set again once the metadata is back, since loading has put the time to 0.
  film.tell("loadedmetadata");
  expect([film.load.mock.calls.length, film.currentTime]).toEqual([1, 50]);
  expect(playback.get()).toMatchObject({ playing: true, error: "" });
});

test("a film that others watch too runs at its own speed, and once", () => {
  const settings = { ...DEFAULT_WATCH_SETTINGS, autoplay: false, rate: 1.5 as const, loop: true };
  const { film, playback } = open({ settings });
  expect(film).toMatchObject({ playbackRate: 1.5, loop: true });
  // Watching in step outweighs the person's rate and loop. The settings object is the same, so the
  // change comes from the flag alone.
  playback.follow({ settings, inStep: true });
  expect(film).toMatchObject({ playbackRate: 1, loop: false });
  // Without the flag the person's own choices return, so they were set aside and not overwritten.
  playback.follow({ settings });
  expect(film).toMatchObject({ playbackRate: 1.5, loop: true });
});
