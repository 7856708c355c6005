/*
 * Runs the upload preparation on real canvases and audio contexts: photos are scaled, turned or
 * left alone, pictures shrink to JPEG, and recordings become 16 kHz WAV. The helpers build the
 * inputs in memory, and `edges` decodes a result to measure it.
 */
import { expect, test } from "vitest";
import { updatePrefs } from "../../../settings/prefs/prefs";
import { prepareImageForUpload, shrinkImageToJpeg } from "./image";
import { orientationExifSegment } from "./jpeg";
import { toWav16k } from "./wav";

/** Noise, which compresses worst: one tile of it, repeated. */
function draw(width: number, height: number, noise = 1): OffscreenCanvas {
  const tile = new OffscreenCanvas(64, 64);
  const pixels = new ImageData(64, 64);
  let seed = 1;
  for (let at = 0; at < pixels.data.length; at++) {
    // A fixed seed gives the same noise on every run, so the size comparisons don't waver.
    seed = (seed * 16_807) % 2_147_483_647;
    // Every fourth byte is alpha and stays opaque. Colours spread around 128: over 0 to 255 at
    // noise 1, about 77 to 179 at 0.4.
    pixels.data[at] = at % 4 === 3 ? 255 : 128 + noise * ((seed % 256) - 128);
  }
  tile.getContext("2d")?.putImageData(pixels, 0, 0);
  const canvas = new OffscreenCanvas(width, height);
  const context = canvas.getContext("2d");
  // With noise 0 nothing is painted and the canvas stays transparent.
  if (noise && context) {
    context.fillStyle = context.createPattern(tile, "repeat") ?? "";
    context.fillRect(0, 0, width, height);
  }
  return canvas;
}

async function jpeg(width: number, height: number, quality: number, noise?: number, exif?: Uint8Array<ArrayBuffer>) {
  const blob = await draw(width, height, noise).convertToBlob({ type: "image/jpeg", quality });
  // The EXIF segment belongs right behind the two-byte marker that starts a JPEG.
  const parts = exif ? [blob.slice(0, 2), exif, blob.slice(2)] : [blob];
  return new File(parts, "beach.JPEG", { type: "image/jpeg", lastModified: 5 });
}

async function edges(image: Blob) {
  const { width, height } = await createImageBitmap(image);
  return [width, height];
}

test("a large photo becomes smaller and keeps its turn", async () => {
  const photo = await jpeg(2000, 200, 1, 1, orientationExifSegment(6));
  const sent = await prepareImageForUpload(photo, { quality: "standard" });
  // Orientation 6 is a quarter turn. The long edge goes from 2000 to 1920, the short one from 200
  // to 192, and the two change places.
  expect(await edges(sent)).toEqual([192, 1920]);
  expect(sent.size).toBeLessThan(photo.size * 0.95);
  expect([sent.name, sent.type, sent.lastModified]).toEqual(["beach.jpg", "image/jpeg", 5]);
});

test("without a choice of its own a photo goes by the preference", async () => {
  const photo = await jpeg(1400, 140, 1);
  updatePrefs({ uploadQuality: "original" });
  // `toBe` asks for the very same file, not an equal copy.
  expect(await prepareImageForUpload(photo)).toBe(photo);
  updatePrefs({ uploadQuality: "saver" });
  expect(await edges(await prepareImageForUpload(photo))).toEqual([1280, 128]);
});

test("the original goes out where nothing is to be gained", async () => {
  const enough = await jpeg(1600, 200, 0.8);
  const coarse = await jpeg(2000, 200, 0.1, 0.4);
  const broken = new File(["\xff\xd8\xff nothing"], "broken.jpg", { type: "image/jpeg" });
  const moving = new File(["GIF89a"], "moving.gif", { type: "image/gif" });
  // `enough` is already within 1920 pixels, and `coarse` was saved at quality 0.1. Only the GIF is
  // also asked to lose its location.
  for (const file of [enough, coarse, broken, moving])
    expect(await prepareImageForUpload(file, { quality: "standard", stripLocation: file === moving })).toBe(file);
});

