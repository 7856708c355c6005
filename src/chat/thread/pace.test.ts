/*
 * Pins down the waits between polls on both sides of each threshold.
 */
import { expect, test } from "vitest";
import { chatPollInterval } from "./pace";

test("an open chat asks less often the longer nothing happens", () => {
  // Busy waits change at 3 and 10 quiet answers, idle ones at 4; with a live socket neither
  // counts.
  const waits = (pace: { live?: boolean; busy?: boolean }) =>
    [0, 2, 3, 4, 9, 10].map((quiet) => chatPollInterval({ live: false, busy: false, ...pace, quiet }));
  expect(waits({ busy: true })).toEqual([1_500, 1_500, 2_500, 2_500, 2_500, 4_000]);
  expect(waits({})).toEqual([4_000, 4_000, 4_000, 8_000, 8_000, 8_000]);
  expect(waits({ live: true, busy: true })).toEqual(Array(6).fill(15_000));
});
