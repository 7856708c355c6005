import { Bytes } from "./call";

/** What a picture is, by its first bytes; whatever else it says of itself, nothing but a picture goes out. */
export function pictureType(bytes: Uint8Array): string | undefined {
  const begins = (start: string, at = 0) =>
    Buffer.from(bytes.subarray(at, at + start.length)).toString("latin1") === start;
  if (begins("\x89PNG\r\n\x1a\n")) return "image/png";
  if (begins("\xff\xd8\xff")) return "image/jpeg";
  return begins("RIFF") && begins("WEBP", 8) ? "image/webp" : undefined;
}

/** A picture for whoever asks, without an account. Nothing when it is none: a page would read what the app keeps. */
export function openPicture(bytes: Uint8Array | undefined, headers = {}): Bytes | undefined {
  const type = bytes && pictureType(bytes);
  return type ? new Bytes(bytes, type, { ...headers, "x-content-type-options": "nosniff" }) : undefined;
}
