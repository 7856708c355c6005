/*
 * Checks the arithmetic of volume steps and the limits of the drift check with tables of cases.
 */
import { expect, test } from "vitest";
import { stepVolume, tiktokDrifted } from "./support";

test("the volume goes in full steps", () => {
  // 47 lies at 4.7 steps: up gives 50, down 40. Muted counts as 0, so 80 goes up to 10.
  const steps = [
    [47, false, 1, 50],
    [47, false, -1, 40],
    [50, false, 1, 60],
    [50, false, -1, 40],
    [80, true, 1, 10],
    [5, false, -1, 0],
    [100, false, 1, 100],
  ] as const;
  for (const [volume, muted, direction, next] of steps)
    expect([volume, stepVolume({ volume, muted }, direction)]).toEqual([volume, { volume: next, muted: next === 0 }]);
});

test("only a fresh sample tells that a player has drifted", () => {
  // At 5_000, 12.6 is 2.6 seconds off and counts; the sample from 3_400 is 1_600 ms old and
  // doesn't.
  const cases = [
    [10, { seconds: 12.6, receivedAt: 4_000 }, true],
    [10, { seconds: 12.5, receivedAt: 4_000 }, false],
    [10, { seconds: 40, receivedAt: 3_400 }, false],
    [10, null, false],
    [Number.NaN, { seconds: 40, receivedAt: 5_000 }, false],
  ] as const;
  for (const [expected, report, drifted] of cases) expect(tiktokDrifted(expected, report, 5_000)).toBe(drifted);
});
