/*
 * Plays fingers on a surface of 300 by 200 pixels and checks what they make of the film.
 * `createFilm` joins the real gestures and a nearly real stage to a playback that records its
 * calls, and `drag` runs the full path of one finger from press to click. Time stands still until
 * `pass` moves it, so two taps in a row count as a double tap unless a test lets time go by.
 */
import { expect, test, vi } from "vitest";
import { createStore } from "../../core/store";
import { createTestDevice } from "../../core/testDevice";
import { createGestures } from "./gestures";
import type { Playback, PlaybackView } from "./playback";
import { createStage } from "./stage";

/**
 * With this size the left side ends at x 120 and the right begins beyond 180. A volume or
 * brightness changes by 1 over 160 pixels.
 */
const SIZE = { left: 0, width: 300, height: 200 } as DOMRect;

/** A two-hour film at its tenth minute, 300 by 200 pixels large. */
function createFilm({ allowsDrags = true, duration = 7_200 } = {}) {
  const { device, pass } = createTestDevice();
  // The cast covers for the fields that the gestures don't read.
  const state = createStore({ currentTime: 600, duration, volume: 0.5, muted: false } as PlaybackView);
  // Setting really changes the state, so that one drag can build on the one before. Playing and
  // seeking are merely recorded.
  const playback = {
    get: state.get,
    set: vi.fn((part: object) => state.set((now) => ({ ...now, ...part }))),
    toggle: vi.fn(),
    seekTo: vi.fn(),
    seekBy: vi.fn(),
  };
  // The stage is the real one but for its size and full screen, which would need a page.
  const stage = { ...createStage(device.clock, () => true), surface: () => SIZE, toggleFullscreen: vi.fn() };
  const onPlainTap = vi.fn();
  const gestures = createGestures({
    clock: device.clock,
    playback: playback as unknown as Playback,
    stage,
    isWanted: () => true,
    allowsDrags: () => allowsDrags,
    seekSeconds: () => 10,
    onPlainTap,
  });
  type Place = [x: number, y: number];
  // A single place makes a tap: pressed and lifted without a move. The click comes last, as in a
  // browser.
  function drag(...places: Place[]): void {
    const [first = [0, 0], ...rest] = places;
    const at = ([x, y]: Place) => ({ id: 1, x, y });
    gestures.press(at(first));
    for (const place of rest) gestures.move(at(place));
    gestures.release(at(places.at(-1) ?? first));
    gestures.click();
  }
  return { playback, stage, gestures, onPlainTap, drag, pass, hud: () => stage.get().hud };
}

test("a drag sideways shows where it leads, and only its end seeks", () => {
  const film = createFilm();
  film.gestures.press({ id: 1, x: 100, y: 100 });
  // 75 of 300 pixels are a quarter of the 120 second span, so 30 seconds onward from 10:00.
  film.gestures.move({ id: 1, x: 175, y: 110 });
  expect(film.hud()).toBe("10:30 (+30s)");
  // The way is measured from the press and not from the last move: 50 pixels back are 20 seconds.
  film.gestures.move({ id: 1, x: 50, y: 110 });
  expect(film.hud()).toBe("9:40 (−20s)");
  expect(film.playback.seekTo).not.toHaveBeenCalled();
  film.gestures.release({ id: 1, x: 50, y: 110 });
  expect(film.playback.seekTo).toHaveBeenCalledExactlyOnceWith(580);

  // Without a known length there is nowhere to seek to, so nothing is announced.
  const live = createFilm({ duration: 0 });
  live.drag([100, 100], [200, 100]);
  expect(live.hud()).toBe("");
});

test("a drag upwards is louder on the right and brighter on the left, within their bounds", () => {
  const { drag, playback, stage, hud } = createFilm();
  // 40 pixels up are 40 / 160 = 0.25, added to the volume of 0.5.
  drag([280, 100], [280, 60]);
  expect([playback.get().volume, hud()]).toEqual([0.75, "🔊 75%"]);
  // 200 pixels down would take off 1.25. The volume stops at 0, and that also mutes.
  drag([280, 0], [280, 200]);
  expect(playback.get()).toMatchObject({ volume: 0, muted: true });
  // A muted film rises from silence and not from its stored 0.8: 16 pixels up give 0.1.
  playback.set({ volume: 0.8, muted: true });
  drag([280, 100], [280, 84]);
  expect(playback.get()).toMatchObject({ volume: 0.1, muted: false });

  drag([20, 100], [20, 84]);
  expect([stage.get().brightness, hud()]).toEqual([1.1, "☀ 110%"]);
  // From 1.1 the drag would lead below zero, but brightness ends at 0.3, so the picture never goes
  // black.
  drag([20, 0], [20, 200]);
  expect(stage.get().brightness).toBe(0.3);
});

