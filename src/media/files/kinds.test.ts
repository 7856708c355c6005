/*
 * Pins down how names and types decide a file's extension, kind, upload type and voice flag, and
 * which files the upload cache keeps.
 */
import { expect, test } from "vitest";
import { createBlobCache } from "./blobCache";
import { type FileKind, fileExtension, fileKindOf, isVoiceFileName, normalizeFileType, plainFileName } from "./kinds";

// An extension has one to eight letters or digits, so the nine of "extension" count as none.
test.each([
  ["backup.tar.gz", "gz"],
  ["NOTES.TXT", "txt"],
  ["README", ""],
  ["dot.", ""],
  ["long.extension", ""],
  ["رسالة.mp3", "mp3"],
])("%s ends in %j", (name, extension) => expect(fileExtension(name)).toBe(extension));

// Clear media types beat the name, but the name beats vaguer types: `app.apk` sent as a zip is
// still an apk. HEIC without a telling extension ends as "other".
test.each<[name: string, type: string, kind: FileKind]>([
  ["photo", "image/jpeg", "image"],
  ["photo.heic", "image/heic", "image"],
  ["photo", "image/heic", "other"],
  ["clip.txt", "VIDEO/mp4", "video"],
  ["song", "audio/ogg; codecs=opus", "audio"],
  ["scan", "application/pdf", "pdf"],
  ["bill.pdf", "text/html", "pdf"],
  ["report.bin", "application/vnd.ms-excel", "sheet"],
  ["letter", "application/msword", "doc"],
  ["talk", "application/vnd.ms-powerpoint", "slides"],
  ["data", "application/x-tar", "archive"],
  ["page", "text/html", "text"],
  ["main.TS", "", "code"],
  ["app.apk", "application/zip", "apk"],
  ["constructor", "", "other"],
])("%s of type %j is %s", (name, type, kind) => expect(fileKindOf(name, type)).toBe(kind));

// A known type stays and loses only its parameters; by its extension `voice.webm` would have
// become video.
test.each([
  ["song.m4a", "", "audio/mp4"],
  ["voice.webm", "audio/webm;codecs=opus", "audio/webm"],
  ["photo.JPG", "application/octet-stream", "image/jpeg"],
  ["thing.xyz", "application/octet-stream", "application/octet-stream"],
  ["thing", "", "application/octet-stream"],
])("%s of type %j goes out as %s", (name, type, sent) => expect(normalizeFileType({ name, type })).toBe(sent));

test("no mark of direction turns a name round", () => {
  expect(plainFileName("photo_\u202egpj.apk")).toBe("photo_gpj.apk");
  expect(plainFileName("صورة\u2067 1\u2069.jpg")).toBe("صورة 1.jpg");
});

test("recorders are known by the names they give", () => {
  const names = ["Voice-1.mp3", "PTT_2.opus", "رسالة صوتية.m4a", "voices.mp3", "my voice-1.mp3"];
  expect(names.map(isVoiceFileName)).toEqual([true, true, true, false, false]);
});

// Sizes are in MiB. 20 + 20 + 10 makes 50, over 48, so file 0 goes; 30 is refused outright, while
// exactly 24 still fits.
test.each<[string, sizes: number[], kept: string]>([
  ["at most twelve files", Array(13).fill(1), "1,2,3,4,5,6,7,8,9,10,11,12"],
  ["at most 48 MiB", [20, 20, 10], "1,2"],
  ["none that takes half the room", [1, 30, 24], "0,2"],
])("the cache keeps %s, the newest", (_, sizes, kept) => {
  // Without a `prepare` function the cache reads only `size`, so plain objects can pass for blobs.
  const cache = createBlobCache();
  sizes.forEach((size, index) => {
    cache.remember(String(index), { size: size * 1024 * 1024 } as Blob);
  });
  const found = sizes.map((_size, index) => index).filter((index) => cache.get(String(index)));
  expect(found.join()).toBe(kept);
});

test("a file remembered again is the newest", () => {
  const cache = createBlobCache();
  const half = { size: 24 * 1024 * 1024 } as Blob;
  // The second "one" moves behind "two". With "three" the total is 72 MiB, so "two" goes first and
  // 48 may stay.
  for (const id of ["one", "two", "one", "three"]) cache.remember(id, half);
  expect([cache.get("one"), cache.get("two"), cache.get("three")]).toEqual([half, undefined, half]);
});
