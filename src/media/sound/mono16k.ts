import { type Bytes, type OpenWav, openWav, sampleAt, writeWav } from "./wav";

export const SPEECH_RATE = 16_000;
export const MAX_SPEECH_FRAMES = SPEECH_RATE * 60;
/** a minute with room for what a recorder notes beside it */
const MAX_UNTOUCHED_BYTES = 1_924_096;

/** A recording as the speech engine takes it: one channel at 16,000 Hz. One that is so already stays untouched. */
export function toMono16k(bytes: Bytes): Bytes {
  const wav = openWav(bytes);
  const { channels, rate, frames } = wav;
  if (channels === 1 && rate === SPEECH_RATE && bytes.length <= MAX_UNTOUCHED_BYTES) return bytes;
  const length = Math.floor((frames * SPEECH_RATE) / rate);
  if (length === 0 || length > MAX_SPEECH_FRAMES) throw new Error("duration");
  const step = rate / SPEECH_RATE;
  const valueAt = step > 1 ? meanOver : between;
  return writeWav(SPEECH_RATE, 1, length, (frame) => valueAt(wav, frame * step, step));
}

/** Both channels as one. After the end its last frame goes on. */
function monoAt(wav: OpenWav, frame: number): number {
  const known = Math.min(frame, wav.frames - 1);
  return wav.channels === 1 ? sampleAt(wav, known) : (sampleAt(wav, known) + sampleAt(wav, known, 1)) / 2;
}

/** On the line between the two frames beside the place. */
function between(wav: OpenWav, place: number): number {
  const frame = Math.floor(place);
  const share = place - frame;
  return monoAt(wav, frame) * (1 - share) + monoAt(wav, frame + 1) * share;
}

/** Every frame counts by how much of it lies in the span. */
function meanOver(wav: OpenWav, start: number, length: number): number {
  const end = Math.min(start + length, wav.frames);
  let sum = 0;
  for (let frame = Math.floor(start); frame < end; frame++)
    sum += monoAt(wav, frame) * (Math.min(frame + 1, end) - Math.max(frame, start));
  return sum / (end - start);
}
