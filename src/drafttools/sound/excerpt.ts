import { type Bytes, openToolWav, silentWav, WAV_HEADER_BYTES } from "../../media/sound/wav";

/** What lies between two moments, in seconds. Fails with "range" when they don't lie in the recording. */
export function cutExcerpt(bytes: Bytes, start: number, end: number): Bytes {
  const { rate, channels, stride, data, frames } = openToolWav(bytes);
  // A recording may end between two milliseconds: the next whole one is its end, too.
  if (!(start >= 0 && start < end && end * 1000 <= Math.ceil((frames * 1000) / rate))) throw new Error("range");
  const first = Math.floor(start * rate);
  const last = Math.min(frames, Math.ceil(end * rate));
  const excerpt = silentWav(rate, channels, last - first);
  excerpt.set(bytes.subarray(data + first * stride, data + last * stride), WAV_HEADER_BYTES);
  return excerpt;
}
