/*
 * Runs the mixing on real recordings and reads the resulting WAV back, checking its name, its
 * format, its length and where sound and silence lie.
 */
import { expect, test } from "vitest";
import { base64ToBytes, bytesToBase64 } from "../../core/base64";
import { announceClips, CALL_PHRASES } from "../../media/phrases/phrases";
import { decodeSound } from "../../media/sound/decode";
import { openWav, sampleAt, writeWav } from "../../media/sound/wav";
import { mixSyntheticTranslation } from "./mix";

const phrase = CALL_PHRASES.hello?.en?.ogg ?? "";
/**
 * Decodes at the rate of the mixed file, so the counts can be added to compare with its length.
 */
const framesOf = async (ogg: string) => (await decodeSound(base64ToBytes(ogg).buffer, 24_000)).length;

test("a translation is sent behind the notice and a pause", async () => {
  const file = await mixSyntheticTranslation(phrase, "en");
  expect([file.name, file.type]).toEqual(["zorva-synthetic-translation-en.wav", "audio/wav"]);
  const wav = openWav(new Uint8Array(await file.arrayBuffer()));
  const notice = await framesOf(announceClips.en);
  expect(wav).toMatchObject({ channels: 1, rate: 24_000, frames: notice + 3_600 + (await framesOf(phrase)) });
  // Finds the highest absolute sample from `from` up to but not including `to`.
  const loudest = (from: number, to: number) => {
    let level = 0;
    for (let frame = from; frame < to; frame++) level = Math.max(level, Math.abs(sampleAt(wav, frame)));
    return level;
  };
  expect(loudest(0, notice)).toBeGreaterThan(1_000);
  // The pause is 3,600 frames, 0.15 seconds at 24,000 a second, and has to be exact silence.
  expect(loudest(notice, notice + 3_600)).toBe(0);
  expect(loudest(notice + 3_600, wav.frames)).toBeGreaterThan(1_000);
});

test("no long speech is sent", async () => {
  // This clip lasts the full 12 seconds by itself, so the notice in front takes the sum over the
  // limit.
  const long = bytesToBase64(writeWav(8_000, 1, 8_000 * 12, () => 9));
  await expect(mixSyntheticTranslation(long, "ar")).rejects.toThrow("translation-audio-duration");
});
