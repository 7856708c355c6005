import { latin } from "../../core/bytes";
import type { Bytes } from "./wav";

// WebM is a tree of elements: an identifier, a size and the data. Both numbers say in their first byte how long they are.

const MIN_BYTES = 40;
const MAX_BYTES = 2_000_000;
const MAX_HEADER_END = 4_096;
const MAX_TRACKS_END = 131_072;
const MAX_CHILDREN = 128;

const EBML_HEADER = 0x1a45dfa3;
const DOC_TYPE = 0x4282;
const SEGMENT = 0x18538067;
const CLUSTER = 0x1f43b675;
const TRACKS = 0x1654ae6b;
const TRACK_ENTRY = 0xae;
const TRACK_TYPE = 0x83;
const CODEC_ID = 0x86;

interface EbmlElement {
  /** as it stands in the file, with the mark of its length */
  id: number;
  /** where its data begins and ends */
  start: number;
  end: number;
  /** The size was left open, as by a recorder that is still writing: the data runs to the limit. */
  unknown: boolean;
}

/** True for a WebM file whose one track is Opus sound. */
export function isStrictWebmOpus(bytes: Bytes): boolean {
  if (bytes.length < MIN_BYTES || bytes.length > MAX_BYTES) return false;
  const header = readEbmlElement(bytes, 0, bytes.length);
  if (header?.id !== EBML_HEADER || header.unknown || header.end > MAX_HEADER_END) return false;
  if (textOf(bytes, onlyChild(bytes, header, DOC_TYPE)) !== "webm") return false;

  const segment = readEbmlElement(bytes, header.end, bytes.length);
  if (segment?.id !== SEGMENT || segment.end !== bytes.length) return false;
  const track = onlyChild(bytes, findTracks(bytes, segment), TRACK_ENTRY);
  return (
    textOf(bytes, onlyChild(bytes, track, TRACK_TYPE)) === "\x02" &&
    textOf(bytes, onlyChild(bytes, track, CODEC_ID)) === "A_OPUS"
  );
}

/** They stand before the sound itself. */
function findTracks(bytes: Bytes, segment: EbmlElement): EbmlElement | null {
  for (let at = segment.start; at < Math.min(segment.end, MAX_TRACKS_END); ) {
    const element = readEbmlElement(bytes, at, segment.end);
    if (!element || element.unknown || element.id === CLUSTER) return null;
    if (element.id === TRACKS) return element.end <= MAX_TRACKS_END ? element : null;
    at = element.end;
  }
  return null;
}

function onlyChild(bytes: Bytes, parent: EbmlElement | null, id: number): EbmlElement | null {
  const children = parent && readEbmlChildren(bytes, parent.start, parent.end);
  const [child, another] = children?.filter((child) => child.id === id) ?? [];
  return child && !another ? child : null;
}

const textOf = (bytes: Bytes, element: EbmlElement | null) => element && latin(bytes, element.start, element.end);

export function readEbmlChildren(bytes: Bytes, start: number, end: number): EbmlElement[] | null {
  const children: EbmlElement[] = [];
  for (let at = start; at < end; ) {
    const child = readEbmlElement(bytes, at, end);
    if (!child || child.unknown || children.length === MAX_CHILDREN) return null;
    children.push(child);
    at = child.end;
  }
  return children;
}

export function readEbmlElement(bytes: Bytes, position: number, limit: number): EbmlElement | null {
  const id = readNumber(bytes, position, limit, 4);
  const size = id && readNumber(bytes, id.end, limit, 8);
  if (!size) return null;
  const mark = 1n << BigInt(7 * (size.end - id.end));
  const length = size.value - mark;
  const unknown = length === mark - 1n;
  if (!unknown && length > Number.MAX_SAFE_INTEGER) return null;
  const end = unknown ? limit : size.end + Number(length);
  return end > limit ? null : { id: Number(id.value), start: size.end, end, unknown };
}

/** With the mark of its length, which is the first set bit. */
function readNumber(bytes: Bytes, at: number, limit: number, longest: number) {
  const first = bytes[at];
  if (!first || at >= limit) return null;
  const end = at + Math.clz32(first) - 23;
  if (end - at > longest || end > limit) return null;
  return { value: bytes.subarray(at, end).reduce((value, byte) => value * 256n + BigInt(byte), 0n), end };
}
