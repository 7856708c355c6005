import { clampNumber } from "../../core/clampNumber";
import { type Bytes, type OpenWav, openToolWav, sampleAt, writeWav } from "../../media/sound/wav";

// What the sound tools do to whole recordings. It takes seconds on a slow phone.

/** `floor` is how much stays of what is quiet, `reach` how far above the noise it still counts as such. */
const NOISE_LEVELS = {
  mild: { floor: 0.72, reach: 3 },
  balanced: { floor: 0.44, reach: 5 },
  strong: { floor: 0.19, reach: 7 },
};
export type NoiseLevel = keyof typeof NOISE_LEVELS;

const WINDOWS_A_SECOND = 50;
/** Of all windows, this share is taken for pauses between words. */
const PAUSES = 0.15;

export function reduceNoise(bytes: Bytes, level: NoiseLevel): Bytes {
  const wav = openToolWav(bytes);
  const { rate, channels, frames } = wav;
  const { floor, reach } = NOISE_LEVELS[level];
  const length = Math.round(rate / WINDOWS_A_SECOND);
  const levels = Array.from({ length: Math.ceil(frames / length) }, (_, at) =>
    loudness(wav, at * length, Math.min(frames, (at + 1) * length)),
  );
  const noise = [...levels].sort((a, b) => a - b)[Math.floor(levels.length * PAUSES)] ?? 0;
  const threshold = clampNumber(noise * reach, 250, 2_500);
  const gains = levels.map(
    (level) => floor + (1 - floor) * clampNumber((level - 0.6 * threshold) / (1.2 * threshold), 0, 1),
  );
  return writeWav(rate, channels, frames, (frame, channel) => {
    const at = Math.floor(frame / length);
    const gain = gains[at] ?? 1;
    const next = gains[at + 1] ?? gain;
    return sampleAt(wav, frame, channel) * (gain + (next - gain) * (frame / length - at));
  });
}

/** of all channels together, on the 16-bit scale */
function loudness(wav: OpenWav, start: number, end: number): number {
  let squares = 0;
  for (let frame = start; frame < end; frame++)
    for (let channel = 0; channel < wav.channels; channel++) squares += sampleAt(wav, frame, channel) ** 2;
  return Math.sqrt(squares / ((end - start) * wav.channels));
}

const CALM = 1_200;
const CLICK = 26_000;

/** Smooths single samples that stand far out of calm surroundings, and counts them. */
export function repairClicks(bytes: Bytes): { output: Bytes; repaired: number } {
  const wav = openToolWav(bytes);
  let repaired = 0;
  const output = writeWav(wav.rate, wav.channels, wav.frames, (frame, channel) => {
    const sample = sampleAt(wav, frame, channel);
    if (frame < 2 || frame > wav.frames - 3) return sample;
    const before = sampleAt(wav, frame - 1, channel);
    const after = sampleAt(wav, frame + 1, channel);
    const isClick =
      Math.abs(sample - before) >= CLICK &&
      Math.abs(sample - after) >= CLICK &&
      Math.abs(before - after) <= CALM &&
      Math.abs(before - sampleAt(wav, frame - 2, channel)) <= CALM &&
      Math.abs(after - sampleAt(wav, frame + 2, channel)) <= CALM;
    if (!isClick) return sample;
    repaired++;
    return (before + after) / 2;
  });
  return { output, repaired };
}

const TREMBLE_HZ = 37;

/** `strength` goes from 0.25 to 1. */
export function applyVoiceEffect(bytes: Bytes, strength: number): Bytes {
  const wav = openToolWav(bytes);
  if (!(strength >= 0.25 && strength <= 1)) throw new Error("level");
  return writeWav(wav.rate, wav.channels, wav.frames, (frame, channel) => {
    const sample = sampleAt(wav, frame, channel);
    const before = frame > 0 ? sampleAt(wav, frame - 1, channel) : 0;
    const tremble = 0.67 + 0.25 * Math.cos((2 * Math.PI * TREMBLE_HZ * frame) / wav.rate);
    return sample * (1 - strength + strength * tremble) + strength * 0.07 * (sample - before);
  });
}

