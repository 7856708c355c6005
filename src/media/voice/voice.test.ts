/*
 * Checks the playback arithmetic, the measuring and storing of waveforms, and their cache, without
 * real sound or device storage. Apart from the last one, the cache tests go through createWorld,
 * which offers a Map as storage and a decoder whose promises stay open until decoded settles the
 * next. That lets a test see the order of the decodes, or wipe the cache in the middle of one.
 * reopen builds another cache over the same Map, as the next run of the app would.
 */
import { expect, test, vi } from "vitest";
import { clampSeek, formatClock, nextSpeed, PLAYBACK_SPEEDS } from "./playback";
import { computeWaveformPeaks, parseWaveform, placeholderWaveform, serializeWaveform, WAVE_BARS } from "./waveform";
import { createWaveformCache } from "./waveformCache";

test("the speeds go round", () => {
  // The last speed, 0.5, has index 5, and (5 + 1) % 6 leads back to index 0.
  expect(PLAYBACK_SPEEDS.map(nextSpeed)).toEqual([1.25, 1.5, 1.75, 2, 0.5, 1]);
});

// In order: held at the start, held at the end, a plain move, a length not known yet that counts
// as 0, and a position not known yet that counts as 0.
test.each([
  [4, 20, -10, 0],
  [15, 20, 10, 20],
  [5, 20, 10, 15],
  [5, Number.POSITIVE_INFINITY, 10, 0],
  [Number.NaN, 20, 10, 10],
])("from %s of %s seconds by %s leads to %s", (current, duration, delta, result) => {
  expect(clampSeek(current, duration, delta)).toBe(result);
});

test("a clock counts whole seconds", () => {
  // 59.9 is cut to 59, not rounded up to 1:00, and minutes don't turn into hours.
  expect([0, 59.9, 61, 3_600, -3, Number.POSITIVE_INFINITY].map(formatClock)).toEqual([
    "0:00",
    "0:59",
    "1:01",
    "60:00",
    "0:00",
    "0:00",
  ]);
});

test("each bar is as high as its part of the recording is loud", () => {
  // Four bars of two samples, and one sample that belongs to none.
  const peaks = computeWaveformPeaks(new Float32Array([0, 0, 0.5, -0.5, 1, -1, 0.25, 0.25, 1]), 4);
  // The root mean squares are 0, 0.5, 1 and 0.25. Against the loudest, 1, and to the power of 0.7
  // they become 0, 0.616, 1 and 0.379, and the silent bar is raised to the least height.
  expect(peaks.map((peak) => Number(peak.toFixed(3)))).toEqual([0.08, 0.616, 1, 0.379]);
  // Bars without a sample count as silent instead of turning into NaN.
  expect(computeWaveformPeaks(new Float32Array(), 2)).toEqual([0.08, 0.08]);
  // A long part is heard at 160 places.
  const long = new Float32Array(1_600).map((_, at) => (at % 10 ? 1 : 0));
  // The stride is 1,600 / 160 = 10, so just the indexes 0, 10, 20 and so on are read, which are
  // the silent ones here.
  expect(computeWaveformPeaks(long, 1)).toEqual([0.08]);
});

test("a waveform is stored in 88 digits", () => {
  const peaks = Array.from({ length: WAVE_BARS }, (_, bar) => bar / 43);
  const text = serializeWaveform({ peaks, duration: 1.2346 });
  // 1.2346 seconds are rounded to 1235 milliseconds. The second bar, 1/43, is 5.93 of 255, rounded
  // to 6 and written as 06.
  expect(text).toMatch(/^1235:00060c12.*f9ff$/);
  const read = parseWaveform(text);
  expect(read?.duration).toBe(1.235);
  expect(read?.peaks[43]).toBe(1);
  // Has the right length, so that each text made from it below is refused for the one thing that
  // is wrong with it.
  const digits = "0a".repeat(WAVE_BARS);
  for (const broken of [
    "",
    digits,
    `:${digits}`,
    `-1:${digits}`,
    `x:${digits}`,
    `1:${digits.slice(1)}`,
    `1:${digits}00`,
  ])
    expect(parseWaveform(broken)).toBeNull();
  expect(parseWaveform(`1:${digits.toUpperCase()}`)).toBeNull();
});

test("a name has one placeholder on every device", () => {
  // Literal numbers, because comparing two calls would not notice a changed formula, which would
  // give the same name other bars.
  const [first = 0, second = 0, third = 0, ...others] = placeholderWaveform("abc");
  expect([first, second, third].map((bar) => bar.toFixed(4))).toEqual(["0.1244", "0.1353", "0.1800"]);
  expect(others).toHaveLength(WAVE_BARS - 3);
});

const loud = (duration: number) => ({ samples: new Float32Array(WAVE_BARS).fill(1), duration });
const record = () => new Blob(["sound"]);

