/*
 * Checks the arithmetic under the covering tools: rectangles in whole pixels, seconds as typed,
 * silenced stretches of sound and the search for equal files. Recordings are built in memory, and
 * files note when they are read, so the tests can also tell what was left alone.
 */
import { expect, test } from "vitest";
import { openToolWav, sampleAt, writeWav } from "../../media/sound/wav";
import { parseSecondsToMs } from "../kit/seconds";
import { DUPLICATE_LIMITS, findDuplicateFiles, withinDuplicateLimits } from "./duplicates";
import { coverBetween, isDrawn } from "./photo";
import { silenceWavRange } from "./silence";

test("a cover hides every pixel that the finger touched, whichever way it went", () => {
  // 10.6 goes down to 10 and 30.1 up to 31, hence 21 wide; 4.9 goes down to 4 and 9.2 up to 10,
  // hence 6 high.
  const cover = { x: 10, y: 4, w: 21, h: 6 };
  expect(coverBetween({ x: 10.6, y: 9.2 }, { x: 30.1, y: 4.9 })).toEqual(cover);
  expect(coverBetween({ x: 30.1, y: 4.9 }, { x: 10.6, y: 9.2 })).toEqual(cover);
  // 50 pixels high but only one wide: both sides must reach two.
  expect(isDrawn({ x: 10.5, y: 0 }, { x: 11.5, y: 50 })).toBe(false);
});

test.each([
  ["1.5", 1_500],
  [" ٢٫٢٥ ", 2_250],
  ["۶۰", 60_000],
  ["1.2345", Number.NaN],
  ["100", Number.NaN],
  [".5", Number.NaN],
  ["", Number.NaN],
])("the time %s", (text, ms) => {
  expect(parseSecondsToMs(text)).toBe(ms);
});

test("a part of a recording falls silent in both channels, and nothing else", () => {
  // 8,001 frames at 8,000 a second, one frame more than a full second.
  const original = writeWav(8_000, 2, 8_001, () => 500);
  const heard = (start: number, end: number) => {
    const masked = silenceWavRange(original, start, end);
    if (!masked) return undefined;
    const wav = openToolWav(masked);
    const frames = Array.from({ length: wav.frames }, (_, frame) => frame);
    return frames.filter((frame) => sampleAt(wav, frame) === 500 && sampleAt(wav, frame, 1) === 500);
  };
  // A millisecond is eight frames, so silence runs from frame 8 up to, but not including, 8,000.
  expect(heard(1, 1_000)).toEqual([0, 1, 2, 3, 4, 5, 6, 7, 8_000]);
  // It ends after 1,000.125 ms.
  expect(heard(0, 1_001)).toEqual([]);
  // Past the length rounded up to 1,001 ms, an empty stretch, a start below zero, and a time that
  // couldn't be read.
  for (const [start, end] of [
    [0, 1_002],
    [500, 500],
    [-1, 5],
    [0, Number.NaN],
  ] as const)
    expect(heard(start, end)).toBeUndefined();
});

test("equal files are found, and no more of them is read than needed", async () => {
  const read: string[] = [];
  const file = (name: string, text: string) =>
    Object.assign(new File([text], name), {
      arrayBuffer: async () => {
        read.push(name);
        return new TextEncoder().encode(text).buffer;
      },
    });
  // The text serves as its own digest, so digests are equal exactly when the contents are.
  const device = { sha256: async (bytes: BufferSource) => new TextDecoder().decode(bytes) };
  // "b" is the only one with five bytes and is never read. "c" is as long as "one", so it is read
  // and then found to differ. Three equal files of three bytes leave two surplus copies, 6 bytes.
  const files = [file("a", "one"), file("b", "three"), file("c", "two"), file("d", "one"), file("e", "one")];
  const { signal } = new AbortController();
  expect(await findDuplicateFiles(files, signal, device)).toEqual({
    groups: [
      {
        bytes: 3,
        files: [
          { name: "a", index: 1 },
          { name: "d", index: 4 },
          { name: "e", index: 5 },
        ],
      },
    ],
    extraBytes: 6,
  });
  expect(read).toEqual(["a", "c", "d", "e"]);
  // A signal that is already aborted stops the search before its first read, so the count stays at
  // four.
  await expect(findDuplicateFiles(files, AbortSignal.abort(), device)).rejects.toThrow();
  expect(read).toHaveLength(4);
});

test("as many files are compared as a phone can read", () => {
  const files = (count: number, size: number) => Array(count).fill({ size });
  const { files: most, bytesEach, bytes } = DUPLICATE_LIMITS;
  // 32 files of 2 MB each meet the limits on number and total at once.
  expect(withinDuplicateLimits(files(most, bytes / most))).toBe(true);
  // In the last case each file is just within its own limit, but six times 12 MB make 72, over the
  // 64 allowed together.
  for (const [count, size] of [
    [1, 1],
    [most + 1, 1],
    [2, bytesEach + 1],
    [6, bytesEach],
  ] as const)
    expect(withinDuplicateLimits(files(count, size))).toBe(false);
});
