/*
 * Checks with fake timers that each kind of touch holds back the next screen.
 */
import { expect, it, onTestFinished, vi } from "vitest";
import { preloadScreens } from "./preloading";

it.each(["pointerdown", "keydown", "input", "scroll"])("fetches nothing ahead right after: %s", async (touch) => {
  vi.useFakeTimers();
  onTestFinished(() => void vi.useRealTimers());
  // The touch falls within the first preload, so the wait of 500 ms starts there: at 400 ms the
  // next screen isn't fetched, at 600 ms it is.
  const first = { preload: async () => void document.body.dispatchEvent(new Event(touch)) };
  const next = { preload: vi.fn(async () => {}) };
  const fetched = preloadScreens([first, next]);
  await vi.advanceTimersByTimeAsync(400);
  expect(next.preload).not.toHaveBeenCalled();
  await vi.advanceTimersByTimeAsync(200);
  await fetched;
  expect(next.preload).toHaveBeenCalledOnce();
});
