import { afterEach, beforeEach, expect, it, vi } from "vitest";
import { everyVisible } from "./everyVisible";

const page = Object.assign(new EventTarget(), { visibilityState: "visible" });
const show = (visibilityState: string) => {
  page.visibilityState = visibilityState;
  page.dispatchEvent(new Event("visibilitychange"));
};

beforeEach(() => {
  vi.useFakeTimers();
  vi.stubGlobal("document", page);
});
afterEach(() => {
  vi.useRealTimers();
  vi.unstubAllGlobals();
});

it("repeats a task while the page is visible, and runs it once on return", () => {
  const task = vi.fn();
  const stop = everyVisible(task, 10_000);
  vi.advanceTimersByTime(20_000);
  expect(task).toHaveBeenCalledTimes(2);

  show("hidden");
  vi.advanceTimersByTime(65_000);
  expect(task).toHaveBeenCalledTimes(2);
  show("visible");
  expect(task).toHaveBeenCalledTimes(3);
  vi.advanceTimersByTime(5_000);
  expect(task).toHaveBeenCalledTimes(3);
  vi.advanceTimersByTime(10_000);
  expect(task).toHaveBeenCalledTimes(4);

  stop();
  show("hidden");
  vi.advanceTimersByTime(60_000);
  show("visible");
  expect(task).toHaveBeenCalledTimes(4);
});
