/*
 * Drives the watcher with invented levels and a clock moved by hand, then checks the loudness
 * formula by itself.
 */
import { expect, test, vi } from "vitest";
import { createTestDevice } from "../../core/testDevice";
import { createSpeakingWatcher, timeDomainRms } from "./speaking";

test("says who speaks, holds on through short pauses and closes every meter", async () => {
  const { device, pass } = createTestDevice();
  const levels = new Map<unknown, number>();
  const closed: unknown[] = [];
  const meter = (stream: unknown) =>
    stream === "unmeasurable"
      ? undefined
      : { read: () => levels.get(stream) ?? 0, close: () => void closed.push(stream) };
  const told: string[] = [];
  const { watch, stop } = createSpeakingWatcher({ clock: device.clock, meter })((ids) => told.push(ids.join("+")));
  const streamOf = (name: string) => name as unknown as MediaStream;
  const news = () => told.splice(0);

  for (const id of ["sara", "ahmad", "layla"]) watch(id, streamOf(id));
  watch("omar", streamOf("unmeasurable"));
  // A level has to be above 0.035, so Layla's exact 0.035 is silence. Omar has no meter, so his 1
  // is never read.
  levels.set("sara", 0.2).set("ahmad", 0.036).set("layla", 0.035).set("unmeasurable", 1);
  await pass(320);
  expect(news()).toEqual(["ahmad+sara"]);

  levels.set("ahmad", 0);
  await pass(320);
  expect(news()).toEqual([]);
  // Ahmad was last loud at 320 ms. At 640 he is within the 450 ms hold, at 800 he has been silent
  // for 480 and drops out.
  await pass(160);
  expect(news()).toEqual(["sara"]);

  watch("sara");
  expect([news(), closed]).toEqual([[""], ["sara"]]);
  levels.set("ahmad", 1);
  await pass(160);
  levels.set("ahmad", 0);
  // An hour back, the last loud moment lies in the future; without the check for negative silence
  // Ahmad would speak on.
  const now = vi.spyOn(device.clock, "now").mockReturnValue(device.clock.now() - 3_600_000);
  await pass(160);
  expect(news()).toEqual(["ahmad", ""]);
  now.mockRestore();
  levels.set("ahmad", 1);
  await pass(160);
  stop();
  // A second stop neither closes a meter again nor repeats the empty list.
  stop();
  await pass(1_000);
  expect(news()).toEqual(["ahmad", ""]);
  expect(closed).toEqual(["sara", "ahmad", "layla"]);
});

test("silence is 0 and the loudest sound 1", () => {
  const levels = [[], [128, 128], [0, 0], [128, 255]].map((bytes) => timeDomainRms(Uint8Array.from(bytes)));
  // For 128 and 255 the squares are 0 and about 0.98; the root of their mean is about 0.70.
  expect(levels).toEqual([0, 0, 1, expect.closeTo(0.7, 1)]);
});
