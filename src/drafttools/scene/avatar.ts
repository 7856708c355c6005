/**
 * Draws a robot out of shaded boxes on a flat 2D canvas. Each point is placed around a box's
 * middle, turned and tilted, then projected with perspective; x grows to the right, y downwards
 * and z away from the eye. Boxes are painted from far to near so that nearer ones cover the rest,
 * and faces turned away are skipped by the sign of their area on screen. That sign makes the order
 * of points matter: every shape must run clockwise as seen from outside.
 */
type Point = readonly [x: number, y: number, z: number];

/** A cube's faces by their corners: the four in front from the upper left one around, then the four behind them. */
export const CUBE_FACES = [
  [0, 1, 2, 3],
  [4, 7, 6, 5],
  [0, 4, 5, 1],
  [3, 2, 6, 7],
  [0, 3, 7, 4],
  [1, 5, 6, 2],
] as const;

/**
 * The order must match the numbers in CUBE_FACES: corners 0 to 3 have z = -1, the side nearer the
 * eye, and 4 to 7 lie behind them. Each four start at the upper left and go clockwise.
 */
const CORNERS: readonly Point[] = [-1, 1].flatMap((z) =>
  [
    [-1, -1],
    [1, -1],
    [1, 1],
    [-1, 1],
  ].map(([x = 0, y = 0]) => [x, y, z] as const),
);

/**
 * Half is the distance from the middle to each side, so the head, with middle y -24 and half 52,
 * reaches from -76 to 28.
 */
interface Box {
  middle: Point;
  half: Point;
  /** the avatar's own unless given */
  colour?: string;
}

const STEEL = "#c9ccd6";
const DARK = "#20242f";
const GLOW = "#e9fbff";

const HEAD: Box = { middle: [0, -24, 0], half: [74, 52, 54] };
const BODY: Box = { middle: [0, 98, 0], half: [58, 40, 36] };
const BOXES: Box[] = [
  BODY,
  { middle: [-74, 92, 0], half: [11, 30, 15], colour: STEEL },
  { middle: [74, 92, 0], half: [11, 30, 15], colour: STEEL },
  { middle: [0, 42, 0], half: [20, 14, 18], colour: DARK },
  { middle: [-81, -24, 0], half: [7, 20, 20], colour: STEEL },
  { middle: [81, -24, 0], half: [7, 20, 20], colour: STEEL },
  HEAD,
];

/** How far the eye is away, and how much it looks down. */
const DISTANCE = 620;
/**
 * In radians, about 11.5 degrees.
 */
const TILT = 0.2;
/** from the upper left, in front */
const LIGHT: Point = [-0.42, -0.66, -0.62];

/**
 * Gives 24 points around an ellipse, starting at the right. As y grows downwards they run
 * clockwise, which the area test needs.
 */
const round = (x: number, y: number, radiusX: number, radiusY = radiusX): [number, number][] =>
  Array.from({ length: 24 }, (_, step) => {
    const angle = (step / 24) * 2 * Math.PI;
    return [x + radiusX * Math.cos(angle), y + radiusY * Math.sin(angle)];
  });

