// Each start of the phone's app opens megabytes of these texts: plain loops take a tenth of the time that iterators do.

const PIECE = 0x8000;

export function bytesToBase64(bytes: Uint8Array): string {
  let text = "";
  for (let at = 0; at < bytes.length; at += PIECE) {
    // One call takes only so many arguments. As a list they need no iterator.
    const piece = bytes.subarray(at, at + PIECE) as unknown as number[];
    text += String.fromCharCode.apply(undefined, piece);
  }
  return btoa(text);
}

export function base64ToBytes(text: string): Uint8Array<ArrayBuffer> {
  const characters = atob(text);
  const bytes = new Uint8Array(characters.length);
  for (let at = 0; at < bytes.length; at++) bytes[at] = characters.charCodeAt(at);
  return bytes;
}