test("a tap calls the controls or sends them away; two taps skip, or play in the middle", async () => {
  const { drag, playback, stage, pass, onPlainTap } = createFilm();
  // The finger slips by about 11 pixels, which is under 14 and still a tap.
  drag([150, 100], [155, 110]);
  expect(stage.get().controlsVisible).toBe(true);
  // The controls stay until the time for a second tap is over, and go exactly then.
  await pass(280);
  expect(stage.get().controlsVisible).toBe(false);
  drag([150, 100]);
  // The phone may feel the finger move, which shows them before the tap does.
  stage.showControls();
  await pass(300);
  expect(stage.get().controlsVisible).toBe(true);

  // Left, middle and right in turn. 279 milliseconds are just short enough for a double tap, and
  // the long pause after it keeps the pairs apart.
  for (const x of [20, 150, 280]) {
    drag([x, 100]);
    await pass(279);
    drag([x, 100]);
    await pass(1_000);
  }
  expect(playback.seekBy.mock.calls).toEqual([[-10], [10]]);
  expect(playback.toggle).toHaveBeenCalledOnce();
  expect(onPlainTap).not.toHaveBeenCalled();
});

test("two fingers zoom; then a drag moves the picture and a double tap gives its size back, also without drags", () => {
  const { gestures, drag, playback, stage, hud, onPlainTap } = createFilm();
  gestures.press({ id: 1, x: 100, y: 100 });
  gestures.press({ id: 2, x: 200, y: 100 });
  // The fingers go from 100 to 200 pixels apart, which doubles the size.
  gestures.move({ id: 2, x: 300, y: 100 });
  expect([stage.get().zoom.zoom, hud()]).toEqual([2, "200%"]);
  gestures.release({ id: 2, x: 300, y: 100 });
  gestures.release({ id: 1, x: 100, y: 100 });
  // The first move starts the pan at x 120 and shifts nothing. The second is counted from there:
  // 30 right and 10 up.
  drag([100, 100], [120, 100], [150, 90]);
  expect(stage.get().zoom).toEqual({ zoom: 2, x: 30, y: -10 });

  const plain = createFilm({ allowsDrags: false });
  plain.stage.change({ zoom: { zoom: 2, x: 0, y: 0 } });
  plain.drag([20, 100]);
  // The clock has not moved, so this is the second tap. The click after it is still part of the
  // gesture and must not count as a plain tap.
  plain.drag([20, 100]);
  expect(plain.stage.get().zoom.zoom).toBe(1);
  expect(plain.onPlainTap).not.toHaveBeenCalled();
  // At its own size and without drags the film no longer listens, so the click gets through.
  plain.drag([20, 100]);
  expect(plain.onPlainTap).toHaveBeenCalledOnce();
  for (const film of [playback, plain.playback]) expect(film.seekTo).not.toHaveBeenCalled();
  expect(onPlainTap).not.toHaveBeenCalled();
});

test("the finger that is left of a pinch does nothing at the picture's own size", () => {
  const { gestures, playback, hud } = createFilm();
  gestures.press({ id: 1, x: 20, y: 100 });
  gestures.press({ id: 2, x: 280, y: 100 });
  // The fingers come closer, from 260 to 230 pixels, but the picture doesn't shrink below its own
  // size.
  gestures.move({ id: 2, x: 250, y: 100 });
  gestures.release({ id: 2, x: 250, y: 100 });
  // 20 pixels sideways would start a seek if this finger had not been part of a pinch.
  gestures.move({ id: 1, x: 40, y: 100 });
  gestures.release({ id: 1, x: 40, y: 100 });
  expect(playback.seekTo).not.toHaveBeenCalled();
  expect(hud()).toBe("100%");
});

test("in full screen a long drag down the middle leaves it; a locked player hears no finger", () => {
  const { drag, stage, gestures, onPlainTap } = createFilm();
  drag([150, 20], [150, 120]);
  expect(stage.toggleFullscreen).not.toHaveBeenCalled();
  stage.change({ isFullscreen: true });
  // Exactly 90 pixels are not enough; the next drag has 91.
  drag([150, 20], [150, 110]);
  expect(stage.toggleFullscreen).not.toHaveBeenCalled();
  drag([150, 20], [150, 111]);
  expect(stage.toggleFullscreen).toHaveBeenCalledOnce();

  stage.lock(true);
  // On an unlocked player this would raise the volume and end in no plain tap either.
  drag([280, 100], [280, 20]);
  gestures.click();
  expect(stage.get()).toMatchObject({ controlsVisible: false });
  expect(onPlainTap).not.toHaveBeenCalled();
});
