// What the sounds of the entrances are made with: functions of time, noise, filters and a room.
import { execFileSync } from "node:child_process";
import { mkdtempSync, rmSync, writeFileSync } from "node:fs";
import { tmpdir } from "node:os";
import { join } from "node:path";
import { seeded } from "./forms.mjs";

export const RATE = 48_000;
const { PI, sin, cos, exp, max, min, abs } = Math;

/** The samples of `voice(s)`, called once for each in their order. */
export const record = (seconds, voice) =>
  Float32Array.from({ length: Math.round(seconds * RATE) }, (_, i) => voice(i / RATE));

export const noise = (seed) => {
  const random = seeded(seed);
  return () => random() * 2 - 1;
};

/** A tone whose pitch may change: `pitch(s)` in Hz, `wave(turns)` its form. */
export function tone(pitch, wave = (turns) => sin(2 * PI * turns)) {
  let turns = 0;
  return (s) => {
    turns += pitch(s) / RATE;
    return wave(turns);
  };
}

/** A curve through `[time, value]` points. */
export const curve =
  (...points) =>
  (s) => {
    const next = points.findIndex(([at]) => at > s);
    if (next === 0) return points[0][1];
    if (next < 0) return points.at(-1)[1];
    const [[from, a], [to, b]] = [points[next - 1], points[next]];
    const share = (s - from) / (to - from);
    return a + (b - a) * share * share * (3 - 2 * share);
  };

/** Struck at `at`, then dying away. */
export const struck = (s, at, decay, attack = 0.003) =>
  s < at ? 0 : min(1, (s - at) / attack) * exp(-(s - at) / decay);

/** A filter that may move: "low", "high" or "band", its frequency and its sharpness. */
export function filter(kind, frequency, q = 0.7) {
  const at = typeof frequency === "function" ? frequency : () => frequency;
  let [x1, x2, y1, y2] = [0, 0, 0, 0];
  return (x, s) => {
    const w = (2 * PI * min(at(s), RATE * 0.45)) / RATE;
    const alpha = sin(w) / (2 * q);
    const c = cos(w);
    const [b0, b1, b2] =
      kind === "low"
        ? [(1 - c) / 2, 1 - c, (1 - c) / 2]
        : kind === "high"
          ? [(1 + c) / 2, -1 - c, (1 + c) / 2]
          : [alpha, 0, -alpha];
    const y = (b0 * x + b1 * x1 + b2 * x2 + 2 * c * y1 - (1 - alpha) * y2) / (1 + alpha);
    [x2, x1, y2, y1] = [x1, x, y1, y];
    return y;
  };
}

/** Puts the sound into a hall: `share` of what is heard comes back from its walls, for `seconds`. */
export function hall(samples, share, seconds) {
  const paths = [1557, 1617, 1491, 1422, 1277, 1356].map((length) => ({
    line: new Float32Array(length * 2),
    at: 0,
    dull: 0,
    keep: 10 ** ((-3 * length * 2) / RATE / seconds),
  }));
  return samples.map((dry) => {
    let wet = 0;
    for (const path of paths) {
      const back = path.line[path.at];
      path.dull += 0.45 * (back - path.dull);
      path.line[path.at] = dry + path.dull * path.keep;
      path.at = (path.at + 1) % path.line.length;
      wet += back;
    }
    return dry * (1 - share) + (wet / 3) * share;
  });
}

/** Brings the sound to full strength, lets it end in silence and writes it as Ogg Opus. Needs Debian's opus-tools. */
export function writeSound(path, samples, kilobits) {
  const peak = samples.reduce((most, sample) => max(most, abs(sample)), 0);
  const fade = RATE * 0.15;
  const wave = Buffer.alloc(44 + samples.length * 2);
  wave.write("RIFF", 0);
  wave.writeUInt32LE(wave.length - 8, 4);
  wave.write("WAVEfmt ", 8);
  wave.writeUInt32LE(16, 16);
  wave.writeUInt16LE(1, 20);
  wave.writeUInt16LE(1, 22);
  wave.writeUInt32LE(RATE, 24);
  wave.writeUInt32LE(RATE * 2, 28);
  wave.writeUInt16LE(2, 32);
  wave.writeUInt16LE(16, 34);
  wave.write("data", 36);
  wave.writeUInt32LE(samples.length * 2, 40);
  samples.forEach((sample, i) => {
    const end = min(1, (samples.length - i) / fade);
    wave.writeInt16LE(Math.round((sample / peak) * end * 0.89 * 32767), 44 + i * 2);
  });
  const folder = mkdtempSync(join(tmpdir(), "sound-"));
  try {
    const file = join(folder, "sound.wav");
    writeFileSync(file, wave);
    execFileSync("opusenc", ["--quiet", "--serial", "1", "--bitrate", String(kilobits), file, path]);
  } finally {
    rmSync(folder, { recursive: true });
  }
}
