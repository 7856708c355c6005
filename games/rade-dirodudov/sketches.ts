/*
 * Holds a ready drawing for each word as a list of strokes and hands out a copy of the first part
 * of it. Small helpers turn arcs, boxes, waves and combs into lists of points in shares of the
 * board, and `stroke` rounds them and adds colour and width. Shapes that are turned are first
 * built around [0, 0] in shares of the width, and `placed` brings them to the board. The order of
 * strokes within a word matters, since sketchFor cuts from the end.
 */
import type { Point, Stroke } from "./round";

/** The robot's sketch book. Each drawing goes from the general shape to the detail that tells the word apart. */

const INK = "#172033";
/**
 * The colours are six-digit hex, the form that isStroke in the round accepts.
 */
const WOOD = "#8a5a2b";
const RED = "#c8102e";
const BLUE = "#2f7fc4";
const GREEN = "#2f8f4e";
const GOLD = "#e0a100";
const GREY = "#7b8494";
const PI = Math.PI;

/** An arc of an ellipse, clockwise on the board; as high as it is wide unless `ry` is given. */
function arc(cx: number, cy: number, rx: number, ry = 1.6 * rx, from = 0, to = 2 * PI, n = 24): Point[] {
  // Gives n + 1 points, so both ends are included; the default of 24 steps makes 25 points, the
  // most that the test allows in a stroke. On a full turn the last point falls back on the first
  // and closes the shape. The default `ry` is 1.6 times `rx` because the board is 16:10: a ring
  // 0.15 wide needs 0.24 in height to look round.
  return Array.from({ length: n + 1 }, (_, i) => {
    // When `to` is smaller than `from` the arc runs the other way, as in the canoe, whose upper
    // line goes from PI to 0. Since y grows downwards, angles between PI and 2 * PI lie above the
    // centre.
    const angle = from + ((to - from) * i) / n;
    return [cx + rx * Math.cos(angle), cy + ry * Math.sin(angle)];
  });
}

/**
 * A missing `ry` is passed on as undefined, so the default in `arc` still applies.
 */
const ring = (cx: number, cy: number, rx: number, ry?: number) => arc(cx, cy, rx, ry);

/**
 * The first corner is repeated at the end; without it the fourth side would stay open.
 */
const box = (x1: number, y1: number, x2: number, y2: number): Point[] => [
  [x1, y1],
  [x2, y1],
  [x2, y2],
  [x1, y2],
  [x1, y1],
];

/**
 * A zigzag of n teeth in 2n + 1 points: even points lie 0.015 above `y`, odd ones 0.015 below.
 * With n = 8 that is 17 points, and both ends are high ones.
 */
const wave = (x1: number, x2: number, y: number, n = 6): Point[] =>
  Array.from({ length: 2 * n + 1 }, (_, i) => [x1 + ((x2 - x1) * i) / (2 * n), y + (i % 2 ? 0.015 : -0.015)]);

/**
 * Returns the points as they are; its parameter type makes each literal pair a Point.
 */
const line = (...points: Point[]) => points;

/** A row of strokes back and forth, for keys, slats and strings that one line can draw. */
const comb = (x1: number, x2: number, top: number, bottom: number, teeth: number): Point[] =>
  Array.from({ length: teeth }, (_, i): Point[] => {
    // Dividing by teeth - 1 puts the first tooth on x1 and the last on x2, so at least two teeth
    // are needed: one would give 0 / 0. Odd teeth run upwards, so each tooth starts at the edge
    // where the one before it ended. Ten teeth take 20 points and end at the top right, where the
    // four rim points of `keys` carry on, 24 in all.
    const x = x1 + ((x2 - x1) * i) / (teeth - 1);
    return i % 2
      ? [
          [x, bottom],
          [x, top],
        ]
      : [
          [x, top],
          [x, bottom],
        ];
  }).flat();

/** A keyboard in one line: its keys, then its rim. */
const keys = (x1: number, x2: number, top: number, bottom: number): Point[] => [
  ...comb(x1, x2, top, bottom, 10),
  ...line([x2, bottom], [x1, bottom], [x1, top], [x2, top]),
];

/**
 * Builds new points rounded to three decimals, fine enough for the board and free of the long
 * fractions that sine and cosine leave. The default width equals the one that the round gives a
 * stroke without any.
 */
