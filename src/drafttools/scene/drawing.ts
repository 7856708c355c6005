/**
 * Holds the scene's data and paints it onto a 2D canvas. Every call to drawScene clears the
 * surface, places the source with fitContain, plain or with the mode's effect, and then lays marks
 * or a cube on top. Nothing is remembered between calls, so the same scene and source give the
 * same picture. Filters and clips are undone right after use, because the canvas would otherwise
 * keep them for the next drawing.
 */
export const SCENE_WIDTH = 480;
export const SCENE_HEIGHT = 320;

/** In the scene's own pixels. */
export interface Point {
  x: number;
  y: number;
}

export type Shape = "arrow" | "circle";

export interface Mark {
  shape: Shape;
  from: Point;
  to: Point;
}

/** What is done to a picture: drawing on it, blurring what lies around a place, a cube in it, or its light and frame. */
export type SceneMode = "marks" | "blur" | "cube" | "light";

export interface Scene {
  /** of the next mark */
  shape: Shape;
  marks: Mark[];
  /** what stays clear, or where the cube stands */
  point: Point;
  /**
   * In pixels, for the clear area and the cube alike. A blur at 44 keeps an ellipse clear with
   * radii of 50.6 and 57.2.
   */
  size: number;
  colour: string;
  /** in percent */
  brightness: number;
  /** in percent */
  zoom: number;
  /** whether the change is shown; marks always are */
  isShown: boolean;
}

/**
 * The size is held beside the image because a video element's own width and height are not those
 * of its film.
 */
export interface Source {
  image: ImageBitmap | HTMLVideoElement;
  width: number;
  height: number;
}

export const filmOf = ({ image }: Source): HTMLVideoElement | undefined =>
  image instanceof HTMLVideoElement ? image : undefined;

type Surface = CanvasRenderingContext2D;

const GROUND = "#161b27";
const MAX_MARKS = 24;
/**
 * In scene pixels, from press to release.
 */
const MIN_DRAG = 4;
const HEAD = 17;
/**
 * In radians, about 26 degrees to each side of the shaft.
 */
const HEAD_ANGLE = 0.45;
const SHADOW = "rgb(0 0 0 / 0.35)";

/** Draws a source whole and in the middle. Enlarged, it reaches over the edges. */
export function fitContain(surface: Surface, { image, width, height }: Source, zoom = 1) {
  const { canvas } = surface;
  // The smaller ratio lets the whole source fit. A 960 by 480 picture on 480 by 320 gets 0.5, so
  // it is drawn 480 by 240 with 40 free above and below. At a zoom of 1.1 it is 528 by 264 and
  // starts at x = -24.
  const scale = Math.min(canvas.width / width, canvas.height / height) * zoom;
  const [w, h] = [width * scale, height * scale];
  const place = { x: (canvas.width - w) / 2, y: (canvas.height - h) / 2, w, h };
  surface.drawImage(image, place.x, place.y, w, h);
  return place;
}

/** A finger that only touches draws nothing, and there is an end to it. */
export const addMark = (marks: Mark[], mark: Mark): Mark[] =>
  marks.length < MAX_MARKS && Math.hypot(mark.to.x - mark.from.x, mark.to.y - mark.from.y) >= MIN_DRAG
    ? [...marks, mark]
    : marks;

export function drawScene(surface: Surface, source: Source, mode: SceneMode, scene: Scene): void {
  const { isShown, brightness, zoom, marks, colour } = scene;
  surface.fillStyle = GROUND;
  // Covers the last drawing, which would otherwise show in the bands a source leaves free.
  surface.fillRect(0, 0, surface.canvas.width, surface.canvas.height);
  if (mode === "blur" && isShown) drawBlurred(surface, source, scene);
  else if (mode === "light" && isShown) {
    surface.filter = `brightness(${brightness}%) saturate(112%)`;
    fitContain(surface, source, zoom / 100);
    surface.filter = "none";
  } else fitContain(surface, source);
  if (mode === "marks") for (const mark of marks) drawMark(surface, mark, colour);
  if (mode === "cube" && isShown) drawCube(surface, scene);
}

