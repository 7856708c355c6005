/*
 * Tries the Opus conversion against a real browser, whose decoder, encoder and recorder a plain
 * unit test doesn't have. A stored Ogg voice, a freshly recorded tone and WAV files made on the
 * spot all end in the same decoding step, and the WAV that comes out is read back sample by
 * sample. The cases share one signal that nobody aborts.
 */
import { expect, test } from "vitest";
import { userEvent } from "vitest/browser";
import { convertOggOpusToWav16k, decodeOpusToWav16k } from "./opusToWav";
import voice from "./testVoice.ogg?url";
import { type Bytes, openToolWav, sampleAt, writeWav } from "./wav";
import { isStrictWebmOpus } from "./webmOpus";

const { signal } = new AbortController();
const bytesOf = async (content: Response | Blob) => new Uint8Array(await content.arrayBuffer());
const loudest = (file: Bytes) => {
  const wav = openToolWav(file);
  return Math.max(...Array.from({ length: wav.frames }, (_, frame) => sampleAt(wav, frame)));
};

test("an Ogg recording becomes speech sound, and its own bytes stay", async () => {
  const recording = await bytesOf(await fetch(voice));
  const wav = await convertOggOpusToWav16k(recording, signal);
  expect(openToolWav(wav)).toMatchObject({ channels: 1, rate: 16_000, frames: 12_800 });
  expect(loudest(wav)).toBeGreaterThan(10_000);
  // The decoder detaches the buffer it is given, which would leave a length of 0 here. The full
  // length shows that it got a copy.
  expect(recording.length).toBe(945);
  await expect(convertOggOpusToWav16k(recording.subarray(1), signal)).rejects.toThrow("invalid-ogg");
  await expect(convertOggOpusToWav16k(recording, AbortSignal.abort(new Error("left")))).rejects.toThrow("left");
});

test("what this browser records is a strict WebM recording that becomes speech sound", async () => {
  // Sound starts only after a person has touched the page.
  await userEvent.click(document.body);
  const context = new AudioContext();
  const tone = new OscillatorNode(context);
  const microphone = new MediaStreamAudioDestinationNode(context);
  tone.connect(microphone);
  tone.start();
  const recorder = new MediaRecorder(microphone.stream, { mimeType: "audio/webm;codecs=opus" });
  const recorded = new Promise<Blob>((resolve) => {
    recorder.ondataavailable = ({ data }) => resolve(data);
  });
  recorder.start();
  tone.stop(context.currentTime + 0.3);
  // The recorder was started without a time slice, so it hands over its data in one piece once it
  // stops. Without this line the promise would never settle.
  tone.onended = () => recorder.stop();
  const recording = await bytesOf(await recorded);
  await context.close();
  expect(isStrictWebmOpus(recording)).toBe(true);
  expect(loudest(await decodeOpusToWav16k(recording, signal))).toBeGreaterThan(10_000);
});

test("two channels become their mean, and a recording lasts a minute at most", async () => {
  // The left channel lies at 0.5 and the right one at 0: their mean 0.25 times 32,767 is 8,191.75,
  // written as 8,192.
  const stereo = writeWav(16_000, 2, 4, (_, channel) => (channel ? 0 : 16_384));
  const wav = openToolWav(await decodeOpusToWav16k(stereo, signal));
  expect([wav.channels, sampleAt(wav, 3)]).toEqual([1, 8_192]);

  const lasting = (frames: number) =>
    decodeOpusToWav16k(
      writeWav(16_000, 1, frames, () => 0),
      signal,
    );
  expect(openToolWav(await lasting(960_000)).frames).toBe(960_000);
  await expect(lasting(960_001)).rejects.toThrow("compressed-duration");
});
