import { type Bytes, openToolWav, parseToolWav, sampleAt, writeWav } from "../../media/sound/wav";

// What takes seconds on a slow phone: every pixel of a photo, every sample of a recording.

const SAMPLED_PIXELS = 24_000;
const OPAQUE = 200;

const luma = (pixels: Uint8ClampedArray, at: number): number =>
  (54 * (pixels[at] ?? 0) + 183 * (pixels[at + 1] ?? 0) + 19 * (pixels[at + 2] ?? 0) + 128) >> 8;

/**
 * Spreads the light of a photo over the whole range and lifts a dark one, in place. `strength` goes up to 1. A photo without
 * opaque pixels stays as it is.
 */
export function autoLevels(pixels: Uint8ClampedArray, strength: number): boolean {
  if (!(strength > 0 && strength <= 1)) return false;
  const counts = countLumas(pixels);
  const total = counts.reduce((all, count) => all + count, 0);
  if (total === 0) return false;
  const percentile = (share: number): number => {
    let below = 0;
    const found = counts.findIndex((count) => {
      below += count;
      return below >= share * total;
    });
    return found < 0 ? 255 : found;
  };
  const isDark = percentile(0.5) < 118;
  const black = Math.min(percentile(0.02), isDark ? 7 : 36);
  const white = Math.max(percentile(0.98), 155);
  const offsets = Int16Array.from({ length: 256 }, (_, light) => {
    const stretched = Math.min(255, Math.max(0, ((light - black) * 255) / (white - black)));
    const target = isDark ? 255 * (stretched / 255) ** 0.8 : stretched;
    return Math.round((target - light) * strength);
  });
  for (let at = 0; at < pixels.length; at += 4) {
    if (pixels[at + 3] === 0) continue;
    const offset = offsets[luma(pixels, at)] ?? 0;
    for (let color = at; color < at + 3; color++) pixels[color] = (pixels[color] ?? 0) + offset;
  }
  return true;
}

function countLumas(pixels: Uint8ClampedArray): number[] {
  const counts: number[] = Array(256).fill(0);
  const step = 4 * Math.ceil(pixels.length / 4 / SAMPLED_PIXELS);
  for (let at = 0; at < pixels.length; at += step)
    if ((pixels[at + 3] ?? 0) >= OPAQUE) counts[luma(pixels, at)] = (counts[luma(pixels, at)] ?? 0) + 1;
  return counts;
}

/** The same for pixels that come from the page; nothing when they stay as they are. */
export const restorePhoto = (pixels: Uint8ClampedArray<ArrayBuffer>, strength: number) =>
  autoLevels(pixels, strength) ? pixels : undefined;

interface CleanUp {
  /** turns quiet stretches down */
  noise: boolean;
  /** brings the loudest sample to four fifths of what is possible */
  normalize: boolean;
  /** from 0.5 to 2 */
  volume: number;
}

const LOUDEST = 26_214;
const MOST_GAIN = 4;

export function cleanUpWav(bytes: Bytes, { noise, normalize, volume }: CleanUp): Bytes | null {
  if (!parseToolWav(bytes) || !(volume >= 0.5 && volume <= 2)) return null;
  const wav = openToolWav(bytes);
  const { rate, channels, frames } = wav;
  const quieted = new Int16Array(frames * channels);
  let envelope = 0;
  let largest = 0;
  for (let frame = 0, at = 0; frame < frames; frame++) {
    envelope *= 0.997;
    for (let channel = 0; channel < channels; channel++)
      envelope = Math.max(envelope, Math.abs(sampleAt(wav, frame, channel)));
    const gain = noise ? 0.28 + 0.72 * Math.min(1, Math.max(0, (envelope - 180) / 560)) : 1;
    for (let channel = 0; channel < channels; channel++, at++) {
      const sample = Math.round(sampleAt(wav, frame, channel) * gain);
      quieted[at] = sample;
      largest = Math.max(largest, Math.abs(sample));
    }
  }
  const gain = volume * (normalize && largest > 0 ? Math.min(MOST_GAIN, LOUDEST / largest) : 1);
  return writeWav(rate, channels, frames, (frame, channel) => (quieted[frame * channels + channel] ?? 0) * gain);
}

/** In seconds; the peak is from 0 to 1. */
export interface LoudSegment {
  start: number;
  end: number;
  peak: number;
}

/** Finds where a recording is at least as loud as the threshold, from 0.02 to 0.9, by tenths of a second. */
export function findLoudSegments(bytes: Bytes, threshold: number): LoudSegment[] | null {
  if (!parseToolWav(bytes) || !(threshold >= 0.02 && threshold <= 0.9)) return null;
  const wav = openToolWav(bytes);
  const length = Math.round(wav.rate * 0.1);
  const segments: LoudSegment[] = [];
  for (let first = 0; first < wav.frames; first += length) {
    const last = Math.min(wav.frames, first + length);
    let squares = 0;
    for (let frame = first; frame < last; frame++)
      for (let channel = 0; channel < wav.channels; channel++) squares += (sampleAt(wav, frame, channel) / 32_768) ** 2;
    const peak = Math.sqrt(squares / ((last - first) * wav.channels));
    if (peak < threshold) continue;
    const before = segments.at(-1);
    const start = first / wav.rate;
    const end = last / wav.rate;
    if (before?.end === start) Object.assign(before, { end, peak: Math.max(before.peak, peak) });
    else segments.push({ start, end, peak });
  }
  return segments;
}
