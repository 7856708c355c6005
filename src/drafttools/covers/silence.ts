import { type Bytes, parseToolWav, silentWav, WAV_HEADER_BYTES } from "../../media/sound/wav";

/** A copy in which nothing is heard between the two times; nothing when they don't lie in the recording. */
export function silenceWavRange(bytes: Bytes, startMs: number, endMs: number): Bytes | undefined {
  const wav = parseToolWav(bytes);
  if (!wav || !Number.isInteger(startMs) || !Number.isInteger(endMs) || startMs < 0 || endMs <= startMs)
    return undefined;
  const { rate, channels, stride, data, frames } = wav;
  // A recording may end between two milliseconds: its length as people read it is its end.
  if (endMs > Math.ceil((frames * 1000) / rate)) return undefined;
  const first = Math.floor((startMs * rate) / 1000);
  const end = Math.min(frames, Math.ceil((endMs * rate) / 1000));
  const copy = silentWav(rate, channels, frames);
  copy.set(bytes.subarray(data, data + frames * stride), WAV_HEADER_BYTES);
  return copy.fill(0, WAV_HEADER_BYTES + first * stride, WAV_HEADER_BYTES + end * stride);
}