const stroke = (points: Point[], color = INK, width = 0.008): Stroke => ({
  points: points.map(([x, y]) => [Math.round(x * 1000) / 1000, Math.round(y * 1000) / 1000]),
  color,
  width,
});

/** Puts a shape drawn around [0, 0], in shares of the board's width, on the board: turned, then moved to its place. */
const placed = (points: Point[], x: number, y: number, angle = 0, size = 1): Point[] =>
  points.map(([u, v]) => [
    x + size * (u * Math.cos(angle) - v * Math.sin(angle)),
    y + 1.6 * size * (u * Math.sin(angle) + v * Math.cos(angle)),
  ]);

/** The outline of a bowed instrument: round above and below, hollow and cornered at the waist. */
function fiddle(): Point[] {
  // The right half, from top to bottom. The middle arc has its centre outside the body, at x =
  // 0.108, and runs along its near side, which bends the waist inwards to about 0.059. Each arc
  // has 4 points, so the half has 12; with the mirrored 12 and the closing point the outline comes
  // to 25, just within the test's limit. One more step in an arc would break it.
  const half = [
    ...arc(0, -0.045, 0.072, 0.058, -0.42 * PI, 0.12 * PI, 3),
    ...arc(0.108, 0.025, 0.052, 0.036, 1.3 * PI, 0.7 * PI, 3),
    ...arc(0, 0.107, 0.096, 0.078, -0.14 * PI, 0.42 * PI, 3),
  ];
  // Reversed so that the left half goes on from the bottom, where the right half ends. In the same
  // order as the right one, the line would jump back to the top across the body.
  const mirrored = half.map(([u, v]): Point => [-u, v]).reverse();
  // The first point once more, to close the outline.
  return [...half, ...mirrored, ...half.slice(0, 1)];
}

/**
 * Two small hooks in one line of 12 points, the upper bent over the top and the lower under the
 * bottom. The straight join between them is the stem: for side 1 it runs from [0.032, 0] to
 * [0.048, 0.07]. The angles change with the side so that the left hole is the mirror image of the
 * right one.
 */
const fHole = (side: 1 | -1): Point[] => [
  ...arc(side * 0.04, 0, 0.008, 0.008, side > 0 ? 0 : PI, side > 0 ? -PI : 2 * PI, 5),
  ...arc(side * 0.04, 0.07, 0.008, 0.008, side > 0 ? 0 : PI, side > 0 ? PI : 0, 5),
];

/**
 * Has an entry for each of the 18 words in the round's DECK; a word without one would get an empty
 * drawing. Within a word the first two strokes are drawn at any detail, so they must carry the
 * general shape, and what tells it from similar words comes later. Each stroke must keep to the
 * rules of isStroke: points from 0 to 1 and a width from 0.001 to 0.05.
 */
