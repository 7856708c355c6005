/**
 * Computes short sounds sample by sample, so that they need no files. synthCue picks a voice by
 * its kind, feeds it the time and a softened noise, shapes the result and writes it into a buffer.
 * Some voices remember their phase, so each sound gets a new voice and asks it for the samples in
 * order.
 */
const SECONDS = 3.2;
const { PI, sin, exp } = Math;

/** One sample after the other: `s` is its time, `low` a deep noise. */
type Voice = (s: number, low: number) => number;

const notes =
  (frequencies: readonly number[], apart: number, note: (frequency: number, u: number) => number): Voice =>
  (s) =>
    frequencies.reduce((sum, frequency, i) => (s > i * apart ? sum + note(frequency, s - i * apart) : sum), 0);

/** A tone whose pitch changes while it sounds. */
const gliding = (rate: number, pitch: (s: number) => number, voice: (phase: number, low: number) => number): Voice => {
  // The phase is summed up, since multiplying a changing pitch by the time would bend it too far:
  // with 100 + 170 * s, one second in would sound like 440 instead of 270.
  let phase = 0;
  return (s, low) => {
    phase += (2 * PI * pitch(s)) / rate;
    return voice(phase, low);
  };
};

const VOICES: Readonly<Record<string, (rate: number) => Voice>> = {
  royal: () =>
    notes(
      [130.81, 164.81, 196, 261.63],
      0.14,
      (f, u) => (sin(2 * PI * f * u) + 0.28 * sin(4 * PI * f * u)) * exp(-1.15 * u) * 0.14,
    ),
  crystal: () => notes([523.25, 659.25, 783.99, 1046.5], 0.18, (f, u) => sin(2 * PI * f * u) * exp(-4 * u) * 0.19),
  whale: (rate) =>
    gliding(
      rate,
      (s) => 90 + 55 * sin(1.8 * s),
      (phase) => (sin(phase) + 0.24 * sin(2 * phase)) * 0.48,
    ),
  ocean: () => (s, low) => 4 * low + 0.11 * sin(2 * PI * 54 * s),
  rise: (rate) =>
    gliding(
      rate,
      (s) => 100 + 170 * s,
      (phase, low) => 0.26 * sin(phase) + 2.5 * low,
    ),
  dragon: (rate) =>
    gliding(
      rate,
      (s) => 48 + 24 * exp(-s),
      (phase, low) => 0.38 * sin(phase) + 0.13 * sin(3 * phase) + 2.6 * low,
    ),
};

/** Makes a sound of this kind on the phone, the same one every time; nothing for a kind that nobody composed. */
export function synthCue(context: BaseAudioContext, kind: string): AudioBuffer | undefined {
  const rate = context.sampleRate;
  const voice = Object.hasOwn(VOICES, kind) ? VOICES[kind]?.(rate) : undefined;
  if (!voice) return;
  const buffer = context.createBuffer(1, Math.floor(SECONDS * rate), rate);
  const samples = buffer.getChannelData(0);
  // A fixed start makes the noise, and with it the whole sound, repeatable.
  let noise = 734521;
  let low = 0;
  for (let i = 0; i < samples.length; i++) {
    const s = i / rate;
    noise = (Math.imul(noise, 1664525) + 1013904223) >>> 0;
    // Each step takes in 1.5 percent of the new noise, which smooths away the high part.
    low = 0.985 * low + 0.015 * ((noise / 2 ** 32) * 2 - 1);
    // Swells for 0.16 seconds and sinks to nothing at the end, so neither edge clicks; halfway
    // through it stands at about 0.31.
    const envelope = Math.min(1, s / 0.16) * Math.max(0, 1 - s / SECONDS) ** 1.7;
    // However loud the voices add up, the result stays within 0.65 either way.
    samples[i] = Math.tanh(voice(s, low) * envelope) * 0.65;
  }
  return buffer;
}
