import { latin, startsWith, viewOf } from "../../../core/bytes";
import { jpegWithoutMetadata } from "./jpeg";

// Takes the place, the camera and every other note out of a picture by leaving out whole byte ranges. The picture
// itself is never decoded, so it stays exactly as it was.

interface Chunk {
  type: string;
  start: number;
  end: number;
}

/** Views into the picture's own bytes, so that a large one is not copied in memory. */
type Pieces = Uint8Array<ArrayBuffer>[];

const PNG_DROPPED_CHUNKS = new Set(["eXIf", "tEXt", "zTXt", "iTXt", "tIME"]);
const WEBP_DROPPED_CHUNKS = new Set(["EXIF", "XMP "]);
/** the bits by which a WebP announces Exif and XMP chunks */
const WEBP_NOTES = 0x08 | 0x04;

export function sniffImageKind(bytes: Uint8Array): "jpeg" | "png" | "webp" | undefined {
  if (startsWith(bytes, "\xff\xd8\xff")) return "jpeg";
  if (bytes.length >= 8 && startsWith(bytes, "\x89PNG")) return "png";
  if (startsWith(bytes, "RIFF") && latin(bytes, 8, 12) === "WEBP") return "webp";
  return undefined;
}

/** Nothing for a picture that can't be read. */
export function stripImageMetadata(bytes: Uint8Array<ArrayBuffer>): Uint8Array<ArrayBuffer> | null {
  const pieces = withoutMetadata(bytes);
  if (!pieces) return null;
  const joined = new Uint8Array(lengthOf(pieces));
  let at = 0;
  for (const piece of pieces) {
    joined.set(piece, at);
    at += piece.length;
  }
  return joined;
}

export async function stripFileMetadata(file: File): Promise<File | null> {
  try {
    const pieces = withoutMetadata(new Uint8Array(await file.arrayBuffer()));
    return pieces && new File(pieces, file.name, { type: file.type, lastModified: file.lastModified });
  } catch {
    return null;
  }
}

function withoutMetadata(bytes: Uint8Array<ArrayBuffer>): Pieces | null {
  switch (sniffImageKind(bytes)) {
    case "jpeg":
      return jpegWithoutMetadata(bytes);
    case "png":
      return pngWithoutMetadata(bytes);
    case "webp":
      return webpWithoutMetadata(bytes);
    default:
      return null;
  }
}

function pngWithoutMetadata(bytes: Uint8Array<ArrayBuffer>): Pieces | null {
  const chunks = readPngChunks(bytes);
  if (!chunks) return null;
  const kept = chunks.filter(({ type }) => !PNG_DROPPED_CHUNKS.has(type));
  return [bytes.subarray(0, 8), ...kept.map(({ start, end }) => bytes.subarray(start, end))];
}

function webpWithoutMetadata(bytes: Uint8Array<ArrayBuffer>): Pieces | null {
  const chunks = readRiffChunks(bytes);
  if (!chunks) return null;
  const kept = chunks
    .filter(({ type }) => !WEBP_DROPPED_CHUNKS.has(type))
    .map(({ type, start, end }) => (type === "VP8X" ? unannounced(bytes, start, end) : bytes.subarray(start, end)));
  const header = bytes.slice(0, 12);
  viewOf(header).setUint32(4, 4 + lengthOf(kept), true);
  return [header, ...kept];
}

function unannounced(bytes: Uint8Array<ArrayBuffer>, start: number, end: number): Uint8Array<ArrayBuffer> {
  const chunk = bytes.slice(start, end);
  if (chunk.length > 8) chunk[8] = (chunk[8] ?? 0) & ~WEBP_NOTES;
  return chunk;
}

/** Up to the end chunk; nothing when there is none. */
export function readPngChunks(bytes: Uint8Array): Chunk[] | null {
  const chunks: Chunk[] = [];
  const view = viewOf(bytes);
  for (let start = 8; start + 12 <= bytes.length; ) {
    const end = start + 12 + view.getUint32(start);
    if (end > bytes.length) return null;
    const type = latin(bytes, start + 4, start + 8);
    chunks.push({ type, start, end });
    if (type === "IEND") return chunks;
    start = end;
  }
  return null;
}

export function readRiffChunks(bytes: Uint8Array): Chunk[] | null {
  const chunks: Chunk[] = [];
  const view = viewOf(bytes);
  for (let start = 12; start + 8 <= bytes.length; ) {
    const size = view.getUint32(start + 4, true);
    const dataEnd = start + 8 + size;
    if (dataEnd > bytes.length) return null;
    // An odd chunk has one byte of padding, which some writers leave out at the end of the file.
    const end = Math.min(bytes.length, dataEnd + (size % 2));
    chunks.push({ type: latin(bytes, start, start + 4), start, end });
    start = end;
  }
  return chunks;
}
const lengthOf = (pieces: Uint8Array[]) => pieces.reduce((length, piece) => length + piece.length, 0);
