// Makes the sounds of the entrances: node scripts/entrances/sounds.mjs [roar …]
import { statSync } from "node:fs";
import { curve, filter, hall, noise, record, struck, tone, writeSound } from "./sound.mjs";

const { PI, sin, exp, max, min, tanh } = Math;
const sum = (list, each) => list.reduce((total, item, i) => total + each(item, i), 0);

/** A brass note: the louder, the brighter. */
function brass(frequency, from, length, strength = 1) {
  // The loudness over the note's life: silent at `from`, full after 45 ms, easing off while held,
  // and back to silence.
  const blown = curve(
    [from, 0],
    [from + 0.045, 1],
    [from + 0.16, 0.8],
    [from + length - 0.09, 0.75],
    [from + length, 0],
  );
  // Three players a hair apart, so that 392 Hz sounds as about 390.9, 392 and 393.2 and beats.
  // Each starts 2% flat and gains its vibrato over half a second. The wave hands back the bare
  // count of turns, from which the harmonics are built below.
  const players = [0.9972, 1, 1.0031].map((out) =>
    tone(
      (s) =>
        frequency * out * (1 - 0.02 * exp(-(s - from) / 0.025)) * (1 + 0.0035 * sin(34 * s) * min(1, (s - from) * 2)),
      (turns) => turns,
    ),
  );
  return (s) => {
    const loud = blown(s) * strength;
    // Before its start the note must not touch its players: exp in their pitch is huge for times
    // before `from` and would throw off their count of turns.
    if (loud <= 0) return 0;
    return sum(players, (player) => {
      const turns = player(s);
      let note = 0;
      // The exponent grows with h, so a quiet note loses its upper harmonics first: at loud 0.5
      // the first keeps 0.5 ** 0.82, about 0.57, and the twelfth 0.5 ** 3.24, about 0.11.
      for (let h = 1; h <= 12; h++) note += (sin(2 * PI * turns * h) * loud ** (0.6 + h * 0.22)) / h ** 0.75;
      return note * loud;
    });
  };
}

/**
 * Each key is both the word on the command line and the name of the file. The values are
 * functions, so only the wanted sounds are computed.
 */