const SKETCHES: Record<string, Stroke[]> = {
  tree: [
    stroke(line([0.25, 0.9], [0.75, 0.9]), "#5b4636"),
    stroke(box(0.46, 0.58, 0.54, 0.9), "#6b4a2b"),
    stroke(ring(0.5, 0.38, 0.15), GREEN, 0.012),
    stroke(arc(0.5, 0.38, 0.08, 0.11, 0.2 * PI, 0.9 * PI, 10), GREEN),
  ],
  sun: [
    stroke(ring(0.5, 0.5, 0.12), GOLD, 0.012),
    ...Array.from({ length: 8 }, (_, k) => {
      // Eight rays, 45 degrees apart. Going around the centre in equal steps of k keeps the rays
      // evenly spread.
      const [x, y] = [Math.cos((k * PI) / 4), Math.sin((k * PI) / 4)];
      // The heights are 1.6 times the widths (0.256 = 1.6 * 0.16, 0.368 = 1.6 * 0.23), so that the
      // rays look equally long in every direction. For k = 2 the ray goes straight down from [0.5,
      // 0.756] to [0.5, 0.868], clear of the ring, which ends at 0.692.
      return stroke(line([0.5 + 0.16 * x, 0.5 + 0.256 * y], [0.5 + 0.23 * x, 0.5 + 0.368 * y]), GOLD, 0.01);
    }),
  ],
  car: [
    stroke(
      line(
        [0.14, 0.7],
        [0.14, 0.54],
        [0.2, 0.5],
        [0.3, 0.48],
        [0.38, 0.3],
        [0.62, 0.3],
        [0.73, 0.48],
        [0.85, 0.53],
        [0.87, 0.7],
        [0.14, 0.7],
      ),
      RED,
      0.012,
    ),
    stroke(ring(0.3, 0.71, 0.065), INK, 0.013),
    stroke(ring(0.71, 0.71, 0.065), INK, 0.013),
    stroke(line([0.35, 0.48], [0.41, 0.35], [0.6, 0.35], [0.68, 0.48], [0.35, 0.48]), BLUE),
    stroke(line([0.51, 0.35], [0.51, 0.66]), RED),
    stroke(arc(0.86, 0.58, 0.02, 0.035, 0.5 * PI, 1.5 * PI, 8), GOLD, 0.012),
  ],
  house: [
    stroke(box(0.3, 0.46, 0.7, 0.88), INK, 0.01),
    stroke(line([0.25, 0.47], [0.5, 0.14], [0.75, 0.47], [0.25, 0.47]), RED, 0.012),
    stroke(line([0.45, 0.88], [0.45, 0.64], [0.54, 0.64], [0.54, 0.88]), WOOD, 0.01),
    stroke(
      line([0.59, 0.55], [0.67, 0.55], [0.67, 0.68], [0.59, 0.68], [0.59, 0.55], [0.63, 0.55], [0.63, 0.68]),
      BLUE,
    ),
    stroke(line([0.61, 0.28], [0.61, 0.15], [0.67, 0.15], [0.67, 0.36]), RED, 0.01),
    stroke(line([0.64, 0.12], [0.655, 0.09], [0.635, 0.06], [0.66, 0.02]), GREY, 0.01),
  ],
  fish: [
    stroke(ring(0.45, 0.5, 0.2, 0.22), BLUE, 0.012),
    stroke(line([0.64, 0.5], [0.82, 0.3], [0.77, 0.5], [0.82, 0.7], [0.64, 0.5]), BLUE, 0.012),
    stroke(line([0.36, 0.3], [0.47, 0.14], [0.55, 0.31]), BLUE, 0.01),
    stroke(arc(0.33, 0.5, 0.05, 0.15, -0.4 * PI, 0.4 * PI, 10), BLUE),
    stroke(ring(0.325, 0.43, 0.012), INK, 0.012),
    stroke(arc(0.255, 0.53, 0.03, 0.05, 0, 0.5 * PI, 6), INK),
    stroke(ring(0.17, 0.36, 0.016), GREY),
  ],
  chair: [
    stroke(line([0.34, 0.6], [0.58, 0.6], [0.66, 0.49], [0.42, 0.49], [0.34, 0.6]), WOOD, 0.012),
    stroke(
      line(
        [0.42, 0.49],
        [0.42, 0.1],
        [0.66, 0.1],
        [0.66, 0.34],
        [0.42, 0.34],
        [0.42, 0.22],
        [0.66, 0.22],
        [0.66, 0.49],
      ),
      WOOD,
      0.012,
    ),
    stroke(line([0.34, 0.6], [0.34, 0.92]), WOOD, 0.012),
    stroke(line([0.58, 0.6], [0.58, 0.92]), WOOD, 0.012),
    stroke(line([0.66, 0.49], [0.66, 0.8]), WOOD, 0.012),
    stroke(line([0.42, 0.61], [0.42, 0.8]), WOOD, 0.012),
  ],
  umbrella: [
    stroke(arc(0.5, 0.5, 0.24, 0.36, PI, 2 * PI), BLUE, 0.012),
    stroke([...line([0.5, 0.08], [0.5, 0.82]), ...arc(0.465, 0.82, 0.035, 0.07, 0, PI, 10)], INK, 0.01),
    stroke(
      [0.32, 0.44, 0.56, 0.68].flatMap((x) => arc(x, 0.5, 0.06, 0.06, PI, 2 * PI, 5)),
      BLUE,
      0.01,
    ),
    stroke(arc(0.5, 0.48, 0.12, 0.34, PI, 1.5 * PI, 8), BLUE),
    stroke(arc(0.5, 0.48, 0.12, 0.34, 1.5 * PI, 2 * PI, 8), BLUE),
    stroke(line([0.2, 0.14], [0.17, 0.28]), GREY),
    stroke(line([0.83, 0.1], [0.8, 0.24]), GREY),
    stroke(line([0.87, 0.36], [0.84, 0.5]), GREY),
  ],
  parasol: [
    stroke([...arc(0.54, 0.42, 0.27, 0.27, PI, 2 * PI, 16), [0.27, 0.42]], RED, 0.012),
    stroke(line([0.54, 0.42], [0.54, 0.88]), WOOD, 0.012),
    stroke(wave(0.14, 0.88, 0.9, 8), GOLD, 0.01),
    stroke(line([0.36, 0.42], [0.54, 0.15], [0.45, 0.42], [0.54, 0.15], [0.63, 0.42], [0.54, 0.15], [0.72, 0.42]), RED),
    stroke(
      line([0.6, 0.62], [0.67, 0.78], [0.83, 0.78], [0.83, 0.87], [0.83, 0.78], [0.67, 0.78], [0.65, 0.87]),
      BLUE,
      0.01,
    ),
    stroke(
      Array.from({ length: 25 }, (_, i): Point => {
        // A star with 12 tips: the radius changes between 0.035 and 0.06 every 15 degrees. The
        // 25th point, i = 24, is even and a full turn on, so it meets the first and closes the
        // star. An odd number of steps would end on the other radius.
        const [angle, r] = [(i * PI) / 12, i % 2 ? 0.06 : 0.035];
        return [0.13 + r * Math.cos(angle), 0.2 + 1.6 * r * Math.sin(angle)];
      }),
      GOLD,
    ),
  ],
  tent: [
    stroke(line([0.24, 0.82], [0.41, 0.22], [0.58, 0.82], [0.24, 0.82]), GREEN, 0.012),
    stroke(line([0.41, 0.22], [0.72, 0.26], [0.86, 0.76], [0.58, 0.82]), GREEN, 0.012),
    stroke(line([0.35, 0.82], [0.41, 0.4], [0.47, 0.82]), GREEN),
    stroke(line([0.41, 0.22], [0.13, 0.86]), INK, 0.006),
    stroke(line([0.72, 0.26], [0.95, 0.8]), INK, 0.006),
    stroke(line([0.1, 0.83], [0.14, 0.9]), WOOD, 0.012),
    stroke(line([0.93, 0.77], [0.97, 0.84]), WOOD, 0.012),
  ],
  guitar: [
    stroke(
      placed(
        [
          ...arc(0, 0.16, 0.13, 0.12, -0.28 * PI, 1.28 * PI, 13),
          ...arc(0, -0.02, 0.098, 0.09, 0.78 * PI, 2.22 * PI, 9),
          [0.083, 0.07],
        ],
        0.36,
        0.56,
        0.33 * PI,
      ),
      WOOD,
      0.012,
    ),
    stroke(placed(box(-0.015, -0.4, 0.015, -0.05), 0.36, 0.56, 0.33 * PI), INK, 0.01),
    stroke(
      placed(line([-0.018, -0.4], [-0.028, -0.5], [0.028, -0.5], [0.018, -0.4]), 0.36, 0.56, 0.33 * PI),
      INK,
      0.01,
    ),
    stroke(placed(ring(0, 0.03, 0.038, 0.038), 0.36, 0.56, 0.33 * PI), INK, 0.01),
    stroke(placed(box(-0.05, 0.17, 0.05, 0.19), 0.36, 0.56, 0.33 * PI), INK),
    stroke(placed(comb(-0.01, 0.01, -0.4, 0.18, 3), 0.36, 0.56, 0.33 * PI), GREY, 0.006),
  ],
  violin: [
    stroke(placed(fiddle(), 0.4, 0.55, 0.25 * PI, 1.2), WOOD, 0.012),
    stroke(placed(box(-0.012, -0.29, 0.012, 0), 0.4, 0.55, 0.25 * PI, 1.2), INK, 0.01),
    stroke(placed(arc(0.012, -0.315, 0.022, 0.022, 0.8 * PI, 2.9 * PI, 16), 0.4, 0.55, 0.25 * PI, 1.2), WOOD, 0.01),
    stroke(placed(fHole(1), 0.4, 0.55, 0.25 * PI, 1.2), INK),
    stroke(placed(fHole(-1), 0.4, 0.55, 0.25 * PI, 1.2), INK),
    stroke(placed(arc(-0.045, 0.155, 0.035, 0.024), 0.4, 0.55, 0.25 * PI, 1.2), INK, 0.012),
    stroke(placed(line([0, 0.26], [0, -0.28], [0.016, -0.25], [0.016, 0.24], [0, 0.24]), 0.62, 0.56, 0.25 * PI), RED),
  ],
  cello: [
    stroke(placed(fiddle(), 0.42, 0.555, 0, 1.2), WOOD, 0.012),
    stroke(placed(box(-0.009, -0.24, 0.009, 0), 0.42, 0.555, 0, 1.2), INK, 0.01),
    stroke(placed(arc(0.009, -0.255, 0.015, 0.015, 0.8 * PI, 2.9 * PI, 16), 0.42, 0.555, 0, 1.2), WOOD, 0.01),
    stroke(placed(fHole(1), 0.42, 0.555, 0, 1.2), INK),
    stroke(placed(fHole(-1), 0.42, 0.555, 0, 1.2), INK),
    stroke(line([0.42, 0.91], [0.42, 0.98], [0.2, 0.98], [0.85, 0.98]), INK, 0.01),
    stroke(line([0.76, 0.45], [0.76, 0.98], [0.76, 0.7], [0.62, 0.7], [0.62, 0.98]), GREY, 0.012),
  ],
  "grand-piano": [
    stroke(box(0.26, 0.52, 0.84, 0.64), INK, 0.012),
    stroke(line([0.32, 0.64], [0.32, 0.92]), INK, 0.012),
    stroke(line([0.77, 0.64], [0.77, 0.92]), INK, 0.012),
    stroke(
      [[0.84, 0.52], ...arc(0.4, 0.44, 0.34, 0.34, 1.92 * PI, 1.5 * PI, 12), [0.32, 0.13], [0.32, 0.52]],
      INK,
      0.012,
    ),
    stroke(line([0.56, 0.52], [0.64, 0.2]), GREY, 0.01),
    stroke(keys(0.14, 0.26, 0.55, 0.62), INK, 0.006),
    stroke(line([0.06, 0.92], [0.08, 0.75], [0.04, 0.75], [0.18, 0.75], [0.14, 0.75], [0.16, 0.92]), WOOD, 0.012),
  ],
  "upright-piano": [
    stroke(box(0.28, 0.14, 0.72, 0.88), INK, 0.012),
    stroke(box(0.25, 0.5, 0.75, 0.6), INK, 0.012),
    stroke(line([0.28, 0.6], [0.28, 0.92]), INK, 0.012),
    stroke(line([0.72, 0.6], [0.72, 0.92]), INK, 0.012),
    stroke(line([0.26, 0.14], [0.74, 0.14]), INK, 0.014),
    stroke(keys(0.25, 0.75, 0.5, 0.6), INK, 0.006),
    stroke(comb(0.29, 0.71, 0.5, 0.56, 10), INK, 0.01),
    stroke(line([0.42, 0.46], [0.42, 0.26], [0.5, 0.29], [0.58, 0.26], [0.58, 0.46], [0.5, 0.48], [0.42, 0.46]), BLUE),
    stroke(line([0.5, 0.29], [0.5, 0.48]), BLUE),
    stroke(line([0.47, 0.82], [0.47, 0.88]), GOLD, 0.014),
    stroke(line([0.53, 0.82], [0.53, 0.88]), GOLD, 0.014),
  ],
  organ: [
    stroke(box(0.28, 0.62, 0.72, 0.92), WOOD, 0.012),
    ...[0.31, 0.385, 0.46, 0.54, 0.615, 0.69].map((x, i) => {
      // Distances from the middle of the row are 2.5, 1.5, 0.5, 0.5, 1.5 and 2.5, so the tops lie
      // at 0.33, 0.23, 0.13, 0.13, 0.23 and 0.33. As y grows downwards, the two middle pipes are
      // the tallest.
      const top = 0.08 + 0.1 * Math.abs(i - 2.5);
      // Open below: the pipe stands on y = 0.62, the upper edge of the case, which closes it.
      return stroke(line([x - 0.03, 0.62], [x - 0.03, top], [x + 0.03, top], [x + 0.03, 0.62]), GOLD, 0.01);
    }),
    stroke(keys(0.37, 0.63, 0.65, 0.71), INK, 0.006),
    stroke(keys(0.35, 0.65, 0.73, 0.79), INK, 0.006),
    stroke(line([0.4, 0.98], [0.4, 0.87], [0.37, 0.87], [0.63, 0.87], [0.6, 0.87], [0.6, 0.98]), INK, 0.01),
  ],
  sailboat: [
    stroke(line([0.22, 0.7], [0.8, 0.7], [0.7, 0.86], [0.32, 0.86], [0.22, 0.7]), WOOD, 0.012),
    stroke(line([0.5, 0.7], [0.5, 0.08]), INK, 0.01),
    stroke(line([0.52, 0.14], [0.76, 0.63], [0.52, 0.63], [0.52, 0.14]), BLUE, 0.01),
    stroke(line([0.48, 0.2], [0.28, 0.63], [0.48, 0.63], [0.48, 0.2]), BLUE, 0.01),
    stroke(wave(0.1, 0.92, 0.92, 8), BLUE),
    stroke(line([0.5, 0.08], [0.42, 0.1], [0.5, 0.13]), RED, 0.01),
  ],
  catamaran: [
    stroke(line([0.14, 0.74], [0.68, 0.74], [0.62, 0.84], [0.2, 0.84], [0.14, 0.74]), RED, 0.012),
    stroke(line([0.5, 0.68], [0.5, 0.06]), INK, 0.01),
    stroke(line([0.52, 0.1], [0.78, 0.54], [0.52, 0.54], [0.52, 0.1]), BLUE, 0.01),
    stroke(line([0.34, 0.6], [0.88, 0.6], [0.82, 0.7], [0.7, 0.7]), RED, 0.012),
    stroke(line([0.26, 0.74], [0.42, 0.6]), INK, 0.01),
    stroke(line([0.58, 0.74], [0.74, 0.6]), INK, 0.01),
    stroke(line([0.31, 0.69], [0.63, 0.69], [0.69, 0.645], [0.37, 0.645]), GREY),
    stroke(wave(0.08, 0.92, 0.92, 8), BLUE),
  ],
  canoe: [
    stroke([...arc(0.5, 0.5, 0.36, 0.26, PI, 0, 14), ...arc(0.5, 0.5, 0.36, 0.1, 0, PI, 9)], WOOD, 0.012),
    stroke(wave(0.08, 0.92, 0.82, 8), BLUE),
    stroke(line([0.36, 0.6], [0.4, 0.66]), WOOD),
    stroke(line([0.6, 0.66], [0.64, 0.6]), WOOD),
    stroke(line([0.42, 0.16], [0.66, 0.74]), INK, 0.01),
    stroke(placed(ring(0, 0, 0.022, 0.05), 0.69, 0.82, -0.25 * PI), RED, 0.01),
    stroke(line([0.4, 0.17], [0.44, 0.15]), INK, 0.01),
  ],
};

/**
 * In the order in which the words are written above.
 */
export const sketchWords = Object.keys(SKETCHES);

/** The first part of a word's drawing, two strokes at least. */
export function sketchFor(word: string, detail = 1): Stroke[] {
  // The own-key check keeps a word such as "toString" from finding what every object inherits; it
  // gives an empty list like any other unknown word.
  const strokes = Object.hasOwn(SKETCHES, word) ? (SKETCHES[word] ?? []) : [];
  // A detail outside 0 to 1 is brought to the nearer end. NaN and both infinities count as 1, the
  // whole drawing.
  const share = Number.isFinite(detail) ? Math.min(1, Math.max(0, detail)) : 1;
  // Rounded up and never under two: the sun's 9 strokes at 0.5 give 5, and at 0 they give 2. The
  // deep copy keeps a caller who changes a stroke from changing the book for later rounds.
  return structuredClone(strokes.slice(0, Math.max(2, Math.ceil(strokes.length * share))));
}
