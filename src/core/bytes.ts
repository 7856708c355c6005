/**
 * Reads bytes as numbers, as one-byte characters or as hex pairs; the view takes over the array's
 * own offset and length, so a subarray isn't read from the start of its whole buffer.
 */
export const viewOf = ({ buffer, byteOffset, byteLength }: Uint8Array): DataView =>
  new DataView(buffer, byteOffset, byteLength);

export const latin = (bytes: Uint8Array, start: number, end: number): string =>
  String.fromCharCode(...bytes.subarray(start, end));

export const startsWith = (bytes: Uint8Array, text: string): boolean => latin(bytes, 0, text.length) === text;

export const hex = (bytes: Uint8Array): string =>
  Array.from(bytes, (byte) => byte.toString(16).padStart(2, "0")).join("");

export const fromHex = (text: string): Uint8Array<ArrayBuffer> =>
  Uint8Array.from(text.match(/../g) ?? [], (pair) => Number.parseInt(pair, 16));