test("a photo whose place can't be removed is not sent", async () => {
  const broken = new File(["broken"], "home.png", { type: "image/png" });
  await expect(prepareImageForUpload(broken, { quality: "original", stripLocation: true })).rejects.toThrow(
    "تعذر إزالة بيانات الموقع من هذه الصورة",
  );
});

test("any picture shrinks to a small JPEG on white, or is refused", async () => {
  // A canvas becomes a PNG by default, which keeps the transparency.
  const clear = await draw(2560, 10, 0).convertToBlob();
  const small = await shrinkImageToJpeg(clear);
  expect([small.type, ...(await edges(small))]).toEqual(["image/jpeg", 1280, 5]);
  const context = new OffscreenCanvas(1, 1).getContext("2d");
  context?.drawImage(await createImageBitmap(small), 0, 0);
  // JPEG has no transparency, and a clear canvas would turn black without a white ground.
  expect([...(context?.getImageData(0, 0, 1, 1).data ?? [])]).toEqual([255, 255, 255, 255]);

  const noise = await draw(2000, 2000).convertToBlob();
  await expect(shrinkImageToJpeg(noise, 2000)).rejects.toThrow("الصورة كبيرة جداً.");
});

test("a long recording becomes 110 seconds of speech sound, and what is none stays as it is", async () => {
  // One second in two channels: 8,000 frames at 8,000 Hz.
  const offline = new OfflineAudioContext(2, 8_000, 8_000);
  const tone = new ConstantSourceNode(offline, { offset: 0.5 });
  tone.connect(offline.destination);
  tone.start();
  const second = await offline.startRendering();
  const header = new Uint8Array(await (await toWav16k(wav(second.getChannelData(0), 1))).arrayBuffer());
  // The size field is little-endian: 0x7d24 is 32,036, or 36 header bytes plus 16,000 samples of
  // two bytes.
  expect(new TextDecoder("latin1").decode(header.subarray(0, 16))).toBe("RIFF\x24\x7d\0\0WAVEfmt ");
  // Reads the sample half a second in. 0.5 of full scale is about 16,383, and -2 allows a
  // difference below 50.
  expect(new DataView(header.buffer).getInt16(44 + 16_000, true)).toBeCloseTo(16_383, -2);

  const long = await toWav16k(wav(second.getChannelData(0), 180));
  // 110 seconds at 16,000 Hz are 1,760,000 samples, so the last 70 of the 180 seconds' worth are
  // dropped.
  expect([long.type, long.size]).toEqual(["audio/wav", 44 + 1_760_000 * 2]);

  const noise = new Blob(["no sound"]);
  expect(await toWav16k(noise)).toBe(noise);
});

/** A recording at 8,000 Hz that repeats one second. */
function wav(second: Float32Array, seconds: number): Blob {
  const samples = Int16Array.from(second, (sample) => sample * 32_767);
  const size = samples.byteLength * seconds;
  const header = new ArrayBuffer(44);
  const view = new DataView(header);
  // Written big-endian, so the four tags read as ASCII; the zeros between them are filled in
  // below, little-endian.
  const words = [0x52494646, 0, 0x57415645, 0x666d7420, 0, 0, 0, 0, 0, 0x64617461];
  words.forEach((word, index) => {
    view.setUint32(index * 4, word);
  });
  view.setUint32(4, 36 + size, true);
  view.setUint32(16, 16, true);
  // Two 16-bit fields in one write: format 1, which is PCM, and one channel.
  view.setUint32(20, 0x0001_0001, true);
  view.setUint32(24, 8_000, true);
  view.setUint32(28, 16_000, true);
  // Again two fields: 2 bytes a frame, then 16 bits a sample.
  view.setUint32(32, 0x0010_0002, true);
  view.setUint32(40, size, true);
  return new Blob([header, ...Array<Int16Array<ArrayBuffer>>(seconds).fill(samples as Int16Array<ArrayBuffer>)]);
}
