import { latin, viewOf } from "../../core/bytes";
import type { Bytes } from "./wav";

const MIN_BYTES = 47;
const MAX_BYTES = 2_000_000;
const PAGE_HEADER_BYTES = 27;
const OPUS_HEADER_BYTES = 19;
/** The position counts samples at 48,000 Hz: a minute, and what a recorder lets run before and after it. */
const MAX_POSITION = 2_946_000n;
/** no packet ends on the page */
const NO_POSITION = 2n ** 64n - 1n;

const CONTINUES = 1;
const BEGINS = 2;
const ENDS = 4;

interface Page {
  flags: number;
  position: bigint;
  stream: number;
  index: number;
  segments: number;
  payload: Bytes;
  end: number;
}

/**
 * True for one short Opus recording that is well formed throughout, so that the platform's decoder never meets another.
 */
export function isStrictOggOpus(bytes: Bytes): boolean {
  if (bytes.length < MIN_BYTES || bytes.length > MAX_BYTES) return false;
  const view = viewOf(bytes);
  let first: Page | undefined;
  let last: Page | undefined;
  let position = -1n;
  for (let count = 0; !last || last.end < bytes.length; count++) {
    const page = readPage(view, bytes, last?.end ?? 0);
    if (!page || (last && last.flags & ENDS) || page.index !== count) return false;
    first ??= page;
    if (page === first ? !opensOpus(page) : page.stream !== first.stream || page.flags & BEGINS) return false;
    if (page.position !== NO_POSITION) {
      if (page.position < position || page.position > MAX_POSITION) return false;
      position = page.position;
    } else if (page.flags & ENDS) return false;
    last = page;
  }
  return Boolean(last.flags & ENDS) && last.index >= 2 && position > 0n;
}

function readPage(view: DataView, bytes: Bytes, at: number): Page | null {
  if (bytes.length - at < PAGE_HEADER_BYTES || latin(bytes, at, at + 4) !== "OggS" || bytes[at + 4] !== 0) return null;
  const flags = view.getUint8(at + 5);
  if (flags > (CONTINUES | BEGINS | ENDS)) return null;
  const segments = view.getUint8(at + 26);
  const start = at + PAGE_HEADER_BYTES + segments;
  const end = bytes.subarray(at + PAGE_HEADER_BYTES, start).reduce((sum, length) => sum + length, start);
  if (end > bytes.length) return null;
  return {
    flags,
    position: view.getBigUint64(at + 6, true),
    stream: view.getUint32(at + 14, true),
    index: view.getUint32(at + 18, true),
    segments,
    payload: bytes.subarray(start, end),
    end,
  };
}

function opensOpus({ flags, segments, payload }: Page): boolean {
  if (flags !== BEGINS || segments !== 1 || payload.length !== OPUS_HEADER_BYTES) return false;
  const [version, channels, mapping] = [payload[8], payload[9], payload[18]];
  return latin(payload, 0, 8) === "OpusHead" && version === 1 && (channels === 1 || channels === 2) && mapping === 0;
}

/** The bytes of a chosen file, or nothing when it is no such recording. */
export async function loadOggOpusFile(file: File): Promise<Bytes | null> {
  if (!/\.(ogg|opus)$/i.test(file.name) || file.size < MIN_BYTES || file.size > MAX_BYTES) return null;
  const bytes = new Uint8Array(await file.arrayBuffer());
  return isStrictOggOpus(bytes) ? bytes : null;
}
