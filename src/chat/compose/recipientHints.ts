/*
 * Collects the handles that a file is addressed to, at most eight, with the one from its name
 * first. The MIME type then picks a reader, which walks the PNG chunks or JPEG segments in the
 * first 64 KiB and stops where the picture's data begins. Both readers hand likely pieces to
 * `collect`, whose Set keeps the order of first sight and drops repeats. That covers marks alone:
 * a handle that stands in the name and in a mark is listed once for each source.
 */
import { latin, startsWith, viewOf } from "../../core/bytes";

// Whom a file says it is for: in its name, or in a mark inside a picture.

export interface RecipientHint {
  /** with its "@", in lower case */
  handle: string;
  source: "filename" | "image-marker";
}

export const RECIPIENT_MARKER_KEY = "ZORVA-Recipient";
export const RECIPIENT_MARKER_READ_BYTES = 65_536;
const MAX_HINTS = 8;
const MAX_PARTS = 64;
const MAX_MARKER_LENGTH = 64;

const FILE_NAME = /^zorva-to-(@[a-z0-9_]{1,32})(?=[.\s]|$)/i;
const HANDLE = /^@[a-z0-9_]{1,32}$/i;

export const fileNameRecipientHandle = (name: string): string | undefined => FILE_NAME.exec(name)?.[1]?.toLowerCase();

export function parseMarkerHandle(text: string): string | undefined {
  const handle = text.trim();
  return HANDLE.test(handle) ? handle.toLowerCase() : undefined;
}

const isJpegType = (type: string) => /^image\/jpe?g$/i.test(type);
const isPngType = (type: string) => type === "image/png";

/**
 * Judges by name, size and type without reading the content, so true means that a look is
 * worthwhile, not that a hint is there.
 */
export const mayCarryRecipientHint = ({ name, size, type }: File): boolean =>
  size > 0 && (fileNameRecipientHandle(name) !== undefined || isPngType(type) || isJpegType(type));

/** Never fails: what can't be read says nothing. */
export async function readAttachmentRecipientHints(file: File): Promise<RecipientHint[]> {
  const named = fileNameRecipientHandle(file.name);
  const hints: RecipientHint[] = named ? [{ handle: named, source: "filename" }] : [];
  const readMarkers = isPngType(file.type)
    ? readPngRecipientMarkers
    : isJpegType(file.type)
      ? readJpegRecipientMarkers
      : undefined;
  if (!readMarkers) return hints;
  try {
    const bytes = new Uint8Array(await file.slice(0, RECIPIENT_MARKER_READ_BYTES).arrayBuffer());
    for (const handle of readMarkers(bytes)) hints.push({ handle, source: "image-marker" });
  } catch {
    // The name may still have said something.
  }
  return hints.slice(0, MAX_HINTS);
}

const PNG_SIGNATURE = "\x89PNG\r\n\x1a\n";

/** The marks in text chunks before the picture's data. */
export function readPngRecipientMarkers(bytes: Uint8Array): string[] {
  const view = viewOf(bytes);
  // The length is tested first: the reads in the next line reach up to byte 15 and would throw on
  // a shorter view.
  const isPng = bytes.length >= 26 && startsWith(bytes, PNG_SIGNATURE);
  if (!isPng || view.getUint32(8) !== 13 || latin(bytes, 12, 16) !== "IHDR") return [];
  const handles = new Set<string>();
  let start = 8;
  for (let part = 0; part < MAX_PARTS && start + 12 <= bytes.length; part++) {
    const length = view.getUint32(start);
    const type = latin(bytes, start + 4, start + 8);
    // A chunk is 4 bytes of length, 4 of type, the data and 4 of check sum. For IHDR at 8 with 13
    // bytes of data, `end` is 29 and the next chunk starts at 33.
    const end = start + 8 + length;
    // A length that leads past the bytes read ends the walk before the sum is touched; handles
    // found so far are kept.
    if (end + 4 > bytes.length || type === "IDAT" || type === "IEND") break;
    if (type === "tEXt" && length <= MAX_MARKER_LENGTH && view.getUint32(end) === crc32(bytes.subarray(start + 4, end)))
      collect(handles, bytes.subarray(start + 8, end), "\0");
    start = end + 4;
  }
  return [...handles];
}

const COMMENT = 0xfe;
const START_OF_SCAN = 0xda;
const END_OF_IMAGE = 0xd9;
/**
 * These markers stand alone. Without this test the bytes of the next marker would be taken for a
 * length.
 */
const hasNoLength = (marker: number) => marker === 0x01 || (marker >= 0xd0 && marker <= 0xd7);

/** The marks in comments before the picture's data. */
export function readJpegRecipientMarkers(bytes: Uint8Array): string[] {
  if (!startsWith(bytes, "\xff\xd8\xff")) return [];
  const view = viewOf(bytes);
  const handles = new Set<string>();
  let at = 2;
  for (let part = 0; part < MAX_PARTS && at + 4 <= bytes.length && bytes[at] === 0xff; part++) {
    // Fill bytes of 0xff may stand before a marker. Past the last byte the value is undefined,
    // which ends this loop, and the next line then takes it for the end of the image.
    while (bytes[at] === 0xff) at++;
    const marker = bytes[at++] ?? END_OF_IMAGE;
    if (marker === START_OF_SCAN || marker === END_OF_IMAGE) break;
    if (hasNoLength(marker)) continue;
    // The length includes its own two bytes, so less than 2 can't be right. The 0 for a length
    // that isn't there in full ends the walk by the same test.
    const length = at + 2 <= bytes.length ? view.getUint16(at) : 0;
    if (length < 2 || at + length > bytes.length) break;
    if (marker === COMMENT && length <= MAX_MARKER_LENGTH) collect(handles, bytes.subarray(at + 2, at + length), ":");
    // `at` stands on the length, not on the marker, so this lands right behind the segment.
    at += length;
  }
  return [...handles];
}

/** A mark is the key, a separator and a handle. */
function collect(handles: Set<string>, mark: Uint8Array, separator: string): void {
  const start = RECIPIENT_MARKER_KEY + separator;
  if (!startsWith(mark, start)) return;
  const text = latin(mark, start.length, mark.length);
  // Tested before `parseMarkerHandle` trims, because `trim` would also remove line breaks and
  // no-break spaces and let such a mark pass.
  const handle = /^[\x20-\x7e]*$/.test(text) ? parseMarkerHandle(text) : undefined;
  if (handle) handles.add(handle);
}

/** The check sum of a PNG chunk. */
export function crc32(bytes: Uint8Array): number {
  let sum = -1;
  for (const byte of bytes) {
    sum ^= byte;
    for (let bit = 0; bit < 8; bit++) sum = (sum >>> 1) ^ (sum & 1 ? 0xedb88320 : 0);
  }
  // Bit operations give signed numbers, while `getUint32` gives unsigned ones. Without the shift,
  // a sum with its top bit set, such as 0xae426082 for "IEND", would be negative and match no
  // chunk.
  return ~sum >>> 0;
}
