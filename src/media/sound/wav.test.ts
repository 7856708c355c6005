/*
 * Checks the WAV reader and writer and the conversion to speech sound. Broken files are built
 * chunk by chunk, because the writer only makes plain ones, while files for the conversion come
 * from the writer itself. Results are read back through the parser, so a fault in either half
 * shows in the samples.
 */
import { expect, test } from "vitest";
import { toMono16k } from "./mono16k";
import {
  type Bytes,
  openToolWav,
  parseToolWav,
  parseWav,
  readWavFile,
  sampleAt,
  wavDurationMs,
  wavSeconds,
  writeWav,
} from "./wav";

const bytes = (...parts: (string | number[] | Bytes)[]): Bytes =>
  new Uint8Array(
    Buffer.concat(parts.map((part) => (typeof part === "string" ? Buffer.from(part) : Uint8Array.from(part)))),
  );
const u16 = (value: number) => [value & 255, value >> 8];
/**
 * The unsigned shift keeps the upper half positive even for values from 2^31 on.
 */
const u32 = (value: number) => [...u16(value & 0xffff), ...u16(value >>> 16)];
/**
 * Content of odd length is followed by a zero byte that the size doesn't count. The reader has to
 * step over it to find the next chunk.
 */
const chunk = (type: string, content: number[] | Bytes) =>
  bytes(type, u32(content.length), content, content.length % 2 ? [0] : []);
const riff = (...chunks: Bytes[]) => {
  const content = bytes("WAVE", ...chunks);
  return bytes("RIFF", u32(content.length), content);
};
/**
 * `wider` adds bytes to a frame without adding a channel. The bytes per second follow along, so
 * the width alone is wrong. `more` lengthens the chunk beyond its 16 bytes.
 */
const format = ({ code = 1, channels = 1, rate = 8_000, bits = 16, wider = 0, more = 0 } = {}) => {
  const stride = channels * 2 + wider;
  const fields = [u16(code), u16(channels), u32(rate), u32(rate * stride), u16(stride), u16(bits), Array(more).fill(0)];
  return chunk("fmt ", fields.flat());
};
const data = (size = 4) => chunk("data", new Uint8Array(size));
const note = chunk("LIST", [1, 2, 3]);
/** a sound file of silence */
const silence = (rate: number, frames: number) => writeWav(rate, 1, frames, () => 0);

test("a sound file may carry other chunks beside its sound", () => {
  // The sound begins at 68: 12 bytes of file header, 12 of note (8 + 3 + 1 to fill up), 24 of
  // format, 12 of note again and 8 of the data chunk's own header. Its 8 bytes are 2 frames of 4.
  expect(parseWav(riff(note, format({ channels: 2 }), note, data(8)))).toEqual({
    channels: 2,
    rate: 8_000,
    stride: 4,
    data: 68,
    frames: 2,
  });
});

// `riff` works out the outer length from what it is given, so it stays right even around a damaged
// chunk, and the refusal comes from the chunk. Three channels get 6 bytes for the same reason:
// that is one whole frame.
test.each<[what: string, file: Bytes]>([
  ["no room for any sound", riff(format()).subarray(0, 45)],
  ["a chunk with an odd size and no byte after it", riff(format(), data(), note.subarray(0, -1))],
  ["stray bytes at the end", riff(format(), data(), bytes([1, 2, 3]))],
  ["a chunk longer than the file", riff(format(), data(), bytes("LIST", u32(9), u32(0)))],
  ["a length that isn't its own", bytes(riff(format(), data()), [0])],
  ["a longer format", riff(format({ more: 2 }), data())],
  ["samples of 8 bits", riff(format({ bits: 8 }), data())],
  ["samples with a decimal point", riff(format({ code: 3 }), data())],
  ["three channels", riff(format({ channels: 3 }), data(6))],
  ["frames of another width than its channels", riff(format({ wider: 2 }), data())],
  ["an odd rate", riff(format({ rate: 12_000 }), data())],
  ["the sound before the format", riff(data(), format())],
  ["two formats", riff(format(), format(), data())],
  ["the sound twice", riff(format(), data(), data())],
  ["no sound", riff(format(), data(0), note)],
  ["half a frame", riff(format({ channels: 2 }), data(6))],
  ["more than a minute", silence(8_000, 480_001)],
  ["too many bytes", riff(format(), data(), chunk("LIST", new Uint8Array(12_000_000)))],
])("a sound file with %s is refused", (_, file) => {
  expect(parseWav(file)).toBeNull();
});

