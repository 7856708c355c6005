/*
 * Checks the strict readers of Ogg and WebM recordings with files put together byte by byte. Small
 * builders make a well-formed page or element, and a case overrides just the fields it is about,
 * so that a refusal can be traced to one broken rule. A stored voice recording stands beside the
 * built files, as proof that a real encoder's output passes too. The last tests go below the
 * whole-file answer, to single elements and lists of them.
 */
import { readFileSync } from "node:fs";
import { expect, test } from "vitest";
import { isStrictOggOpus, loadOggOpusFile } from "./oggOpus";
import type { Bytes } from "./wav";
import { isStrictWebmOpus, readEbmlChildren, readEbmlElement } from "./webmOpus";

/**
 * Buffer.concat may return a piece of Node's shared pool. The copy has an ArrayBuffer of its own,
 * beginning at byte 0.
 */
const join = (...parts: (string | number[] | Bytes)[]): Bytes =>
  new Uint8Array(
    Buffer.concat(parts.map((part) => (typeof part === "string" ? Buffer.from(part) : Uint8Array.from(part)))),
  );

interface PageFields {
  flags?: number;
  position?: bigint;
  stream?: number;
  index?: number;
  payload?: Bytes;
}

/**
 * One page with a single segment: 27 fixed bytes and one entry in the segment table make the 28 of
 * the header. That entry is one byte, so a payload can't be longer than 255 bytes.
 */
function page({ flags = 0, position = 0n, stream = 7, index = 0, payload = join("sound") }: PageFields): Bytes {
  const header = new Uint8Array(28);
  const view = new DataView(header.buffer);
  header.set(join("OggS", [0, flags]));
  view.setBigUint64(6, position, true);
  view.setUint32(14, stream, true);
  view.setUint32(18, index, true);
  header.set([1, payload.length], 26);
  return join(header, payload);
}

/**
 * Exactly 19 bytes, as the reader demands: 8 letters, version, channels, 8 bytes it doesn't look
 * at, and the mapping at index 18.
 */
const opusHead = ({ version = 1, channels = 1, mapping = 0 } = {}) =>
  join("OpusHead", [version, channels, 0, 0, 0, 0, 0, 0, 0, 0, mapping]);

/**
 * All 64 bits set: the position of a page on which no packet ends. The reader leaves such a page
 * out when it compares positions.
 */
const NONE = 2n ** 64n - 1n;

/** Three pages, some fields of each as the case wants them. */
const ogg = (first: PageFields = {}, second: PageFields = {}, third: PageFields = {}) =>
  join(
    page({ flags: 2, payload: opusHead(), ...first }),
    page({ index: 1, ...second }),
    page({ index: 2, flags: 4, position: 960n, ...third }),
  );

test.each<[what: string, file: Bytes]>([
  ["as an encoder writes it", readFileSync(new URL("./testVoice.ogg", import.meta.url))],
  ["in three pages", ogg()],
  ["of a whole minute", ogg({}, { position: NONE }, { position: 2_946_000n })],
])("an Opus recording %s is taken", (_, file) => {
  expect(isStrictOggOpus(file)).toBe(true);
});

// Each row breaks one rule of the file that passes above. The limits are missed by one where that
// is possible: position 961 before 960, 2,946,001 instead of 2,946,000, a head of 20 bytes instead
// of 19.
test.each<[what: string, file: Bytes]>([
  ["with a byte behind it", join(ogg(), [0])],
  ["with a page behind its end", join(ogg(), page({ index: 3, flags: 4, position: 960n }))],
  ["cut short", ogg().subarray(0, -1)],
  ["of two pages", join(page({ flags: 2, payload: opusHead() }), page({ index: 1, flags: 4, position: 960n }))],
  ["without an end", ogg({}, {}, { flags: 0 })],
  ["with a page missing", ogg({}, {}, { index: 3 })],
  ["mixed with another", ogg({}, { stream: 8 })],
  ["that begins twice", ogg({}, { flags: 2 })],
  ["that runs backwards", ogg({}, { position: 961n })],
  ["longer than a minute", ogg({}, {}, { position: 2_946_001n })],
  ["that ends nowhere", ogg({}, { position: 960n }, { position: NONE })],
  ["without sound", ogg({}, {}, { position: 0n })],
  ["with unknown marks", ogg({}, { flags: 8 })],
  ["with three channels", ogg({ payload: opusHead({ channels: 3 }) })],
  ["with channels in another order", ogg({ payload: opusHead({ mapping: 1 }) })],
  ["of a later version", ogg({ payload: opusHead({ version: 2 }) })],
  ["with a longer head", ogg({ payload: join(opusHead(), [0]) })],
])("an Opus recording %s is refused", (_, file) => {
  expect(isStrictOggOpus(file)).toBe(false);
});