/** Draws a small robot that looks at whoever turns it to 0 degrees. It covers the whole surface. */
export function drawAvatar(
  surface: CanvasRenderingContext2D,
  width: number,
  height: number,
  rotation: number,
  colour: string,
  hasAntenna: boolean,
): void {
  const angle = (rotation * Math.PI) / 180;
  // Turns around the upright axis first and tilts afterwards. The other way round, the robot would
  // wobble about a leaning axis.
  const turn = ([x, y, z]: Point): Point => {
    const [side, depth] = [x * Math.cos(angle) - z * Math.sin(angle), x * Math.sin(angle) + z * Math.cos(angle)];
    return [side, y * Math.cos(TILT) - depth * Math.sin(TILT), y * Math.sin(TILT) + depth * Math.cos(TILT)];
  };
  // At a height of 320, a point at depth 0 has scale 1 and one 62 nearer has 620 / 558, about
  // 1.11.
  const scaleAt = (depth: number) => ((height / 320) * DISTANCE) / (DISTANCE + depth);
  const see = ([x, y, z]: Point): [number, number] => [width / 2 + x * scaleAt(z), height * 0.53 + y * scaleAt(z)];
  const outline = (points: [number, number][]) => {
    surface.beginPath();
    for (const [x, y] of points) surface.lineTo(x, y);
    surface.closePath();
  };
  /** with round corners */
  const fill = (points: [number, number][], colour: string, corner = 0) => {
    outline(points);
    surface.fillStyle = surface.strokeStyle = colour;
    // The outline in the fill's own colour, with round joins, is what rounds the corners. It also
    // makes the shape larger by half this width.
    surface.lineWidth = corner;
    surface.fill();
    if (corner > 0) surface.stroke();
  };

  const drawBox = ({ middle, half, colour: own = colour }: Box) => {
    const corners = CORNERS.map((corner) =>
      turn([middle[0] + corner[0] * half[0], middle[1] + corner[1] * half[1], middle[2] + corner[2] * half[2]]),
    );
    for (const face of CUBE_FACES) {
      const points = face.map((corner) => corners[corner] as Point);
      const seen = points.map(see);
      // A box is convex, so the faces left after this do not cover each other and need no sorting.
      if (area(seen) <= 0) continue;
      const light = Math.max(0, dot(normal(points), LIGHT));
      fill(seen, own, 5);
      // A black veil over the box's colour, from 0.5 for an unlit face to almost none for one
      // facing the light. With light 0.6 it is 0.5 - 0.3 = 0.2.
      fill(seen, `rgb(0 0 0 / ${0.5 - 0.5 * light})`);
    }
  };
  /** Draws on the front of a box. */
  const drawOn = ({ middle, half }: Box, shape: [number, number][], colour: string, corner = 0) => {
    // The shape's coordinates count from the middle of the front side, which lies at the middle's
    // z minus half the depth.
    const seen = shape.map(([x, y]) => see(turn([middle[0] + x, middle[1] + y, middle[2] - half[2]])));
    // Once the front turns away the area is no longer positive, so face and chest sign vanish from
    // behind.
    if (area(seen) > 0) fill(seen, colour, corner);
  };

  surface.lineJoin = "round";
  surface.fillStyle = "#161b27";
  surface.fillRect(0, 0, width, height);
  fill(
    [
      [width * 0.58, 0],
      [width * 0.86, 0],
      [width * 0.7, height],
      [width * 0.42, height],
    ],
    "rgb(255 255 255 / 0.04)",
  );
  // Sorts a copy, since sort changes its array and BOXES is shared between calls. The depth
  // compared is that of each middle after turning.
  for (const box of [...BOXES].sort((one, other) => turn(other.middle)[2] - turn(one.middle)[2])) {
    drawBox(box);
    if (box === BODY)
      drawOn(
        box,
        [
          [0, -16],
          [14, -16],
          [2, 14],
          [-12, 14],
        ],
        GLOW,
      );
    if (box !== HEAD) continue;
    drawOn(
      box,
      [
        [-54, -30],
        [54, -30],
        [54, 30],
        [-54, 30],
      ],
      DARK,
      10,
    );
    for (const side of [-1, 1]) drawOn(box, round(side * 26, -6, 9, 12), GLOW);
    // The first 13 points cover angles 0 to 180 degrees, the lower half of the ellipse. Closing
    // the path draws the straight upper edge of the mouth.
    drawOn(box, [...round(0, 12, 15, 9).slice(0, 13)], GLOW);
  }
  if (!hasAntenna) return;
  // The head's upper side is at -24 - 52 = -76. The rod reaches from -108 to -78 and the ball sits
  // around -114.
  const top = HEAD.middle[1] - HEAD.half[1];
  drawBox({ middle: [0, top - 17, 0], half: [2.5, 15, 2.5], colour: STEEL });
  const ball = turn([0, top - 38, 0]);
  const [x, y] = see(ball);
  fill(round(x, y, 10 * scaleAt(ball[2])), colour);
  fill(round(x - 3, y - 3, 3), "rgb(255 255 255 / 0.7)");
}

/** More than 0 for what turns its outside to the eye. */
const area = (points: [number, number][]): number =>
  points.reduce((sum, [x, y], at) => {
    const [nextX, nextY] = points[(at + 1) % points.length] ?? [0, 0];
    // Sums cross products around the outline, which gives twice the area. Its sign is positive for
    // clockwise points on a canvas.
    return sum + x * nextY - nextX * y;
  }, 0);

const dot = (one: Point, other: Point): number => one[0] * other[0] + one[1] * other[1] + one[2] * other[2];

/** Where a face looks, with a length of 1. */
function normal([a, b, c]: Point[]): Point {
  if (!a || !b || !c) return [0, 0, 0];
  const [u, v]: [Point, Point] = [
    [b[0] - a[0], b[1] - a[1], b[2] - a[2]],
    [c[0] - a[0], c[1] - a[1], c[2] - a[2]],
  ];
  // The cross product of v and u, in that order, points outwards for clockwise corners. The
  // unturned front face has u = (2, 0, 0) and v = (2, 2, 0), which gives z = -4, towards the eye.
  const across: Point = [v[1] * u[2] - v[2] * u[1], v[2] * u[0] - v[0] * u[2], v[0] * u[1] - v[1] * u[0]];
  const length = Math.hypot(...across);
  return [across[0] / length, across[1] / length, across[2] / length];
}
