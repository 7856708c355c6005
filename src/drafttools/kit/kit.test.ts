/*
 * Checks the readers of pictures and text files on bytes built by hand, and the folding of text
 * for comparison. The small builders below write just enough of each image format for a header to
 * give its size, so no real picture is needed.
 */
import { expect, test } from "vitest";
import { fold } from "./fold";
import { openCheckedImage, readImageHeaderSize } from "./pictures";
import { readTextFile } from "./textFile";

/**
 * High byte first, as PNG and JPEG store numbers: 4,000 becomes 15, 160. It holds up to 65,535.
 */
const two = (value: number) => [value >> 8, value & 255];
const ascii = (text: string) => [...text].map((letter) => letter.charCodeAt(0));
/**
 * The height ends at byte 24, so the case cut to 20 bytes loses it.
 */
const png = (width: number, height: number) =>
  new Uint8Array([
    137,
    80,
    78,
    71,
    13,
    10,
    26,
    10,
    0,
    0,
    0,
    13,
    ...ascii("IHDR"),
    0,
    0,
    ...two(width),
    0,
    0,
    ...two(height),
  ]);
/**
 * A progressive frame header, in which the height comes before the width. Its length of 11 counts
 * itself but not the marker.
 */
const frame = (width: number, height: number) => [0xff, 0xc2, 0, 11, 8, ...two(height), ...two(width), 1, 0, 0, 0];
const jpeg = (...segments: number[]) => new Uint8Array([0xff, 0xd8, ...segments]);
const webp = (kind: string, ...rest: number[]) =>
  new Uint8Array([
    ...ascii("RIFF"),
    0,
    0,
    0,
    0,
    ...ascii("WEBP"),
    ...ascii(kind),
    0,
    0,
    0,
    0,
    ...rest,
    ...Array(12).fill(0),
  ]);

// WebP sizes are low byte first. VP8X and VP8L store one less than the size: 63 + 1 × 256 = 319
// means 320. Plain VP8 keeps the size in 14 bits, so 64, 129 gives 320 once the top two bits are
// dropped. The JPEG with a preview also has a fill byte before its frame marker.
test.each<[string, string, Uint8Array, number[] | undefined]>([
  ["a PNG", "png", png(4_000, 3_000), [4_000, 3_000]],
  ["a PNG without any width", "png", png(0, 3_000), undefined],
  ["a PNG cut short", "png", png(1, 1).subarray(0, 20), undefined],
  ["a JPEG behind its preview", "jpeg", jpeg(0xff, 0xe1, 0, 4, 1, 2, 0xff, 0xff, ...frame(640, 480)), [640, 480]],
  ["a JPEG that starts at once", "jpeg", jpeg(0xff, 0xda, 0, 4, 1, 2, ...frame(640, 480)), undefined],
  ["a JPEG that was read to the middle", "jpeg", jpeg(0xff, 0xe1, 9, 0, 1, 2), undefined],
  ["a WebP with more to it", "webp", webp("VP8X", 0, 0, 0, 0, 63, 1, 0, 239, 0, 0), [320, 240]],
  ["a plain WebP", "webp", webp("VP8 ", 0, 0, 0, 157, 1, 42, 64, 129, 240, 0), [320, 240]],
  ["a lossless WebP", "webp", webp("VP8L", 47, 63, 193, 59, 0), [320, 240]],
  ["a GIF", "gif", new Uint8Array(ascii("GIF89a")), undefined],
])("%s tells its size", (_, type, bytes, size) => {
  expect(readImageHeaderSize(bytes, `image/${type}`)).toEqual(size && { width: size[0], height: size[1] });
});

test("a picture that no phone could hold isn't decoded at all", async () => {
  const open = (width: number, height: number, type = "image/png") =>
    openCheckedImage(new File([png(width, height)], "a", { type }), 16_000_000);
  // 4,000 × 4,001 is 16,004,000 pixels, just over the limit.
  await expect(open(4_000, 4_001)).rejects.toThrow("too-large");
  // The bytes are still a PNG, so the declared type has to match them.
  await expect(open(10, 10, "image/jpeg")).rejects.toThrow("unsupported");
  await expect(open(10, 10, "image/gif")).rejects.toThrow("unsupported");
});

test("a text file is small, plain and whole", async () => {
  const read = (part: BlobPart, name = "a.TXT", type = "") => readTextFile(new File([part], name, { type }));
  // The byte order mark goes, while the line break and tab stay. An empty type passes on the
  // name's ending, in capitals too.
  expect(await read("\ufeffأ\r\n\tب")).toBe("أ\r\n\tب");
  expect(await read("a".repeat(16_000), "a.txt", "text/plain")).toHaveLength(16_000);
  const wrong = [read("a".repeat(16_001)), read(""), read("a", "a.md"), read("a", "a.txt", "text/html")];
  // 0xd8 opens a two-byte UTF-8 letter that never ends.
  for (const one of [...wrong, read("a\f"), read(new Uint8Array([0xd8]))])
    await expect(one).rejects.toThrow("unsupported");
});

test("what people write in more than one way is compared as one", () => {
  expect(fold(" إلى  ٱلآن ١٢ كـتير ", { alef: "أإآٱ", digits: true, tatweel: true, spaces: "single" })).toBe(
    "الى الان 12 كتير",
  );
  // Without `alef` the hamza stays. The é stays as well, being one composed letter, while the
  // vowel sign is a mark of its own and goes.
  expect(fold("Café إلَى ", { spaces: "ends" })).toBe("café إلى");
});