test("a chosen recording counts by its name and its content", async () => {
  // The capital letters show that the ending of the name is compared without regard to case.
  expect(await loadOggOpusFile(new File([ogg()], "A.OPUS"))).toEqual(ogg());
  expect(await loadOggOpusFile(new File([ogg()], "a.webm"))).toBeNull();
  expect(await loadOggOpusFile(new File([ogg(), "!"], "a.ogg"))).toBeNull();
});

/**
 * The size always takes two bytes: the bit 0x40 says so, and 14 bits are left for the length. Five
 * bytes of content give 0x40 0x05. Content of 16,384 bytes or more would spill into the marker
 * bit.
 */
const element = (id: number[], ...content: (string | number[] | Bytes)[]): Bytes => {
  const data = join(...content);
  return join(id, [0x40 | (data.length >> 8), data.length & 255], data);
};
const EBML = [0x1a, 0x45, 0xdf, 0xa3];
const SEGMENT = [0x18, 0x53, 0x80, 0x67];
const CLUSTER = [0x1f, 0x43, 0xb6, 0x75];
const TRACKS = [0x16, 0x54, 0xae, 0x6b];
const VOID = [0xec];
const head = (type = "webm") => element(EBML, element([0x42, 0x82], type));
const track = ({ type = 2, codec = "A_OPUS" } = {}) => element([0xae], element([0x83], [type]), element([0x86], codec));
const sound = element(CLUSTER, "sound");
const webm = (...content: Bytes[]) => join(head(), element(SEGMENT, ...content));
/**
 * The leading 0x01 announces a size of eight bytes, and all value bits set mean "unknown". A
 * recorder that writes as it goes can't know the length yet, so the segment reaches to the end of
 * the file.
 */
const openSegment = join(SEGMENT, [0x01, 255, 255, 255, 255, 255, 255, 255]);

test.each<[what: string, file: Bytes]>([
  ["of known length", webm(element(VOID, "-"), element(TRACKS, track()), sound)],
  ["as a recorder leaves it", join(head(), openSegment, element(TRACKS, track()), sound)],
])("a WebM recording %s is taken", (_, file) => {
  expect(isStrictWebmOpus(file)).toBe(true);
});

test.each<[what: string, file: Bytes]>([
  ["of another kind", join(head("matroska"), element(SEGMENT, element(TRACKS, track()), sound))],
  ["with a byte behind it", join(webm(element(TRACKS, track()), sound), [0])],
  ["whose sound comes first", webm(sound, element(TRACKS, track()))],
  ["with a picture only", webm(element(TRACKS, track({ type: 1 })), sound)],
  ["with a second track", webm(element(TRACKS, track(), track({ type: 1 })), sound)],
  ["with other sound", webm(element(TRACKS, track({ codec: "A_VORBIS" })), sound)],
  ["without tracks", webm(element(VOID, "nothing to hear in here"), element(VOID, "-"))],
])("a WebM recording %s is refused", (_, file) => {
  expect(isStrictWebmOpus(file)).toBe(false);
});

test("an element is read by the length that its size is written in", () => {
  const read = (...file: number[]) => readEbmlElement(join(file), 0, file.length);
  // In 0x81 the top bit marks a size of one byte and the other seven bits hold the length 1, so
  // the content runs from 2 to 3.
  expect(read(0xec, 0x81, 9)).toEqual({ id: 0xec, start: 2, end: 3, unknown: false });
  // The same length of 1 written in eight bytes: the content begins at 1 + 8 = 9.
  expect(read(0xec, 0x01, 0, 0, 0, 0, 0, 0, 1, 9)).toEqual({ id: 0xec, start: 9, end: 10, unknown: false });
  // An unknown length ends at the limit handed in, here the 4 bytes of the file.
  expect(read(0xec, 0xff, 9, 9)).toEqual({ id: 0xec, start: 2, end: 4, unknown: true });
  // In turn: content longer than what is left, no size at all, an id without a marker bit in its
  // first byte, an id of five bytes, and a size of 2^53, which is past the integers a number holds
  // exactly.
  for (const broken of [
    [0xec, 0x82, 9],
    [0xec],
    [0, 0x81, 9],
    [0x08, 0, 0, 0, 0, 0x80],
    [0xec, 0x01, 32, 0, 0, 0, 0, 0, 0],
  ])
    expect(read(...broken)).toBeNull();
});

test("a list ends with its 128th element and holds none of open length", () => {
  // An empty element takes two bytes, an id and the size 0, hence the ends 256 and 258.
  const many = (count: number) => join(...Array<number[]>(count).fill([0xec, 0x80]));
  expect(readEbmlChildren(many(128), 0, 256)).toHaveLength(128);
  expect(readEbmlChildren(many(129), 0, 258)).toBeNull();
  expect(readEbmlChildren(join([0xec, 0xff]), 0, 2)).toBeNull();
});
