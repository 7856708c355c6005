import { readEbmlChildren, readEbmlElement } from "./webmOpus";

const SEGMENT = 0x18538067;
const INFO = 0x1549a966;
const DURATION = 0x4489;
const TIMESTAMP_SCALE = 0x2ad7b1;
/** what stands before the first picture and sound */
const HEAD_BYTES = 4_096;
const MS_IN_NS = 1_000_000;

/**
 * A recorder writes before it knows how long the recording becomes, and without its length nobody can seek in it. This
 * writes the length into the header of a recorded WebM; anything else comes back as it is.
 */
export async function withLength(recording: Blob, seconds: number): Promise<Blob> {
  const head = new Uint8Array(await recording.slice(0, HEAD_BYTES).arrayBuffer());
  const info = findInfo(head);
  if (!info || !(seconds > 0)) return recording;
  const children = readEbmlChildren(head, info.start, info.end) ?? [];
  if (children.some(({ id }) => id === DURATION)) return recording;

  const scale = children.find(({ id }) => id === TIMESTAMP_SCALE);
  const unit = scale ? head.subarray(scale.start, scale.end).reduce((sum, byte) => sum * 256 + byte, 0) : MS_IN_NS;
  // Eight bytes each: the length as a float, and the new size of the element that holds it.
  const length = new DataView(new ArrayBuffer(11));
  length.setUint16(0, DURATION);
  length.setUint8(2, 0x88);
  length.setFloat64(3, (seconds * 1_000 * MS_IN_NS) / unit);
  const opening = new DataView(new ArrayBuffer(12));
  opening.setUint32(0, INFO);
  opening.setBigUint64(4, (1n << 56n) + BigInt(info.end - info.start + length.byteLength));
  return new Blob(
    [
      head.subarray(0, info.position),
      opening.buffer,
      length.buffer,
      head.subarray(info.start),
      recording.slice(head.length),
    ],
    { type: recording.type },
  );
}

/** Only of a recording whose whole size was left open: in a finished file every place is counted from its start. */
function findInfo(head: Uint8Array<ArrayBuffer>) {
  const header = readEbmlElement(head, 0, head.length);
  const segment = header && readEbmlElement(head, header.end, head.length);
  if (segment?.id !== SEGMENT || !segment.unknown) return undefined;
  for (let position = segment.start; position < head.length; ) {
    const element = readEbmlElement(head, position, head.length);
    if (!element || element.unknown) return undefined;
    if (element.id === INFO) return { ...element, position };
    position = element.end;
  }
  return undefined;
}
