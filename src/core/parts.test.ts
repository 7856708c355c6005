/*
 * Checks on a test clock that `untilHad` repeats a passing loss and gives up on a final one.
 */
import { expect, it, vi } from "vitest";
import { LostPart, untilHad } from "./parts";
import { createTestDevice } from "./testDevice";

it("asks for a lost part until it comes, and for one that is gone no more", async () => {
  const { device, pass } = createTestDevice();
  const load = vi.fn(async () => "part");
  for (const _ of [1, 2, 3]) load.mockRejectedValueOnce(new LostPart("part.js", false));
  const had = untilHad(device.clock, load);
  // The rests double: tries come at 0, 2,000 and 6,000 ms, and the fourth at 14,000.
  await pass(13_999);
  expect(load).toHaveBeenCalledTimes(3);
  await pass(1);
  expect(await had).toBe("part");

  load.mockRejectedValueOnce(new LostPart("part.js", true));
  await expect(untilHad(device.clock, load)).rejects.toThrow("part.js");
});
