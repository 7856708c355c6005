/*
 * Builds small JPEG, PNG and WebP files byte by byte, strips them and compares the result as hex
 * with a file built from the same parts without the notes. The table drives stripImageMetadata and
 * expects null where a file is cut off or of another kind. Two more tests cover which Exif segment
 * counts and the File that stripFileMetadata makes. The parts hold just enough structure for the
 * readers, and no real picture data.
 */
import { expect, test } from "vitest";
import { jpegOrientation } from "./jpeg";
import { stripFileMetadata, stripImageMetadata } from "./metadata";

const bytes = (...parts: (string | number | number[])[]) =>
  Uint8Array.from(
    parts.flatMap((part) => (typeof part === "string" ? [...part].map((letter) => letter.charCodeAt(0)) : part)),
  );
const hex = (data: Uint8Array | null) => data && Buffer.from(data).toString("hex");

// JPEG

const segment = (marker: number, ...parts: (string | number | number[])[]) => {
  const data = bytes(...parts);
  // The length includes its own two bytes: for the data 1, 2, 3 it is 00 05.
  return [0xff, marker, (data.length + 2) >> 8, (data.length + 2) & 0xff, ...data];
};
const SOI = [0xff, 0xd8];
const EOI = [0xff, 0xd9];
const jfif = segment(0xe0, "JFIF\0", 1, 2);
const tables = segment(0xdb, 1, 2, 3);
/** data with a stuffed FF, a restart marker and fill bytes */
const scan = [...segment(0xda, 7), 1, 0xff, 0, 2, 0xff, 0xd3, 3, 0xff];
const colours = segment(0xe2, "ICC_PROFILE\0", 9);
const adobe = segment(0xee, "Adobe", 1);

const exif = (orientation: number, order: "II" | "MM" = "II", type = 3) => {
  const number = (value: number, size: number) => {
    const little = Array.from({ length: size }, (_, index) => (value >> (8 * index)) & 0xff);
    return order === "II" ? little : little.reverse();
  };
  const value = type === 3 ? [...number(orientation, 2), 0, 0] : number(orientation, 4);
  // Another 12-byte entry stands before the orientation, so the reader has to step over it to find
  // tag 274.
  const entries = [number(0x10f, 2), number(2, 2), number(4, 4), bytes("cam\0"), number(274, 2), number(type, 2)];
  const header = [...bytes(order), ...number(42, 2), ...number(8, 4), ...number(2, 2)];
  return segment(0xe1, "Exif\0\0", header, ...entries.map((entry) => [...entry]), number(1, 4), value, "GPS 33.5 36.3");
};
/**
 * XMP shares its marker with Exif, and MPF shares one with the colour profile, so telling them
 * apart takes the name at the start of the data.
 */
const notes = [
  segment(0xe1, "http://ns.adobe.com/xap/1.0/\0<x:xmpmeta/>"),
  segment(0xe2, "MPF\0", 1),
  segment(0xed, "Photoshop"),
  segment(0xfe, "taken at home"),
].flat();
/**
 * The last six zeros are the two unused bytes of the value and four that say there is no next
 * directory.
 */
const turned = (orientation: number) =>
  bytes(
    [0xff, 0xe1, 0, 0x22],
    "Exif\0\0MM",
    [0, 0x2a, 0, 0, 0, 8, 0, 1, 1, 0x12, 0, 3, 0, 0, 0, 1, 0, orientation],
    [...Array(6).fill(0)],
  );

// PNG and WebP

const png = (type: string, ...data: number[]) => [0, 0, 0, data.length, ...bytes(type), ...data, 1, 2, 3, 4];
const signature = [0x89, ...bytes("PNG\r\n\x1a\n")];
const picture = [png("IHDR", 1), png("iCCP", 2), png("pHYs", 3), png("IDAT", 4, 5)].flat();
const texts = ["tEXt", "zTXt", "iTXt", "eXIf", "tIME"].flatMap((type) => png(type, 7));

