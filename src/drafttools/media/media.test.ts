/*
 * Tries photo levelling, the clean-up of recordings, the search for loud stretches and the photo
 * receipt on tiny inputs with exact results. Pixels and WAV sounds are made in memory, and cleaned
 * samples are read back out of the finished WAV. The receipt tests share one fresh Ed25519 key
 * pair and start from a claim that matches, which each case then changes.
 */
import { createHash, generateKeyPairSync, sign } from "node:crypto";
import { afterEach, expect, test, vi } from "vitest";
import { openToolWav, sampleAt, writeWav } from "../../media/sound/wav";
import { autoLevels, cleanUpWav, findLoudSegments } from "./longRules";
import { checkPhotoReceipt } from "./receipt";

afterEach(() => void vi.restoreAllMocks());

/** one pixel of each grey */
const greys = (...lights: number[]) => new Uint8ClampedArray(lights.flatMap((light) => [light, light, light, 255]));

test("a photo takes the whole range of light, and a dark one is lifted", () => {
  const lights = (strength: number, ...before: number[]) => {
    const pixels = greys(...before);
    expect(autoLevels(pixels, strength)).toBe(true);
    return [...pixels].filter((_, at) => at % 4 === 0);
  };
  // The darkest grey goes to 0 and the lightest to 255: (130 - 30) / 150 * 255 = 170.
  expect(lights(1, 30, 130, 180)).toEqual([0, 170, 255]);
  // Half the strength goes half the way: 130 lands midway between 130 and 170, and 180 at 217.5,
  // stored as 218.
  expect(lights(0.5, 30, 130, 180)).toEqual([15, 150, 218]);
  // Stretching alone would put 81 at 127.5. The lift brings it to 146 and leaves both ends in
  // place.
  expect(lights(1, 7, 81, 155)).toEqual([0, 146, 255]);
});

test("a photo that can't be judged stays as it is", () => {
  const pale = new Uint8ClampedArray([90, 90, 90, 199]);
  expect(autoLevels(pale, 1)).toBe(false);
  expect([...pale]).toEqual([90, 90, 90, 199]);
  expect(autoLevels(greys(90), 0)).toBe(false);
});

test("a recording is cleaned up", () => {
  const clean = (samples: number[], change: Partial<Parameters<typeof cleanUpWav>[1]>) => {
    const sound = writeWav(8_000, 1, samples.length, (frame) => samples[frame] ?? 0);
    const output = cleanUpWav(sound, { noise: false, normalize: false, volume: 1, ...change });
    const wav = output && openToolWav(output);
    return wav && samples.map((_, frame) => sampleAt(wav, frame));
  };
  expect(clean([100, -100], { noise: true })).toEqual([28, -28]);
  // The same 100 that falls to 28 in a quiet recording stays whole beside a loud sample.
  expect(clean([10_000, 100], { noise: true })).toEqual([10_000, 100]);
  // The peak goes to 0.8 of full scale, here twice as loud, and the other sample keeps its
  // proportion.
  expect(clean([13_107, -1_000], { normalize: true })).toEqual([26_214, -2_000]);
  // The gain stops at 4, far short of what would bring 100 to that peak.
  expect(clean([100, 0], { normalize: true })).toEqual([400, 0]);
  expect(clean([0, 0], { normalize: true })).toEqual([0, 0]);
  expect(clean([20_000, -7], { volume: 2 })).toEqual([32_767, -14]);
  expect(clean([1, 1], { volume: 2.1 })).toBeNull();
});

test("loud stretches are one signal each, however long", () => {
  const loud = [1, 1, 0, 1];
  // Each entry of the list lasts 800 frames, a tenth of a second. The sound breaks off at frame
  // 3,000, so the last stretch ends at 0.375.
  const sound = writeWav(8_000, 2, 3_000, (frame) => (loud[Math.floor(frame / 800)] ? 16_384 : 0));
  expect(findLoudSegments(sound, 0.5)).toEqual([
    { start: 0, end: 0.2, peak: 0.5 },
    { start: 0.3, end: 0.375, peak: 0.5 },
  ]);
  expect(findLoudSegments(sound, 0.51)).toEqual([]);
  // Null is a refused threshold, unlike the empty list for a sound with nothing loud enough.
  expect(findLoudSegments(sound, 0.01)).toBeNull();
});

const { privateKey, publicKey } = generateKeyPairSync("ed25519");
/**
 * The DER form ends with the 32 raw bytes of the key, which is what the check imports.
 */
const key = publicKey.export({ type: "spki", format: "der" }).subarray(-32).toString("base64");
const digest = (content: Uint8Array) => createHash("sha256").update(content).digest("hex");
const device = { sha256: async (content: Uint8Array | ArrayBuffer) => digest(new Uint8Array(content)) };

function receiptFor(content: string, issuer = "lab-1") {
  const sha256 = digest(Buffer.from(content));
  // The text must equal byte for byte what checkPhotoReceipt puts together. Ed25519 does its own
  // hashing, hence no algorithm.
  const signature = sign(null, Buffer.from(`zorva-photo-receipt-v1\n${issuer}\n${sha256}`), privateKey);
  return { issuer, sha256, signature: signature.toString("base64") };
}

/**
 * The change is spread last, so it can also replace the finished receipt with text that isn't one.
 */
const claim = (change: object = {}, receipt: object = receiptFor("photo")) => ({
  ...{ file: new File(["photo"], "a.jpg"), issuer: "lab-1", key, trust: true },
  receipt: JSON.stringify(receipt),
  ...change,
});

test.each([
  ["the file that was signed", claim(), "match"],
  ["another file", claim({ file: new File(["other"], "a.jpg") }), "mismatch"],
  ["an empty file", claim({ file: new File([], "a.jpg") }), "invalid"],
  ["a key that nobody vouches for", claim({ trust: false }), "unknown"],
  ["a key that lacks a character", claim({ key: key.slice(1) }), "invalid"],
  ["another issuer", claim({ issuer: "lab-2" }), "invalid"],
  [
    "an issuer in whose name somebody else has signed",
    claim({ issuer: "lab-2" }, { ...receiptFor("photo"), issuer: "lab-2" }),
    "invalid",
  ],
  ["a short signature", claim({}, { ...receiptFor("photo"), signature: "AAAA" }), "invalid"],
  ["a receipt that is none", claim({ receipt: "null" }), "invalid"],
  ["a receipt that is no JSON", claim({ receipt: "{" }), "invalid"],
])("the receipt and %s", async (_, given, result) => {
  expect(await checkPhotoReceipt(given, device)).toBe(result);
});

test("a phone that can't check such keys says so", async () => {
  // Just this error name gives "unknown". Any other failure of the import ends as "invalid".
  vi.spyOn(crypto.subtle, "importKey").mockRejectedValue(new DOMException("", "NotSupportedError"));
  expect(await checkPhotoReceipt(claim(), device)).toBe("unknown");
});
