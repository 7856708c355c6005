/*
 * Checks that the season's store obeys the switch at once and the dates by its clock.
 */
import { expect, onTestFinished, test, vi } from "vitest";
import { device } from "../../core/app";
import { followSeason, liberationSeason, setLiberationLook } from "./season";

test("the look follows the dates, and the switch at once", () => {
  // Ten seconds before lookEnds, so the look can still be active.
  vi.useFakeTimers({ now: Date.parse("2026-12-15T20:59:50Z") });
  vi.spyOn(device.clock, "now").mockImplementation(() => Date.now());
  setLiberationLook(true);
  const undo = followSeason();
  onTestFinished(() => {
    undo();
    localStorage.removeItem("zorva.syria.off");
    vi.useRealTimers();
  });
  const isActive = () => liberationSeason.get().active;

  setLiberationLook(false);
  expect(isActive()).toBe(false);
  setLiberationLook(true);
  expect(isActive()).toBe(true);
  // One tick of the 30-second clock, which lands 20 seconds past the end.
  vi.advanceTimersByTime(30_000);
  expect(liberationSeason.get()).toEqual({ phase: "off", wanted: true, active: false });
});
