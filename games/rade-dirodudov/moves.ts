import type { Stroke } from "./round";

/** The moves of an online match, as the server takes them. It knows who sends them. */
const moves = Object.freeze({
  stroke: ({ points, color, width }: Stroke) => ({
    type: "stroke",
    points: points.map((point) => point.map((value) => Math.round(value * 10_000) / 10_000)),
    color,
    width,
  }),
  undo: () => ({ type: "undo" }),
  clear: () => ({ type: "clear" }),
  submit: () => ({ type: "submit" }),
  guess: (choice: string) => ({ type: "guess", choice }),
  next: () => ({ type: "next" }),
});

export type DrawMoves = typeof moves;

Object.assign(globalThis, { ZORVA_MOVES: moves });
