/*
 * Checks the phase and the countdown on both sides of every bound: a second before it the old
 * phase still holds, on it the new one.
 */
import { expect, it } from "vitest";
import { countdownParts, LIBERATION_DATES, liberationPhase } from "./dates";

it.each([
  ["2020-01-01T00:00:00Z", "countdown", [2532, 21, 0, 0]],
  ["2026-12-05T19:58:57.500Z", "countdown", [2, 1, 1, 2]],
  ["2026-12-07T20:59:59Z", "countdown", [0, 0, 0, 1]],
  ["2026-12-07T21:00:00Z", "celebration", [0, 0, 0, 0]],
  ["2026-12-08T20:59:59Z", "celebration", [0, 0, 0, 0]],
  ["2026-12-08T21:00:00Z", "after", [0, 0, 0, 0]],
  ["2026-12-15T20:59:59Z", "after", [0, 0, 0, 0]],
  ["2026-12-15T21:00:00Z", "off", [0, 0, 0, 0]],
])("at %s the phase is %s", (time, phase, left) => {
  const now = Date.parse(time);
  expect(liberationPhase(now)).toBe(phase);
  // Object.values keeps the order in which countdownParts writes its fields: days, hours, minutes,
  // seconds.
  expect(Object.values(countdownParts(LIBERATION_DATES.at, now))).toEqual(left);
});
