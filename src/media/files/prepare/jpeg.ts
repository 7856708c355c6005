/*
 * Walks a JPEG marker by marker and leaves out whole segments, so the coded picture is not
 * touched. readJpegSegments finds where the segments begin and end; jpegWithoutMetadata filters
 * that list, cuts views out of the given bytes and adds a small new Exif segment when the old one
 * told a turn. Bytes behind the end marker belong to no segment and so drop out. A walk that
 * doesn't reach the end marker gives null.
 */
import { startsWith, viewOf } from "../../../core/bytes";

interface JpegSegment {
  marker: number;
  start: number;
  /** where its data begins, after marker and length */
  data: number;
  /** behind the data; for a scan behind the picture's data that follows it */
  end: number;
}

const SOI = 0xd8;
const EOI = 0xd9;
const SOS = 0xda;
const APP0 = 0xe0;
const APP1 = 0xe1;
const APP2 = 0xe2;
const APP14 = 0xee;
const APP15 = 0xef;
const COMMENT = 0xfe;

const EXIF = "Exif\0\0";
const ORIENTATION = 274;

const isRestart = (marker: number) => marker >= 0xd0 && marker <= 0xd7;
const isJpeg = (bytes: Uint8Array) => bytes[0] === 0xff && bytes[1] === SOI && bytes[2] === 0xff;

/** Nothing when the picture is cut off or isn't one. `trailer`: where the bytes behind the picture begin. */
export function readJpegSegments(bytes: Uint8Array): { segments: JpegSegment[]; trailer: number } | null {
  if (!isJpeg(bytes)) return null;
  const segments: JpegSegment[] = [{ marker: SOI, start: 0, data: 2, end: 2 }];
  let at = 2;
  while (bytes[at] === 0xff) {
    const start = at;
    while (bytes[at] === 0xff) at++;
    const marker = bytes[at++];
    if (marker === undefined) return null;
    // These markers stand alone: reading a length here would take the bytes of what follows for
    // one.
    if (marker === EOI || isRestart(marker) || marker === 0x01) {
      segments.push({ marker, start, data: at, end: at });
      if (marker === EOI) return { segments, trailer: at };
      continue;
    }
    // The length counts its own two bytes but not the marker: 00 05 means three bytes of data.
    // Bytes missing at the end read as 0, and the check below then refuses the picture.
    const length = ((bytes[at] ?? 0) << 8) | (bytes[at + 1] ?? 0);
    const data = at + 2;
    at += length;
    if (length < 2 || at > bytes.length) return null;
    if (marker === SOS) at = scanEnd(bytes, at);
    segments.push({ marker, start, data, end: at });
  }
  return null;
}

/** The next marker behind a scan's data, in which FF only stands before 00 and restart markers. */
function scanEnd(bytes: Uint8Array, from: number): number {
  let at = bytes.indexOf(0xff, from);
  while (at >= 0) {
    const next = bytes[at + 1];
    if (next === undefined) break;
    if (next !== 0 && next !== 0xff && !isRestart(next)) return at;
    // After FF FF the second FF may itself begin the marker, so the search moves by one; otherwise
    // it skips the pair.
    at = bytes.indexOf(0xff, next === 0xff ? at + 1 : at + 2);
  }
  return bytes.length;
}

/** Keeps what the picture needs to look the same. */
export function keepJpegSegment(bytes: Uint8Array, { marker, data, end }: JpegSegment): boolean {
  const begins = (text: string) => startsWith(bytes.subarray(data, end), text);
  if (marker === APP0) return begins("JFIF\0");
  if (marker === APP2) return begins("ICC_PROFILE\0");
  if (marker === APP14) return begins("Adobe");
  return marker !== COMMENT && !(marker >= APP0 && marker <= APP15);
}

/** How the picture is to be turned, 1 to 8; 1 leaves it. */
export function jpegOrientation(bytes: Uint8Array): number {
  for (const { marker, data, end } of readJpegSegments(bytes)?.segments ?? []) {
    if (marker !== APP1 || !startsWith(bytes.subarray(data, end), EXIF)) continue;
    const value = readTiffTag(bytes.subarray(data + EXIF.length, end), ORIENTATION) ?? 1;
    return value >= 1 && value <= 8 ? value : 1;
  }
  return 1;
}

const SHORT = 3;
const LONG = 4;

export function readTiffTag(tiff: Uint8Array, tag: number): number | null {
  const isLittle = startsWith(tiff, "II");
  if (tiff.length < 8 || !(isLittle || startsWith(tiff, "MM"))) return null;
  const view = viewOf(tiff);
  const short = (at: number) => (at + 2 <= tiff.length ? view.getUint16(at, isLittle) : -1);
  const long = (at: number) => (at + 4 <= tiff.length ? view.getUint32(at, isLittle) : -1);

  const directory = long(4);
  // A directory past the end gives a count of -1, so the loop below doesn't run and the answer is
  // null.
  const count = short(directory);
  if (directory < 8 || count > 1_000) return null;
  for (let entry = directory + 2; entry < directory + 2 + count * 12; entry += 12) {
    if (short(entry) !== tag) continue;
    const type = short(entry + 2);
    // A SHORT fills the first two of the four value bytes. Read as a LONG in MM order, 6 would
    // come out as 393216.
    if (type === SHORT) return short(entry + 8);
    return type === LONG ? long(entry + 8) : null;
  }
  return null;
}

/** An Exif segment that holds nothing but the orientation. */
export function orientationExifSegment(orientation: number): Uint8Array<ArrayBuffer> {
  // The length 0x22 is 34: 2 for itself, 6 for the Exif name, 8 for the TIFF header, 2 for the
  // entry count, 12 for the entry and 4 for the empty link to a next directory.
  return Uint8Array.of(
    ...[0xff, APP1, 0x00, 0x22, 0x45, 0x78, 0x69, 0x66, 0x00, 0x00],
    ...[0x4d, 0x4d, 0x00, 0x2a, 0x00, 0x00, 0x00, 0x08, 0x00, 0x01],
    ...[0x01, 0x12, 0x00, SHORT, 0x00, 0x00, 0x00, 0x01, 0x00, orientation, 0x00, 0x00],
    ...[0x00, 0x00, 0x00, 0x00],
  );
}

export function jpegWithoutMetadata(bytes: Uint8Array<ArrayBuffer>): Uint8Array<ArrayBuffer>[] | null {
  const read = readJpegSegments(bytes);
  if (!read) return null;
  const kept = read.segments.filter((segment) => keepJpegSegment(bytes, segment));
  const pieces = kept.map(({ start, end }) => bytes.subarray(start, end));
  const orientation = jpegOrientation(bytes);
  // `pieces` and `kept` share their indexes until here. The new segment goes behind the start
  // marker, or behind JFIF where that comes next, since JFIF is to stand first.
  if (orientation !== 1) pieces.splice(kept[1]?.marker === APP0 ? 2 : 1, 0, orientationExifSegment(orientation));
  return pieces;
}
