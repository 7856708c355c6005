/*
 * Reads a picture's width and height out of the first bytes of its file, so that one with too many
 * pixels is refused before it is decoded. A table keyed by MIME type picks the reader for PNG,
 * JPEG or WebP, and a reader gives nothing for bytes it doesn't recognise. openCheckedImage takes
 * PNG and JPEG alone and measures twice: by the header, then by the decoded bitmap. canvasPoint
 * stands apart from this and maps a pointer to canvas pixels.
 */
import type { PointerEvent } from "react";
import { latin, viewOf } from "../../core/bytes";
import { clampNumber } from "../../core/clampNumber";

export interface Size {
  width: number;
  height: number;
}

const PNG_SIGNATURE = [137, 80, 78, 71, 13, 10, 26, 10];
const PNG_BYTES = 24;
const JPEG_BYTES = 256_000;
const SMALLEST = 24;
const LARGEST = 10_000_000;

/** How large a picture is, by the first bytes of its file. Whatever decodes it may need more memory than a phone has. */
export function readImageHeaderSize(bytes: Uint8Array, type: string): Size | undefined {
  // A type without a reader ends as undefined, just like a header that can't be read or has a side
  // of zero.
  const size = SIZE_OF[type]?.(bytes);
  return size && size.width > 0 && size.height > 0 ? size : undefined;
}

/**
 * The length is tested first, so the later reads stay inside the bytes; 24 are needed because
 * pngSize reads its last four from offset 20.
 */
const isPng = (bytes: Uint8Array): boolean =>
  bytes.length >= PNG_BYTES &&
  PNG_SIGNATURE.every((byte, at) => bytes[at] === byte) &&
  viewOf(bytes).getUint32(8) === 13 &&
  latin(bytes, 12, 16) === "IHDR";

const isJpeg = (bytes: Uint8Array): boolean => bytes[0] === 255 && bytes[1] === 216;

function pngSize(bytes: Uint8Array): Size | undefined {
  const view = viewOf(bytes);
  return isPng(bytes) ? { width: view.getUint32(16), height: view.getUint32(20) } : undefined;
}

const FRAMES = [192, 193, 194];
const ENDS = [217, 218];

function jpegSize(bytes: Uint8Array): Size | undefined {
  if (!isJpeg(bytes)) return undefined;
  const view = viewOf(bytes);
  let at = 2;
  // Walks from segment to segment. With 255 at offset 2, a marker at 3 and a length of 16 at 4,
  // the next turn begins at 4 + 16 = 20, as the length counts its own two bytes.
  while (at + 4 <= bytes.length && bytes[at] === 255) {
    while (bytes[at] === 255) at++;
    const marker = bytes[at++] ?? 0;
    if (ENDS.includes(marker) || at + 2 > bytes.length) return undefined;
    const length = view.getUint16(at);
    if (length < 2 || at + length > bytes.length) return undefined;
    // Height and width take up the bytes from at + 3 to at + 6; the length checks keep both reads
    // inside the segment and the file.
    if (FRAMES.includes(marker) && length >= 8)
      return { height: view.getUint16(at + 3), width: view.getUint16(at + 5) };
    at += length;
  }
}

function webpSize(bytes: Uint8Array): Size | undefined {
  if (bytes.length < 30 || latin(bytes, 0, 4) !== "RIFF" || latin(bytes, 8, 12) !== "WEBP") return undefined;
  const view = viewOf(bytes);
  const kind = latin(bytes, 12, 16);
  // Three bytes, lowest first. The stored number is one less than the side: 255, 3, 0 gives 1023,
  // so the side is 1024.
  const three = (at: number) => view.getUint16(at, true) + view.getUint8(at + 2) * 65_536;
  if (kind === "VP8X") return { width: 1 + three(24), height: 1 + three(27) };
  if (kind === "VP8 " && bytes[23] === 157 && bytes[24] === 1 && bytes[25] === 42)
    return { width: view.getUint16(26, true) & 16_383, height: view.getUint16(28, true) & 16_383 };
  if (kind !== "VP8L" || bytes[20] !== 47) return undefined;
  // Both sides share these four bytes, 14 bits each and less one: the width in the lowest bits,
  // the height right above it.
  const sides = view.getUint32(21, true);
  return { width: 1 + (sides & 16_383), height: 1 + ((sides >>> 14) & 16_383) };
}

const SIZE_OF: Partial<Record<string, (bytes: Uint8Array) => Size | undefined>> = {
  "image/png": pngSize,
  "image/jpeg": jpegSize,
  "image/webp": webpSize,
};

/** Decodes a photo that isn't too large for the phone; fails with "unsupported" or "too-large". Close it when done. */
export async function openCheckedImage(file: File, maxPixels: number): Promise<ImageBitmap> {
  const isKnown = file.type === "image/png" || file.type === "image/jpeg";
  if (!isKnown || file.size < SMALLEST || file.size > LARGEST) throw new Error("unsupported");
  const first = file.slice(0, file.type === "image/png" ? PNG_BYTES : JPEG_BYTES);
  const bytes = new Uint8Array(await first.arrayBuffer());
  if (!(file.type === "image/png" ? isPng(bytes) : isJpeg(bytes))) throw new Error("unsupported");
  const isFine = (size: Size | undefined) =>
    size && size.width * size.height > 0 && size.width * size.height <= maxPixels;
  // A header without a readable size fails here too, also as "too-large", for example a JPEG whose
  // frame lies beyond the slice that was read.
  if (!isFine(readImageHeaderSize(bytes, file.type))) throw new Error("too-large");
  const picture = await createImageBitmap(file).catch(() => {
    throw new Error("unsupported");
  });
  // The header only claims a size, so the bitmap is measured as well. A refused one is closed here
  // because the caller never gets hold of it.
  if (isFine(picture)) return picture;
  picture.close();
  throw new Error("too-large");
}

/** Where a finger is on a canvas, in the canvas's own pixels, however large it is drawn. */
export function canvasPoint({ clientX, clientY, currentTarget }: PointerEvent, width: number, height: number) {
  // The box is in CSS pixels. On a canvas 400 wide but drawn 200 wide, a pointer 50 from its left
  // edge is at x = 100.
  const box = currentTarget.getBoundingClientRect();
  return {
    x: clampNumber(((clientX - box.left) * width) / box.width, 0, width),
    y: clampNumber(((clientY - box.top) * height) / box.height, 0, height),
  };
}
