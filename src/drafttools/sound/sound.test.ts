/*
 * Checks the sound tools on tiny WAV files whose samples are worked out by hand. A generated sound
 * goes through a tool, the result is opened again as a WAV, and its samples are compared with
 * exact numbers. Refused input is recognised by a word in the error message, so rewording those
 * errors can break tests here.
 */
import { expect, test } from "vitest";
import { type Bytes, openToolWav, sampleAt, writeWav } from "../../media/sound/wav";
import { cutExcerpt } from "./excerpt";
import { applyVoiceEffect, findIrregularities, mixForeground, mixStereo, reduceNoise, repairClicks } from "./longRules";

/**
 * At the default 8,000 frames a second, 8 frames are one millisecond and frame 800 lies at 0.1
 * seconds. The expected times below rest on that rate.
 */
const sound = (frames: number, sample: (frame: number, channel: number) => number, channels = 1, rate = 8_000) =>
  writeWav(rate, channels, frames, sample);

function samples(bytes: Bytes, channel = 0): number[] {
  const wav = openToolWav(bytes);
  return Array.from({ length: wav.frames }, (_, frame) => sampleAt(wav, frame, channel));
}

test("a voice keeps its level, and what is quiet between words goes down", () => {
  // windows of 160 frames: three quiet ones, then three of speech
  const talk = sound(960, (frame) => (frame < 480 ? 100 : 10_000));
  const levels = (level: "mild" | "strong") => {
    const cleaned = samples(reduceNoise(talk, level));
    return [0, 160, 480, 959].map((frame) => cleaned[frame]);
  };
  // Frames 0 and 160 lie in the quiet part, 480 and 959 in the speech. The quiet 100 falls to 72
  // or 19, depending on the level, and 10,000 must come out unchanged.
  expect(levels("mild")).toEqual([72, 72, 10_000, 10_000]);
  expect(levels("strong")).toEqual([19, 19, 10_000, 10_000]);
  // Between two windows the gain changes step by step.
  expect(samples(reduceNoise(talk, "strong"))[400]).toBe(60);
  expect(
    samples(
      reduceNoise(
        sound(100, () => 0),
        "strong",
      ),
    ),
  ).toEqual(Array(100).fill(0));
});

test("a click goes, and a voice with the same height stays", () => {
  // The spike at frame 4 is replaced by the mean of its neighbours: (10 + 20) / 2 = 15.
  const click = sound(9, (frame) => [0, 0, 0, 10, 30_000, 20, 0, 0, 0][frame] ?? 0);
  expect(repairClicks(click).repaired).toBe(1);
  expect(samples(repairClicks(click).output)).toEqual([0, 0, 0, 10, 15, 20, 0, 0, 0]);
  // The same spike, but with 1,300 two frames before it. That movement nearby is enough for it to
  // count as voice, so the sound must come back unchanged.
  const voice = sound(9, (frame) => [0, 0, 1_300, 10, 30_000, 20, 0, 0, 0][frame] ?? 0);
  expect(repairClicks(voice)).toEqual({ output: voice, repaired: 0 });
});

test("the effect trembles as strongly as one wants", () => {
  const tone = sound(200, () => 10_000);
  // In the first frame the sample before it is silence, and the trembling at its highest.
  expect(samples(applyVoiceEffect(tone, 1))[0]).toBe(9_900);
  expect(samples(applyVoiceEffect(tone, 0.25))[108]).toBe(8_550);
  for (const strength of [0.24, 1.01, Number.NaN]) expect(() => applyVoiceEffect(tone, strength)).toThrow("level");
});

test("jumps and cut tops are found once each, at their beginning", () => {
  // runs of 16 frames
  const odd = sound(8_000, (frame) => {
    // Every frame here is also a huge jump from the one before, yet the stretch has to be reported
    // as clipping alone, and once.
    if (frame >= 4_000 && frame < 4_100) return frame % 2 ? 32_700 : -32_700;
    return frame < 800 ? 0 : 22_000;
  });
  expect(findIrregularities(odd)).toEqual([
    { kind: "step", second: 0.1, channel: 1 },
    { kind: "clipped", second: 0.5, channel: 1 },
  ]);
  // The level changes every 50 frames in both channels, which makes far more than 24 jumps. The
  // list stops at 24.
  const often = sound(8_000, (frame) => (frame % 100 < 50 ? 0 : 25_000), 2);
  expect(findIrregularities(often)).toHaveLength(24);
  // Eight loud frames are shorter than one run, so nothing is reported.
  expect(findIrregularities(sound(8, () => 32_767))).toEqual([]);
});

test("two tracks are mixed, and the shorter one goes on in silence", () => {
  const [first, second] = [sound(3, () => 10_000), sound(2, (_, channel) => (channel ? 0 : 4_000), 2)];
  // The stereo track counts as the mean of its channels, (4,000 + 0) / 2 = 2,000. Fully apart, the
  // left side is 0.68 × 10,000 and the right 0.68 × 2,000, then 0 once the shorter track is over.
  const apart = mixStereo(first, second, 1);
  expect([samples(apart), samples(apart, 1)]).toEqual([
    [6_800, 6_800, 6_800],
    [1_360, 1_360, 0],
  ]);
  const middle = mixStereo(first, second, 0);
  expect(samples(middle)).toEqual(samples(middle, 1));
  expect(samples(mixForeground(first, second, 1, 0))).toEqual([10_000, 10_000, 10_000]);
  // With the second track in front, (2,000 + 0.25 × 10,000) / 1.25 = 3,600. In the last frame what
  // leaks from the first is left: 2,500 / 1.25 = 2,000.
  expect(samples(mixForeground(first, second, 2, 0.25))).toEqual([3_600, 3_600, 2_000]);
  expect(() =>
    mixStereo(
      first,
      sound(3, () => 0, 1, 16_000),
      1,
    ),
  ).toThrow("rate");
  expect(() => mixForeground(first, second, 1, 0.36)).toThrow("bleed");
});

test("an excerpt holds what was asked for, up to the end as people read it", () => {
  // 1.000125 seconds
  const count = sound(8_001, (frame) => frame);
  // The end is exclusive: 0.501 seconds is frame 4,008, and the last one kept is 4,007.
  expect(samples(cutExcerpt(count, 0.5, 0.501))).toEqual([4_000, 4_001, 4_002, 4_003, 4_004, 4_005, 4_006, 4_007]);
  // An end of 1.001 is slightly past the real length and still accepted, while 1.002 below is
  // refused.
  expect(samples(cutExcerpt(count, 1, 1.001))).toEqual([8_000]);
  for (const [start, end] of [
    [0.5, 0.5],
    [0, 1.002],
    [Number.NaN, 1],
  ] as const)
    expect(() => cutExcerpt(count, start, end)).toThrow("range");
});
