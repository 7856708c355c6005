/*
 * Builds small PNG and JPEG files byte by byte and checks which handles are read out of them, and
 * in which order. The builders stack: `chunk` and `segment` frame one piece of data, `png` and
 * `jpeg` set such frames between a fixed start and end, and `hints` passes the result to the
 * reader as a File with a name and a type. The pixels are no real picture, since the readers look
 * at the framing alone.
 */
import { expect, test } from "vitest";
import { crc32, readAttachmentRecipientHints } from "./recipientHints";

const bytes = (text: string) => Uint8Array.from(text, (letter) => letter.charCodeAt(0));
/**
 * Writes four bytes, highest first, and keeps the last `size` of them: 7 in two bytes is 0x00
 * 0x07.
 */
const number = (value: number, size: 2 | 4) => {
  const view = new DataView(new ArrayBuffer(4));
  view.setUint32(0, value);
  return new Uint8Array(view.buffer, 4 - size);
};
const join = (...parts: Uint8Array[]) => Uint8Array.from(parts.flatMap((part) => [...part]));

/**
 * The sum covers type and data but not the length. `wrong` is added to the right sum, so 1 gives a
 * chunk with no other flaw.
 */
const chunk = (type: string, data = "", wrong = 0) => {
  const body = bytes(type + data);
  return join(number(data.length, 4), body, number(crc32(body) + wrong, 4));
};
const png = (...chunks: Uint8Array[]) =>
  join(bytes("\x89PNG\r\n\x1a\n"), chunk("IHDR", "\0".repeat(13)), ...chunks, chunk("IEND"));
/**
 * The length counts its own two bytes but not the marker: five letters of data give 7.
 */
const segment = (marker: number, data: string) =>
  join(Uint8Array.of(0xff, marker), number(data.length + 2, 2), bytes(data));
const jpeg = (...segments: Uint8Array[]) => join(bytes("\xff\xd8"), ...segments, bytes("\xff\xda\0\x02...\xff\xd9"));

const mark = (handle: string) => chunk("tEXt", `ZORVA-Recipient\0${handle}`);
const comment = (handle: string) => segment(0xfe, `ZORVA-Recipient:${handle}`);
const pixels = chunk("IDAT", "x");

const hints = async (name: string, type: string, content: Uint8Array<ArrayBuffer>) =>
  (await readAttachmentRecipientHints(new File([content], name, { type }))).map(({ handle }) => handle);

// An IEND chunk has no data, so its sum is the same in every PNG.
test("the check sum is the one that PNG prescribes", () => expect(crc32(bytes("IEND"))).toBe(0xae426082));

test.each<[string, Uint8Array[], string[]]>([
  ["a mark with spaces", [mark(" @Friend1 "), pixels], ["@friend1"]],
  ["two of them, one twice", [mark("@b"), mark("@a"), mark("@B")], ["@b", "@a"]],
  ["behind the pixels", [pixels, mark("@a")], []],
  ["with a wrong check sum", [chunk("tEXt", "ZORVA-Recipient\0@a", 1)], []],
  ["with another key", [chunk("tEXt", "zorva-recipient\0@a")], []],
  ["too long", [mark(`@a${" ".repeat(47)}`)], []],
  ["not only ASCII", [mark("@a\xa0")], []],
  ["no handle", [mark("@a b"), mark("a")], []],
  [
    "more than eight",
    Array.from({ length: 9 }, (_, index) => mark(`@a${index}`)),
    [..."01234567"].map((i) => `@a${i}`),
  ],
])("in a PNG: %s", async (_, chunks, handles) => {
  expect(await hints("a.png", "image/png", png(...chunks))).toEqual(handles);
});

// In the row beyond what is read, start, marker, length and data take 2 + 2 + 2 + 65,530 bytes, so
// the comment begins right behind the 65,536 that are read. The row that is cut off promises 64
// bytes and has fewer.
test.each<[string, Uint8Array[], string[]]>([
  ["a comment", [segment(0xe0, "JFIF\0"), comment("@Friend1")], ["@friend1"]],
  ["behind fill bytes and a restart", [bytes("\xff\xd0\xff\xff"), comment("@a")], ["@a"]],
  ["behind the start of the scan", [segment(0xda, "..."), comment("@a")], []],
  ["beyond what is read", [segment(0xe1, "x".repeat(65_530)), comment("@a")], []],
  ["cut off", [bytes("\xff\xfe\0\x40ZORVA")], []],
])("in a JPEG: %s", async (_, segments, handles) => {
  expect(await hints("a.jpg", "image/JPG", jpeg(...segments))).toEqual(handles);
});

test("a name speaks first, whatever the file is", async () => {
  expect(await hints("Zorva-To-@Ali.png", "image/png", png(mark("@sara")))).toEqual(["@ali", "@sara"]);
  expect(await hints("zorva-to-@ali", "application/pdf", png(mark("@sara")))).toEqual(["@ali"]);
  // Neither source speaks: the "-" behind the handle is no dot, white space or end, and four bytes
  // are too few for a PNG.
  expect(await hints("zorva-to-@ali-2.png", "image/png", bytes("\x89PNG"))).toEqual([]);
});
