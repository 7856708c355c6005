/*
 * Ties the name of each entrance to the function that builds it and to the sounds that go with it.
 * playEntrance looks a name up here, hands the cues to the sound and awaits the build. A new
 * entrance becomes playable by adding an entry, and a name without one is given up.
 */
import { buildCrown } from "./crown";
import type { SoundCue } from "./cues";
import type { BuildEntrance } from "./design";
import { buildDragon } from "./dragon";
import { buildHorse } from "./horse";
import { buildLion } from "./lion";
import { buildMeteor } from "./meteor";
import { buildPalace } from "./palace";
import { buildPhoenix } from "./phoenix";
import { buildShip } from "./ship";
import { buildWhale } from "./whale";
import { buildWings } from "./wings";

/**
 * Build and cues are separate, so nothing but the numbers keeps picture and sound together.
 */
export interface EntranceScene {
  build: BuildEntrance;
  cues: readonly SoundCue[];
  /** what the scene stands before; without one, the opening's own colours */
  background?: string;
}

/**
 * Change a cue together with its scene's tick: the meteor strikes at 2.2 with its boom, the palace
 * doors begin to open at 0.9 with theirs, and the lion's roar at 1.85 comes just before its
 * movement at 1.9. The words after "synth:" are kinds that synthCue knows.
 */
export const SCENES: Readonly<Record<string, EntranceScene>> = {
  "zorva-crown": {
    build: buildCrown,
    background: "#160c14",
    cues: [
      { at: 0.12, file: "synth:royal" },
      { at: 1.3, file: "synth:crystal", gain: 0.65 },
    ],
  },
  "zorva-whale": {
    build: buildWhale,
    background: "#06192c",
    cues: [
      { at: 0.1, file: "synth:ocean" },
      { at: 1.3, file: "synth:whale", gain: 0.65 },
    ],
  },
  "zorva-phoenix": {
    build: buildPhoenix,
    background: "#20100c",
    cues: [
      { at: 0.1, file: "synth:rise" },
      { at: 1.25, file: "synth:crystal", gain: 0.7 },
    ],
  },
  "zorva-dragon": {
    build: buildDragon,
    background: "#170914",
    cues: [
      { at: 0.15, file: "synth:dragon" },
      { at: 1.45, file: "synth:royal", gain: 0.55 },
    ],
  },
  palace: {
    build: buildPalace,
    cues: [
      { at: 0.2, file: "fanfare.ogg", gain: 0.7 },
      { at: 0.9, file: "door.ogg" },
    ],
  },
  lion: {
    build: buildLion,
    cues: [
      { at: 0.3, file: "rumble.ogg", gain: 0.5 },
      { at: 1.85, file: "roar.ogg" },
    ],
  },
  horse: {
    build: buildHorse,
    cues: [
      { at: 0.1, file: "hooves.ogg" },
      { at: 2.6, file: "hooves.ogg", gain: 0.6 },
    ],
  },
  ship: {
    build: buildShip,
    background: "#0a1a2a",
    cues: [
      { at: 0, file: "waves.ogg", gain: 0.8 },
      { at: 2.4, file: "horn.ogg" },
    ],
  },
  meteor: {
    build: buildMeteor,
    cues: [
      { at: 0.2, file: "whoosh.ogg" },
      { at: 2.2, file: "boom.ogg" },
    ],
  },
  wings: {
    build: buildWings,
    cues: [
      { at: 0.3, file: "shimmer.ogg", gain: 0.7 },
      { at: 1.2, file: "wings.ogg" },
    ],
  },
};