const riff = (type: string, data: number[], padding = data.length % 2 ? [0] : []) => [
  ...bytes(type),
  data.length,
  0,
  0,
  0,
  ...data,
  ...padding,
];
/**
 * `length` is what the header claims. The reader ignores it and the writer sets it anew, so the
 * cases can give a wrong one such as 99 and expect 4 for "WEBP" plus the kept chunks.
 */
const webp = (length: number, ...chunks: number[][]) => bytes("RIFF", [length, 0, 0, 0], "WEBP", ...chunks);

// In the VP8X case 0x1c loses the bits 0x08 and 0x04 and becomes 0x10. That chunk takes 8 + 2
// bytes and the picture's chunk 8 + 3 + 1 with its padding, hence 4 + 10 + 12.
test.each<[string, Uint8Array<ArrayBuffer>, Uint8Array | null]>([
  [
    "a JPEG keeps its looks and its turn, and loses every note and what stands behind it",
    bytes(SOI, jfif, exif(6), notes, colours, adobe, tables, scan, EOI, "trailing secret"),
    bytes(SOI, jfif, [...turned(6)], colours, adobe, tables, scan, EOI),
  ],
  ["a turn without JFIF", bytes(SOI, exif(8, "MM", 4), scan, EOI), bytes(SOI, [...turned(8)], scan, EOI)],
  ["an upright JPEG gets no Exif", bytes(SOI, exif(1), tables, scan, EOI), bytes(SOI, tables, scan, EOI)],
  ["a turn that doesn't exist", bytes(SOI, exif(9), scan, EOI), bytes(SOI, scan, EOI)],
  ["several scans", bytes(SOI, scan, tables, scan, EOI), bytes(SOI, scan, tables, scan, EOI)],
  ["a JPEG without its end", bytes(SOI, tables, scan), null],
  ["a JPEG cut off in a segment", bytes(SOI, tables.slice(0, -1)), null],
  ["a JPEG cut off in its scan", bytes(SOI, segment(0xda, 7), 1, 0xff), null],
  ["a PNG", bytes(signature, picture, texts, png("IEND"), "trailing secret"), bytes(signature, picture, png("IEND"))],
  ["a PNG without its end", bytes(signature, picture), null],
  ["a PNG with a chunk past its end", bytes(signature, picture, [0, 0, 9, 0], "IDAT", 1, 2, 3, 4), null],
  [
    "a WebP stops announcing what it lost",
    webp(99, riff("VP8X", [0x1c, 0]), riff("VP8 ", [1, 2, 3]), riff("EXIF", [9]), riff("XMP ", [8, 8])),
    webp(4 + 10 + 12, riff("VP8X", [0x10, 0]), riff("VP8 ", [1, 2, 3])),
  ],
  ["a WebP without its last padding", webp(0, riff("VP8 ", [1], [])), webp(13, riff("VP8 ", [1], []))],
  ["a WebP with a chunk past its end", webp(0, riff("VP8 ", [1, 2]).slice(0, -1)), null],
  ["a GIF", bytes("GIF89a", 0, 0, 0, 0, 0, 0), null],
  ["nothing", bytes(), null],
])("without metadata: %s", (_, given, expected) => {
  // The stripper works on views into the given bytes, so clearing the WebP bits in place would
  // change the caller's picture.
  const before = hex(given);
  expect(hex(stripImageMetadata(given))).toBe(hex(expected));
  expect(hex(given)).toBe(before);
});

test("only the first Exif segment tells the turn", () => {
  // 9 is out of range and counts as 1; the search doesn't go on to the valid 6 in the second
  // segment.
  expect(jpegOrientation(bytes(SOI, exif(9), exif(6), EOI))).toBe(1);
});

test("a stripped file is the same file to the outside", async () => {
  const given = new File([bytes(signature, picture, texts, png("IEND"))], "me.png", {
    type: "image/png",
    lastModified: 7,
  });
  const stripped = await stripFileMetadata(given);
  expect([stripped?.name, stripped?.type, stripped?.lastModified]).toEqual(["me.png", "image/png", 7]);
  expect(hex(new Uint8Array((await stripped?.arrayBuffer()) ?? []))).toBe(hex(bytes(signature, picture, png("IEND"))));
});
