/*
 * Runs long sound rules through the worker in a real browser and counts the frames that the page
 * still draws meanwhile.
 */
import { expect, test } from "vitest";
import { writeWav } from "../../media/sound/wav";
import { longRules } from "./longWork";

test("the page goes on while a minute of sound is worked on", async () => {
  const long = longRules<typeof import("../sound/longRules")>("sound");
  const minute = writeWav(48_000, 2, 48_000 * 60, (frame) => (frame % 300) * 20);
  // Waits for one tiny job first, so that starting the worker isn't part of what is measured.
  await long(
    "repairClicks",
    writeWav(8_000, 1, 8, () => 0),
  );

  let frames = 0;
  let isDone = false;
  const count = () => {
    if (isDone) return;
    frames++;
    requestAnimationFrame(count);
  };
  requestAnimationFrame(count);
  // Each question copies the samples to the worker, so `minute` can be sent again.
  const cleaned = await Promise.all([1, 2, 3].map(() => long("reduceNoise", minute, "balanced")));
  isDone = true;
  expect(cleaned[2]).toHaveLength(minute.length);
  // Three pieces of work on the page itself would leave it a frame each.
  expect(frames).toBeGreaterThan(5);
  // A rule's error code comes back as the message.
  await expect(long("applyVoiceEffect", minute, 2)).rejects.toThrow("level");
});