/**
 * Paints the source twice in the same place: blurred all over, then sharp inside an ellipse around
 * the point.
 */
function drawBlurred(surface: Surface, source: Source, { point, size }: Scene): void {
  surface.filter = "blur(16px)";
  fitContain(surface, source);
  surface.filter = "none";
  // Restoring is the way to drop a clip; without it later drawings would be cut to this ellipse.
  surface.save();
  surface.beginPath();
  surface.ellipse(point.x, point.y, size * 1.15, size * 1.3, 0, 0, 2 * Math.PI);
  surface.clip();
  fitContain(surface, source);
  surface.restore();
}

function drawMark(surface: Surface, { shape, from, to }: Mark, colour: string): void {
  surface.strokeStyle = surface.fillStyle = colour;
  surface.lineWidth = 5;
  surface.lineCap = "round";
  surface.beginPath();
  if (shape === "circle") {
    // At least 4, so a level drag still gives a visible shape. From 100, 100 to 160, 100 the radii
    // are 30 and 4.
    const radius = (a: number, b: number) => Math.max(4, Math.abs(a - b) / 2);
    const [x, y] = [(from.x + to.x) / 2, (from.y + to.y) / 2];
    surface.ellipse(x, y, radius(from.x, to.x), radius(from.y, to.y), 0, 0, 2 * Math.PI);
    surface.stroke();
    return;
  }
  surface.moveTo(from.x, from.y);
  surface.lineTo(to.x, to.y);
  surface.stroke();
  const direction = Math.atan2(to.y - from.y, to.x - from.x);
  surface.beginPath();
  surface.moveTo(to.x, to.y);
  // Both back corners lie 17 pixels from the tip. An arrow pointing right to 100, 100 gets them at
  // about 84.7, 107.4 and 84.7, 92.6.
  for (const angle of [direction - HEAD_ANGLE, direction + HEAD_ANGLE])
    surface.lineTo(to.x - HEAD * Math.cos(angle), to.y - HEAD * Math.sin(angle));
  surface.closePath();
  surface.fill();
}

/** By the cube's own size, from its middle. */
const CUBE: [corners: [x: number, y: number][], shade: string][] = [
  [
    [
      [0, -1],
      [0.83, -0.42],
      [0, 0.17],
      [-0.83, -0.42],
    ],
    "transparent",
  ],
  [
    [
      [-0.83, -0.42],
      [0, 0.17],
      [0, 0.98],
      [-0.83, 0.37],
    ],
    SHADOW,
  ],
  [
    [
      [0, 0.17],
      [0.83, -0.42],
      [0.83, 0.37],
      [0, 0.98],
    ],
    "rgb(0 0 0 / 0.18)",
  ],
];

/**
 * The shadow comes first so that the cube covers part of it. With size 44 at 240, 160 the cube
 * reaches from y = 116 to about 203.
 */
function drawCube(surface: Surface, { point: { x, y }, size, colour }: Scene): void {
  surface.fillStyle = SHADOW;
  surface.beginPath();
  surface.ellipse(x + 4, y + 0.77 * size, 0.85 * size, 0.24 * size, 0, 0, 2 * Math.PI);
  surface.fill();
  surface.strokeStyle = "#fff";
  surface.lineWidth = 2;
  for (const [corners, shade] of CUBE) {
    surface.beginPath();
    for (const [right, down] of corners) surface.lineTo(x + right * size, y + down * size);
    surface.closePath();
    // Filling keeps the current path, so one path takes the colour, then the shade over it, then
    // the white edge.
    for (const fill of [colour, shade]) {
      surface.fillStyle = fill;
      surface.fill();
    }
    surface.stroke();
  }
}