const SOUNDS = {
  fanfare() {
    // a call of three short notes, and the chord that answers it
    const notes = [
      ...[0, 0.17, 0.34].flatMap((at) => [brass(392, at, 0.15, 0.85), brass(261.63, at, 0.15, 0.7)]),
      ...[261.63, 329.63, 392, 523.25].map((f) => brass(f, 0.53, 0.46, 0.9)),
      ...[349.23, 440, 523.25].map((f) => brass(f, 1.02, 0.3, 0.85)),
      ...[196, 392, 493.88, 587.33, 783.99].map((f) => brass(f, 1.35, 1.25, 1)),
    ];
    // The hall gives back as many samples as it gets, so the recording runs past the last note,
    // which ends at 2.6 seconds, to leave room for the echo.
    return hall(
      record(3.4, (s) => sum(notes, (note) => note(s))),
      0.32,
      1.7,
    );
  },

  door() {
    const dust = noise(3);
    const low = filter("low", 460, 0.8);
    const grit = filter("band", 620, 0.9);
    const moved = curve([0, 0], [0.1, 1], [1.5, 0.85], [1.85, 0]);
    // the hinge sticks and slips
    const hinge = tone(curve([0.1, 46], [0.7, 74], [1.2, 58], [1.8, 88]), (turns) => 1 - 2 * (turns % 1));
    const creaks = [310, 540, 890].map((f) => filter("band", (s) => f * (1 + 0.08 * sin(2.6 * s)), 11));
    // max holds the pitch at 94 Hz until the slam at 1.82, from where it drops towards 44. Without
    // it exp would be enormous at the start.
    const thud = tone((s) => 44 + 50 * exp(-max(0, s - 1.82) / 0.05));
    return hall(
      record(3, (s) => {
        const grain = dust();
        const stone = low(grain, s) * 2.8 * (0.75 + 0.25 * sin(2 * PI * 11 * s)) + grit(grain, s) * 0.5;
        // A tone moves on by one sample at each call, so it is asked once here and its value goes
        // to all three creaks.
        const slip = hinge(s);
        const creak = sum(creaks, (ring, i) => ring(slip, s) / (i + 1)) * 1.5;
        return (stone + creak) * moved(s) + thud(s) * struck(s, 1.82, 0.22) + grain * struck(s, 1.82, 0.05) * 0.6;
      }),
      0.28,
      1.5,
    );
  },

  rumble: () =>
    throat({
      seconds: 1.7,
      pitch: curve([0, 38], [0.8, 47], [1.7, 34]),
      loud: curve([0, 0], [0.35, 1], [1.2, 0.8], [1.65, 0]),
      open: 0.25,
      breath: 0.5,
      seed: 5,
    }),

  roar: () =>
    throat({
      seconds: 2.5,
      pitch: curve([0, 82], [0.28, 148], [0.75, 132], [1.4, 92], [2.2, 58]),
      loud: curve([0, 0], [0.16, 0.9], [0.45, 1], [1.1, 0.85], [1.75, 0.4], [2.35, 0]),
      open: 1,
      breath: 1,
      seed: 9,
    }),

  hooves() {
    const ground = noise(21);
    const clop = filter("band", 760, 2.4);
    const click = filter("band", 1900, 1.6);
    const beats = [];
    // three hooves close together, then all four in the air
    for (let stride = 0; stride < 5; stride++)
      for (const [i, late] of [0, 0.105, 0.2].entries())
        beats.push({
          at: 0.03 + stride * 0.44 + late,
          hard: [0.7, 0.8, 1][i] * (1 - 0.06 * stride),
          f: [96, 88, 74][i],
        });
    return hall(
      record(2.5, (s) => {
        const grain = ground();
        const hit = sum(beats, ({ at, hard }) => hard * struck(s, at, 0.018, 0.001));
        const body = sum(beats, ({ at, hard, f }) => {
          // The phase is written out rather than summed by a tone, so each hoof starts at zero.
          // Its pitch begins 0.9 / 0.012 = 75 Hz above f, 171 for 96, and soon settles. After 0.3
          // seconds about a thousandth is left, and the beat is skipped.
          const u = s - at;
          return u < 0 || u > 0.3
            ? 0
            : hard * sin(2 * PI * (f * u + 3 * (1 - exp(-u / 0.012)) * 0.3)) * struck(s, at, 0.045);
        });
        return body * 0.5 + clop(grain * hit, s) * 7 + click(grain * hit, s) * 2.6;
      }),
      0.14,
      0.7,
    );
  },

  waves() {
    const water = noise(31);
    const spray = noise(32);
    // One wave lasts 2.7 seconds, rising from 0.35 to 1 at its middle and back. The foam asks 0.25
    // seconds late, so its first times are negative; the clamp holds those at 0.35.
    const swell = (s) => 0.35 + 0.65 * sin(PI * min(1, max(0, (s % 2.7) / 2.7))) ** 2;
    const deep = filter("low", (s) => 260 + 500 * swell(s), 0.6);
    const foam = filter("band", (s) => 1500 + 1700 * swell(s - 0.25), 0.7);
    return record(5.2, (s) => {
      return (deep(water(), s) * 1.6 + foam(spray(), s) * 0.55 * swell(s - 0.25) ** 2) * swell(s) * min(1, s / 0.3);
    });
  },

  horn() {
    const blown = curve([0, 0], [0.14, 1], [1.5, 0.95], [1.85, 0]);
    const air = noise(41);
    const hiss = filter("band", 900, 0.8);
    const pipes = [98, 146.83, 196.4].map((f) =>
      tone(
        (s) => f * (1 - 0.05 * exp(-s / 0.06)) * (1 - 0.03 * max(0, s - 1.5)),
        (turns) => sum([1, 2, 3, 4, 5, 6, 7], (h) => sin(2 * PI * h * turns) / h ** 1.15),
      ),
    );
    return hall(
      record(3.2, (s) => (sum(pipes, (pipe) => tanh(pipe(s) * 1.3)) + hiss(air(), s) * 0.4) * blown(s)),
      0.36,
      2,
    );
  },

  whoosh() {
    const air = noise(51);
    const nearer = curve([0, 0], [0.9, 0.3], [1.75, 1], [1.98, 0.9], [2.2, 0]);
    const rush = filter("band", curve([0, 380], [1.2, 700], [1.85, 2100], [2.2, 700]), 1.3);
    const roar = filter("low", 240, 0.8);
    const crackle = noise(52);
    return record(2.25, (s) => {
      const grain = air();
      const spark = crackle();
      // Only noise beyond 0.9985 becomes a spark: if its values are evenly spread, that is 0.15%
      // of 48,000, about 72 a second.
      return (rush(grain, s) * 1.9 + roar(grain, s) * 2.2 + (Math.abs(spark) > 0.9985 ? spark * 0.7 : 0)) * nearer(s);
    });
  },

  boom() {
    const blast = noise(61);
    const body = filter("low", (s) => 320 + 4600 * exp(-s / 0.3), 0.7);
    const fall = tone((s) => 31 + 78 * exp(-s / 0.14));
    const rubble = noise(62);
    const stones = filter("band", 480, 1.2);
    return hall(
      record(3, (s) => {
        const crash = body(blast(), s) * struck(s, 0, 0.55, 0.002) * 3.4;
        const grain = rubble();
        const debris = stones(Math.abs(grain) > 0.997 ? grain * 9 : 0, s) * struck(s, 0.15, 0.6, 0.2);
        // tanh holds the blast and the falling tone together below 1; the debris joins afterwards,
        // so the blast doesn't squash it.
        return tanh((crash + fall(s) * struck(s, 0, 0.62) * 1.1) * 1.4) + debris;
      }),
      0.24,
      1.9,
    );
  },

  shimmer() {
    const scale = [1046.5, 1174.66, 1318.51, 1567.98, 1760, 2093, 2349.32, 2637, 3135.96];
    // Steps of four through the nine notes, with one more after every fourth bell, scatter the
    // pitches: the first five bells take notes 0, 4, 8, 3 and 8.
    const bells = Array.from({ length: 26 }, (_, i) => ({
      at: 0.02 + i * 0.055 + 0.03 * sin(i * 5.1),
      f: scale[(i * 4 + (i >> 2)) % scale.length],
      soft: 0.5 + 0.5 * sin((PI * i) / 26),
    }));
    const pad = [523.25, 783.99, 1046.5].map((f) => tone((s) => f * (1 + 0.002 * sin(9 * s))));
    const haze = curve([0, 0], [0.9, 1], [2.6, 0]);
    return hall(
      record(3, (s) => {
        const ring = sum(bells, ({ at, f, soft }) => {
          const u = s - at;
          if (u < 0 || u > 1.4) return 0;
          return (
            soft *
            (sin(2 * PI * f * u) * exp(-u / 0.28) + 0.35 * sin(2 * PI * f * 2.76 * u) * exp(-u / 0.09)) *
            min(1, u / 0.002)
          );
        });
        return ring * 0.3 + sum(pad, (voice) => voice(s)) * 0.07 * haze(s);
      }),
      0.42,
      2.2,
    );
  },

  wings() {
    const air = noise(71);
    const rustle = noise(72);
    // as often as the wings beat
    const beats = [0.08, 1.127, 2.174];
    // Zero outside the beats, which silences the pauses. The bounds also keep the sine from going
    // negative, whose power of 2.2 would be NaN. The beats peak at 1, 0.82 and 0.64.
    const sweep = (s) =>
      sum(beats, (at, i) => (s > at && s < at + 0.55 ? sin((PI * (s - at)) / 0.55) ** 2.2 * (1 - 0.18 * i) : 0));
    const down = filter("low", (s) => 130 + 620 * sweep(s), 0.9);
    const feathers = filter("band", (s) => 900 + 1500 * sweep(s), 0.8);
    return record(2.9, (s) => {
      const stroke = sweep(s);
      return (down(air(), s) * 2.6 + feathers(rustle(), s) * 0.5 * stroke) * stroke;
    });
  },
};

