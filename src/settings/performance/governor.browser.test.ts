/*
 * Drives the governor with a hand-made clock, frame queue and page visibility, so that each frame
 * happens when the test says so. An empty `onFrame` means that no frame is being waited for.
 */
import { expect, it, vi } from "vitest";
import { perfLevel, updatePrefs } from "../prefs/prefs";
import { startAutoPerformanceGovernor } from "./governor";

it("draws along only while the page is used, and eases the effects of a page that stutters", () => {
  let now = 0;
  let onFrame: FrameRequestCallback | undefined;
  let visibility: DocumentVisibilityState = "visible";
  vi.spyOn(performance, "now").mockImplementation(() => now);
  vi.spyOn(document, "visibilityState", "get").mockImplementation(() => visibility);
  vi.spyOn(window, "requestAnimationFrame").mockImplementation((run) => {
    onFrame = run;
    return 1;
  });
  const touch = () => window.dispatchEvent(new Event("touchmove"));
  const draw = (gap: number) => {
    // The callback is taken out before it runs, because it may ask for the next frame while
    // running.
    const run = onFrame;
    onFrame = undefined;
    now += gap;
    run?.(now);
  };
  const stutter = (windows: number) => {
    // One draw more than the windows hold, since the first frame of a burst gives no gap. A
    // quarter of the gaps last 60 ms against a usual 16, so about 25% are late and each window is
    // bad.
    for (let frame = 0; frame <= windows * 120; frame++) {
      touch();
      draw(frame % 4 === 0 ? 60 : 16);
    }
  };

  startAutoPerformanceGovernor();
  expect(onFrame).toBeUndefined();
  touch();
  draw(16);
  // That is 696 ms after the touch, still within 700. The next 16 ms make 712, and following ends.
  draw(680);
  expect(onFrame).toBeDefined();
  draw(16);
  expect(onFrame).toBeUndefined();

  stutter(2);
  expect(perfLevel()).toBe(1);
  expect(document.documentElement.dataset.fx).toBe("lite");

  visibility = "hidden";
  draw(16);
  expect(onFrame).toBeUndefined();
  visibility = "visible";

  updatePrefs({ perf: "high" });
  expect(perfLevel()).toBe(0);
  touch();
  expect(onFrame).toBeUndefined();
});
