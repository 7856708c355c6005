import type { Building } from "./kingdom";

/** The moves of an online match, in the shape that the server's referee takes. */
export const ZORVA_MOVES = Object.freeze({
  upgrade: (building: Building) => ({ type: "upgrade" as const, building }),
  train: (count: number) => ({ type: "train" as const, count }),
  attack: (count: number) => ({ type: "attack" as const, count }),
});

if (typeof window !== "undefined") Object.assign(window, { ZORVA_MOVES });
