/*
 * Runs prepareStatusFile on files made in a real browser and checks what would be posted: photos
 * shrunk and stripped of their notes, films and GIFs untouched, and the rest refused with a
 * message. The helpers build on real media and change a few bytes, so that decoding still works.
 */
import { expect, test } from "vitest";
import night from "../../../dev/server/seed/pictures/night.webm?url";
import { encoded, pattern } from "../../chat/photo/testPhoto";
import { prepareStatusFile, STATUS_FILE_MAX } from "./prepare";

const NOTES = "GPS 35.51 camera";
/**
 * A JPEG segment whose two length bytes count themselves but not the marker: 16 letters and 2 make
 * 18, and 20 bytes in all.
 */
const exif = Uint8Array.of(0xff, 0xe1, 0, NOTES.length + 2, ...new TextEncoder().encode(NOTES));

async function photo(width: number, height: number, quality: number): Promise<File> {
  const jpeg = await encoded(pattern(width, height), "image/jpeg", quality);
  // Goes in right behind the two bytes that open a JPEG, where such segments belong.
  return new File([jpeg.slice(0, 2), exif, jpeg.slice(2)], "my.day.jpeg", { type: "image/jpeg" });
}

/** A film that says that it is so long. */
async function film(seconds: number): Promise<File> {
  const bytes = new Uint8Array(await (await fetch(night)).arrayBuffer());
  const at = bytes.findIndex((byte, index) => byte === 0x44 && bytes[index + 1] === 0x89 && bytes[index + 2] === 0x88);
  // Written over the eight bytes after the three matched ones, big-endian as DataView does by
  // default; 31 seconds become 31000.
  new DataView(bytes.buffer).setFloat64(at + 3, seconds * 1_000);
  return new File([bytes], "night.webm", { type: "video/webm" });
}

test("a photo is posted small and without its place and camera, also when it was small already", async () => {
  const large = await prepareStatusFile(await photo(2_000, 1_000, 1));
  const { width, height } = await createImageBitmap(large);
  // The longer side goes from 2000 to 1440, a factor of 0.72, which takes 1000 to 720.
  expect([width, height, large.name, large.type]).toEqual([1_440, 720, "my.day.jpg", "image/jpeg"]);
  const faint = await photo(300, 200, 0.2);
  const small = await prepareStatusFile(faint);
  // Smaller by exactly the 20 added bytes, so the picture itself was not encoded again.
  expect(small.size).toBe(faint.size - exif.length);
  for (const posted of [large, small]) expect((await posted.text()).includes(NOTES)).toBe(false);
});

test("a film of half a minute and a moving picture go out as they are", async () => {
  // toBe asks for the very same File object. 31 seconds still pass here, while 31.5 are refused
  // below with a message that says 30.
  for (const file of [await film(31), new File(["GIF89a"], "cat.gif", { type: "image/gif" })])
    expect(await prepareStatusFile(file)).toBe(file);
});

/**
 * One byte over the limit, the smallest size that has to fail.
 */
const huge = [new Uint8Array(STATUS_FILE_MAX + 1)];
// Files come from functions, so the film is fetched inside its own test and not while the table is
// read.
test.each<[string, () => File | Promise<File>]>([
  ["اختر صورة أو فيديو.", () => new File(["plan"], "plan.pdf", { type: "application/pdf" })],
  ["الفيديو كبير. اختر فيديو أقل من ١٦ ميغابايت.", () => new File(huge, "sea.mp4", { type: "video/mp4" })],
  ["الفيديو أطول من 30 ثانية. اقصّه ثم أعد المحاولة.", () => film(31.5)],
  ["الصورة كبيرة جداً.", () => new File(huge, "cat.gif", { type: "image/gif" })],
  ["تعذر فتح هذه الصورة. اختر صورة أخرى.", () => new File([NOTES], "sea.heic", { type: "image/heic" })],
])("refuses with %s", async (message, make) => {
  await expect(prepareStatusFile(await make())).rejects.toThrow(message);
});