export interface Finding {
  second: number;
  channel: 1 | 2;
  kind: "step" | "clipped";
}

const MAX_FINDINGS = 24;
const CLIPPED = 32_600;
const STEP = 22_000;
const STEADY = 2_000;

/** Finds where the level jumps between two steady stretches, and where it is cut off at the top. */
export function findIrregularities(bytes: Bytes): Finding[] {
  const wav = openToolWav(bytes);
  const run = Math.max(2, Math.round(wav.rate * 0.002));
  const findings: Finding[] = [];
  for (let channel = 0; channel < wav.channels; channel++) {
    const note = (kind: Finding["kind"], frame: number) =>
      findings.push({ kind, second: frame / wav.rate, channel: channel === 0 ? 1 : 2 });
    let clipped = 0;
    for (let frame = run; frame < wav.frames - run && findings.length < MAX_FINDINGS; frame++) {
      clipped = Math.abs(sampleAt(wav, frame, channel)) >= CLIPPED ? clipped + 1 : 0;
      if (clipped === run) note("clipped", frame - run + 1);
      if (findings.length < MAX_FINDINGS && isStep(wav, frame, channel, run)) {
        note("step", frame);
        frame += run;
        clipped = 0;
      }
    }
  }
  return findings.sort((a, b) => a.second - b.second);
}

function isStep(wav: OpenWav, frame: number, channel: number, run: number): boolean {
  const after = sampleAt(wav, frame, channel);
  const before = sampleAt(wav, frame - 1, channel);
  if (Math.abs(after - before) < STEP) return false;
  const isSteady = (start: number, level: number) => {
    for (let at = start; at < start + run; at++)
      if (Math.abs(sampleAt(wav, at, channel) - level) > STEADY) return false;
    return true;
  };
  return isSteady(frame - run, before) && isSteady(frame, after);
}

/** Both channels as one; silence after the end. */
function monoSampleAt(wav: OpenWav, frame: number): number {
  if (frame >= wav.frames) return 0;
  return wav.channels === 1 ? sampleAt(wav, frame) : (sampleAt(wav, frame) + sampleAt(wav, frame, 1)) / 2;
}

function openBoth(first: Bytes, second: Bytes) {
  const wavs = [openToolWav(first), openToolWav(second)] as const;
  const [{ rate, frames }, other] = wavs;
  if (other.rate !== rate) throw new Error("rate");
  return { wavs, rate, frames: Math.max(frames, other.frames) };
}

/** Two tracks side by side: at a balance of 1 each has an ear of its own, at 0 both stand in the middle. */
export function mixStereo(first: Bytes, second: Bytes, balance: number): Bytes {
  const { wavs, rate, frames } = openBoth(first, second);
  if (!(balance >= 0 && balance <= 1)) throw new Error("balance");
  const angles = [1 - balance, 1 + balance].map((turn) => (turn * Math.PI) / 4);
  const left = angles.map(Math.cos);
  const right = angles.map(Math.sin);
  return writeWav(rate, 2, frames, (frame, channel) => {
    const [one = 0, other = 0] = channel === 0 ? left : right;
    return (monoSampleAt(wavs[0], frame) * one + monoSampleAt(wavs[1], frame) * other) * 0.68;
  });
}

/** One track in front, and up to 0.35 of the other behind it. */
export function mixForeground(first: Bytes, second: Bytes, which: 1 | 2, bleed: number): Bytes {
  const { wavs, rate, frames } = openBoth(first, second);
  if (!(bleed >= 0 && bleed <= 0.35)) throw new Error("bleed");
  const [front, back] = which === 1 ? wavs : [wavs[1], wavs[0]];
  return writeWav(
    rate,
    1,
    frames,
    (frame) => (monoSampleAt(front, frame) + monoSampleAt(back, frame) * bleed) / (1 + bleed),
  );
}
