/*
 * Runs playSegment on a real video element with a small film, because seeking, playing and
 * recording need a browser. One test follows a recording to its file; the others break it off or
 * block the seek and expect the matching error. Mocks and fake timers are put back after each
 * test.
 */
import { afterEach, expect, onTestFinished, test, vi } from "vitest";
import film from "../../media/player/testFilm.webm?url";
import { playSegment } from "./segment";

async function open(source: string): Promise<HTMLVideoElement> {
  // Muted, since browsers may refuse to start a film with sound without a click.
  const player = Object.assign(document.createElement("video"), { muted: true, src: source });
  document.body.append(player);
  onTestFinished(() => player.remove());
  await vi.waitFor(() => expect(player.readyState).toBe(4));
  return player;
}

afterEach(() => {
  vi.restoreAllMocks();
  vi.useRealTimers();
});

const never = new AbortController().signal;
const part = { start: 1, end: 2 };

test("a part is recorded from its start to its end, in a file that tells its length", async () => {
  const player = await open(film);
  const cut = (await playSegment(player, { start: 0.5, end: 1.75 }, true, never)) as File;
  expect(player.paused).toBe(true);
  // Playing stops up to 0.014 seconds early: 1.75 − 0.014 = 1.736.
  expect(player.currentTime).toBeGreaterThan(1.73);
  expect([cut.name, cut.type]).toEqual(["zorva-cut.webm", "video/webm"]);
  const url = URL.createObjectURL(cut);
  onTestFinished(() => URL.revokeObjectURL(url));
  // Zero digits allow a difference of less than half a second, as the length of a recording isn't
  // exact.
  expect((await open(url)).duration).toBeCloseTo(1.25, 0);
});

test.each<[what: string, code: string, end: (player: HTMLVideoElement, stop: AbortController) => void]>([
  [
    "the page is left",
    "hidden",
    () => {
      // The getter and the event belong together: the event alone would still find a visible page.
      vi.spyOn(document, "visibilityState", "get").mockReturnValue("hidden");
      document.dispatchEvent(new Event("visibilitychange"));
    },
  ],
  ["a call stops all players", "late", (player) => player.pause()],
  ["somebody stops it", "unwanted", (_, stop) => stop.abort()],
])("nothing comes of a recording when %s", async (_, code, end) => {
  const player = await open(film);
  const stop = new AbortController();
  const recording = playSegment(player, part, true, stop.signal);
  player.addEventListener("playing", () => end(player, stop));
  await expect(recording).rejects.toThrow(code);
  expect(player.paused).toBe(true);
});

test("a film that never shows the moment isn't waited for", async () => {
  const player = await open(film);
  vi.useFakeTimers({ toFake: ["setTimeout"] });
  vi.spyOn(player, "seeking", "get").mockReturnValue(true);
  // Added before playSegment adds its own listeners, so stopping the event here keeps it from
  // them.
  player.addEventListener("seeked", (event) => event.stopImmediatePropagation());
  // The expectation is attached before the clock moves, so the rejection is handled when it comes.
  const playing = expect(playSegment(player, part, false, never)).rejects.toThrow("seek failed");
  await vi.advanceTimersByTimeAsync(4_500);
  await playing;
});
