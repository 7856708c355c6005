/** How loud a recording is from its start to its end. */
export interface Waveform {
  /** `WAVE_BARS` numbers from 0 to 1 */
  peaks: number[];
  /** in seconds */
  duration: number;
}

/**
 * parseWaveform insists on this number, so changing it makes the waveforms stored so far
 * unreadable, and they are decoded again.
 */
export const WAVE_BARS = 44;
const SAMPLES_PER_BAR = 160;
const LEAST_PEAK = 0.08;

export function computeWaveformPeaks(samples: Float32Array, bars = WAVE_BARS): number[] {
  // 100 samples over 44 bars make blocks of 2, and the last 12 belong to no bar. With fewer
  // samples than bars, the later bars stay empty.
  const block = Math.max(1, Math.floor(samples.length / bars));
  const stride = Math.max(1, Math.floor(block / SAMPLES_PER_BAR));
  const levels = Array.from({ length: bars }, (_, bar) => {
    const end = Math.min(samples.length, (bar + 1) * block);
    let squares = 0;
    let count = 0;
    for (let at = bar * block; at < end; at += stride, count++) squares += (samples[at] ?? 0) ** 2;
    return count && Math.sqrt(squares / count);
  });
  // Keeps a silent recording from dividing 0 by 0.
  const loudest = Math.max(0.001, ...levels);
  return levels.map((level) => Math.max(LEAST_PEAK, (level / loudest) ** 0.7));
}

export function serializeWaveform({ peaks, duration }: Waveform): string {
  const digits = peaks.map((peak) => {
    const value = Math.min(255, Math.max(0, Math.round(peak * 255)));
    return value.toString(16).padStart(2, "0");
  });
  return `${Math.max(0, Math.round(duration * 1000))}:${digits.join("")}`;
}

export function parseWaveform(text: string): Waveform | null {
  // Without a match the defaults apply, and the missing digits fail the check of the length below.
  const [, ms = "", digits = ""] = /^([^:]+):((?:[0-9a-f]{2})+)$/.exec(text) ?? [];
  const duration = Number(ms) / 1000;
  // Written as a negation so that NaN is refused too.
  if (digits.length !== WAVE_BARS * 2 || !(duration >= 0 && duration < Number.POSITIVE_INFINITY)) return null;
  return {
    peaks: Array.from({ length: WAVE_BARS }, (_, bar) => parseInt(digits.slice(bar * 2, bar * 2 + 2), 16) / 255),
    duration,
  };
}

/** Stands in until the recording itself is known: the same for the same seed, on every device. */
export function placeholderWaveform(seed: string): number[] {
  let hash = 2_166_136_261;
  for (const letter of seed) hash = Math.imul(hash ^ letter.charCodeAt(0), 16_777_619);
  return Array.from({ length: WAVE_BARS }, (_, bar) => {
    hash = Math.imul(hash ^ (hash >>> 13), 1_274_126_177);
    const arch = Math.sin(((bar + 0.5) / WAVE_BARS) * Math.PI) ** 1.3;
    // Made unsigned first, as the remainder of a negative hash would be negative.
    const chance = ((hash >>> 0) % 1000) / 1000;
    // The square makes high bars rarer, and the arch lowers both ends. In the middle, where arch
    // is about 1, a chance of 0.5 gives 0.12 + 0.22 + 0.18 = 0.52.
    return Math.min(1, Math.max(0.1, 0.12 + chance ** 2 * 0.88 * arch + 0.18 * arch));
  });
}