test("a whole minute is taken, and the tools take fewer rates than the speech engine", () => {
  expect(parseToolWav(silence(8_000, 480_000))?.frames).toBe(480_000);
  for (const rate of [11_025, 22_050]) {
    expect(parseWav(silence(rate, 2))?.rate).toBe(rate);
    expect(parseToolWav(silence(rate, 2))).toBeNull();
  }
  expect(() => openToolWav(silence(11_025, 2))).toThrow("unsupported");
  expect(() => wavDurationMs(bytes("no sound"))).toThrow("wav");
});

test("a chosen file counts by its name, its size and its content", async () => {
  const sound = silence(8_000, 3);
  expect(await readWavFile(new File([sound], "A.WAV"))).toEqual(sound);
  expect(await readWavFile(new File([sound], "a.mp3"))).toBeNull();
  expect(await readWavFile(new File([sound, "!"], "a.wav"))).toBeNull();
});

test("what is written can be read: halves round up, and nothing leaves the scale", () => {
  // Math.round takes halves towards the greater number, so 2.5 becomes 3 but -2.5 becomes -2. The
  // other two lie outside 16 bits and are held at its ends.
  const values = [2.5, -2.5, 40_000, -40_000];
  const file = writeWav(24_000, 2, 2, (frame, channel) => values[frame * 2 + channel] ?? 0);
  const wav = openToolWav(file);
  expect(wav).toMatchObject({ channels: 2, rate: 24_000, stride: 4, data: 44, frames: 2 });
  const read = [sampleAt(wav, 0), sampleAt(wav, 0, 1), sampleAt(wav, 1), sampleAt(wav, 1, 1)];
  expect(read).toEqual([3, -2, 32_767, -32_768]);
  expect(wavSeconds(file)).toBe(2 / 24_000);
  // 11,024 frames last 999.9 ms, which is cut and not rounded. The rate is one that only the wider
  // parser takes.
  expect(wavDurationMs(silence(11_025, 11_024))).toBe(999);
});

const monoOf = (file: Bytes) => {
  const wav = openToolWav(toMono16k(file));
  expect([wav.channels, wav.rate, wav.data]).toEqual([1, 16_000, 44]);
  return Array.from({ length: wav.frames }, (_, frame) => sampleAt(wav, frame));
};
/**
 * The values lie frame by frame: with two channels, left and right take turns.
 */
const sound = (rate: number, values: number[], channels = 1) =>
  writeWav(rate, channels, values.length / channels, (frame, channel) => values[frame * channels + channel] ?? 0);

// At 8,000 Hz each second value is a midpoint, 15.5 rounding to 16, and the last frame is held at
// the end. At 48,000 Hz the seventh frame fills no group of three and is dropped. At 44,100 Hz a
// result spans 2.75625 frames: the 1,000 lies in the first with 0.75625 of its frame, giving 274,
// and in the second with the other 0.24375, giving 88.
test.each<[what: string, file: Bytes, samples: number[]]>([
  ["8,000 Hz gains a frame between two", sound(8_000, [0, 10, 21]), [0, 5, 10, 16, 21, 21]],
  ["48,000 Hz is averaged by threes", sound(48_000, [1, 2, 3, 10, 20, 60, 9]), [2, 30]],
  ["44,100 Hz shares the frames between neighbours", sound(44_100, [0, 0, 1000, 0, 0, 0]), [274, 88]],
  ["opposite channels cancel out", sound(16_000, [700, -700, 5, 0], 2), [0, 3]],
])("speech sound: %s", (_, file, samples) => {
  expect(monoOf(file)).toEqual(samples);
});

test("speech sound stays as it is unless it carries much else, and is never empty", () => {
  const speech = sound(16_000, [1, 2, 3]);
  // `toBe` asks for the very same array, not an equal copy.
  expect(toMono16k(speech)).toBe(speech);
  // The extra chunk alone is as large as an untouched file may be, so the headers push the whole
  // over the limit and it is written anew, with its one sample 7 kept.
  const laden = riff(format({ rate: 16_000 }), chunk("data", [7, 0]), chunk("LIST", new Uint8Array(1_924_096)));
  expect(monoOf(laden)).toEqual([7]);
  // One frame at 48,000 Hz is a third of a frame at 16,000, which rounds down to none.
  expect(() => toMono16k(silence(48_000, 1))).toThrow("duration");
  expect(() => toMono16k(bytes("no sound"))).toThrow("wav");
});
