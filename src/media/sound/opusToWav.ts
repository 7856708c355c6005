/*
 * Decodes a compressed recording at 16,000 Hz, mixes it down to one channel and writes it as a WAV
 * file. Ogg input passes the strict check first; other callers go straight to the decoding and
 * must have checked their bytes themselves.
 */
import { decodeSound } from "./decode";
import { MAX_SPEECH_FRAMES, SPEECH_RATE } from "./mono16k";
import { isStrictOggOpus } from "./oggOpus";
import { type Bytes, toInt16, writeWav } from "./wav";

/** A recording as the speech engine takes it. Check the bytes first: they go to the platform's decoder as they are. */
export async function decodeOpusToWav16k(bytes: Bytes, signal: AbortSignal): Promise<Bytes> {
  signal.throwIfAborted();
  const sound = await decodeSound(bytes.slice().buffer, SPEECH_RATE);
  // Decoding can't be interrupted, so an abort in the meantime shows only here.
  signal.throwIfAborted();
  const { length, numberOfChannels } = sound;
  if (length === 0 || length > MAX_SPEECH_FRAMES || sound.sampleRate !== SPEECH_RATE || numberOfChannels > 2)
    throw new Error("compressed-duration");
  const one = sound.getChannelData(0);
  // With one channel this is channel 0 again, and the mean leaves its samples as they are.
  const other = sound.getChannelData(numberOfChannels - 1);
  return writeWav(SPEECH_RATE, 1, length, (frame) => toInt16(((one[frame] ?? 0) + (other[frame] ?? 0)) / 2));
}

export async function convertOggOpusToWav16k(bytes: Bytes, signal: AbortSignal): Promise<Bytes> {
  signal.throwIfAborted();
  if (!isStrictOggOpus(bytes)) throw new Error("invalid-ogg");
  return decodeOpusToWav16k(bytes, signal);
}