/** A big cat's voice: rough pulses through a throat that opens and closes. */
function throat({ seconds, pitch, loud, open, breath, seed }) {
  const air = noise(seed);
  const rough = filter("low", 36, 0.7);
  const pulses = tone(
    (s) => pitch(s) * (1 + 3.2 * rough(air(), s)),
    (turns) => {
      const phase = turns % 1;
      // every other pulse is weaker, which makes it growl
      return (
        (phase < 0.32 ? sin((PI * phase) / 0.32) : -0.35 * exp(-(phase - 0.32) / 0.1)) * (turns % 2 < 1 ? 1 : 0.55)
      );
    },
  );
  // Rows of frequency, sharpness and share. The first lies at 590 Hz when `open` is 1 and at 417.5
  // when it is 0.25; loudness then moves it between 0.72 and 1.06 of that.
  const mouth = [
    [360 + 230 * open, 2.6, 1.3],
    [760 + 420 * open, 4, 0.8],
    [1900 + 500 * open, 4.5, 0.12 + 0.22 * open],
    [3100, 4, 0.16 * open],
  ].map(([f, q, share]) => ({ share, ring: filter("band", (s) => f * (0.72 + 0.34 * loud(s)), q) }));
  const chest = filter("low", 170, 1.1);
  return hall(
    record(seconds, (s) => {
      const voice = pulses(s) + air() * 0.34 * breath * (0.5 + 0.5 * loud(s));
      // Loudness is applied after tanh, so fading lowers the distorted voice instead of clearing
      // it.
      return (
        tanh((sum(mouth, ({ ring, share }) => ring(voice, s) * share) * 2.4 + chest(voice, s) * 0.35) * 1.7) * loud(s)
      );
    }),
    0.22,
    1.2,
  );
}

const wanted = process.argv.slice(2);
for (const name of wanted.length > 0 ? wanted : Object.keys(SOUNDS)) {
  const path = `public/entrances/sfx/${name}.ogg`;
  // writeSound scales by the peak, so only the balance within a sound counts, not its overall
  // level.
  writeSound(path, SOUNDS[name](), 56);
  console.log(`${name}.ogg: ${Math.round(statSync(path).size / 1024)} KB`);
}
