/*
 * Holds each composed kind to its length, loudness, silent ends and exact repetition, using a
 * small replacement for the audio context.
 */
import { expect, it } from "vitest";
import { synthCue } from "./synth";

const phone = {
  sampleRate: 8_000,
  // One array per buffer, so what synthCue writes is what the test reads back.
  createBuffer(_: number, length: number) {
    const samples = new Float32Array(length);
    return { length, getChannelData: () => samples };
  },
} as unknown as BaseAudioContext;

it.each(["royal", "crystal", "whale", "ocean", "rise", "dragon"])("plays %s, alike every time", (kind) => {
  const samples = synthCue(phone, kind)?.getChannelData(0) ?? new Float32Array();
  // 3.2 seconds at 8,000 samples each.
  expect(samples).toHaveLength(25_600);
  const loudest = Math.max(...samples.map(Math.abs));
  expect(loudest).toBeGreaterThan(0.02);
  expect(loudest).toBeLessThan(0.65);
  // It begins and ends in silence.
  expect([samples[0], samples.at(-1)]).toEqual([expect.closeTo(0, 3), expect.closeTo(0, 3)]);
  expect(synthCue(phone, kind)?.getChannelData(0)).toEqual(samples);
});

it("plays nothing that nobody composed", () => {
  expect(synthCue(phone, "thunder")).toBeUndefined();
  expect(synthCue(phone, "constructor")).toBeUndefined();
});