/** A cache over a storage of its own, whose decodes end when the test says so. */
function createWorld(keep?: number) {
  const storage = new Map<string, string>();
  // The resolvers of decodes that have begun, the oldest first.
  const decodes: ((sound: ReturnType<typeof loud>) => void)[] = [];
  const options = {
    decode: vi.fn(() => new Promise<ReturnType<typeof loud>>((resolve) => decodes.push(resolve))),
    read: (key: string) => storage.get(key) ?? null,
    write: (key: string, value: string) => void storage.set(key, value),
    remove: (key: string) => void storage.delete(key),
    ...(keep && { keep }),
  };
  const reopen = () => createWaveformCache(options);
  const decoded = async (duration: number) => {
    // The cache begins a decode in a later microtask, so its resolver may not be there yet.
    await vi.waitFor(() => expect(decodes).not.toHaveLength(0));
    decodes.shift()?.(loud(duration));
  };
  return { ...options, storage, reopen, decoded, cache: reopen() };
}

test("recordings are decoded once and one after another, and known in the next run", async () => {
  const { cache, decode, decoded, reopen } = createWorld();
  // All three are asked for before any decode ends: the second joins the pending decode of its
  // key, although its blob is another, and the third waits in the queue.
  const [first, again, other] = [cache.of("a", record()), cache.of("a", record()), cache.of("b", record())];
  await decoded(1);
  expect(await first).toBe(await again);
  await vi.waitFor(() => expect(decode).toHaveBeenCalledTimes(2));
  await decoded(2);
  expect((await other)?.duration).toBe(2);

  const next = reopen();
  expect([next.known("a")?.duration, next.known("b")?.duration, next.known("c")]).toEqual([1, 2, null]);
  // The same object, since what was read from storage is then held in memory; parsing it again
  // would make a new one.
  expect(await next.of("a", record())).toBe(next.known("a"));
  expect(decode).toHaveBeenCalledTimes(2);
});

test("the oldest waveform makes room, and a wipe leaves none", async () => {
  const { cache, decoded, storage, reopen } = createWorld(2);
  for (const key of ["a", "b", "c"]) {
    const waveform = cache.of(key, record());
    await decoded(1);
    await waveform;
  }
  expect([...storage.keys()].sort()).toEqual(["zorva.wave.b", "zorva.wave.c", "zorva.wave.index"]);
  expect(storage.get("zorva.wave.index")).toBe("b\nc");
  // known falls back on storage, so null means that it is gone from there as well as from memory.
  expect(cache.known("a")).toBeNull();

  // Still being decoded when the wipe comes. Its caller gets the waveform, but the count of wipes
  // has changed since it began, so nothing is kept under its key.
  const late = cache.of("d", record());
  storage.set("other", "stays");
  cache.wipe();
  await decoded(1);
  expect(await late).not.toBeNull();
  expect([cache.known("b"), cache.known("d"), reopen().known("c")]).toEqual([null, null, null]);
  expect([...storage.keys()]).toEqual(["other"]);
});

test("what has no key, is too large or can't be decoded is not stored", async () => {
  const { cache, decode, decoded, storage } = createWorld();
  // Used again below under a key, as the cache knows a recording without one by the blob object
  // itself.
  const sent = record();
  const nameless = cache.of("", sent);
  await decoded(1);
  const waveform = await nameless;
  expect(waveform?.duration).toBe(1);
  // One byte above the default limit, so it is turned away before the decoder is called.
  expect(await cache.of("large", new Blob([new Uint8Array(6 * 1024 * 1024 + 1)]))).toBeNull();
  decode.mockRejectedValueOnce(new Error("no sound"));
  expect(await cache.of("broken", record())).toBeNull();
  expect(storage.size).toBe(0);

  // Its message has arrived and has a key now.
  expect(cache.known("a", sent)).toBe(waveform);
  // This call is what stores it: of passes the waveform found by its blob on to remember, together
  // with the new key.
  expect(await cache.of("a", sent)).toBe(waveform);
  expect(cache.known("a")).toBe(waveform);
  expect(storage.has("zorva.wave.a")).toBe(true);
  // The nameless one and the broken one.
  expect(decode).toHaveBeenCalledTimes(2);
});

test("a phone that refuses its storage still shows what this run has decoded", async () => {
  const refuse = () => {
    throw new Error("refused");
  };
  // Memory is filled before storage is tried, and wiped before it too, so the errors that are
  // caught there cost nothing within this run.
  const cache = createWaveformCache({ decode: async () => loud(3), read: refuse, write: refuse, remove: refuse });
  await cache.of("a", record());
  expect(cache.known("a")?.duration).toBe(3);
  cache.wipe();
  expect(cache.known("a")).toBeNull();
});
