export interface Point {
  x: number;
  y: number;
}
export interface Size {
  width: number;
  height: number;
}
export type Fit = "contain" | "cover";

export const distance = (one: Point, other: Point): number => Math.hypot(other.x - one.x, other.y - one.y);

/** The value if it is a fraction of a side. */
export const unitCoordinate = (value: unknown): number | null =>
  typeof value === "number" && value >= 0 && value <= 1 ? value : null;

/** Where in a picture, as fractions of it, a point of the box lies that shows it. Nothing beside the picture. */
export function mapPointToVideo(
  x: number,
  y: number,
  box: Size & { left: number; top: number },
  picture: Size,
  fit: Fit = "contain",
): Point | null {
  if (![x, y, box.left, box.top].every(Number.isFinite)) return null;
  if (![box.width, box.height, picture.width, picture.height].every((side) => Number.isFinite(side) && side > 0))
    return null;
  const isInside = x >= box.left && x <= box.left + box.width && y >= box.top && y <= box.top + box.height;
  if (!isInside) return null;
  const choose = fit === "cover" ? Math.max : Math.min;
  const scale = choose(box.width / picture.width, box.height / picture.height);
  const [width, height] = [picture.width * scale, picture.height * scale];
  const u = unitCoordinate((x - box.left - (box.width - width) / 2) / width);
  const v = unitCoordinate((y - box.top - (box.height - height) / 2) / height);
  return u === null || v === null ? null : { x: u, y: v };
}

/**
 * The same for an element that is zoomed, moved and turned on the screen. `centre` is where its middle lies there, and
 * `element` its size before all that.
 */
export function mapTouchToVideo(
  x: number,
  y: number,
  centre: Point,
  element: Size,
  picture: Size,
  quarterTurns: number,
  zoom = 1,
  fit: Fit = "contain",
): Point | null {
  const isSound = [x, y, centre.x, centre.y, zoom].every(Number.isFinite) && Number.isInteger(quarterTurns);
  if (!isSound || zoom <= 0) return null;
  let [p, q] = [(x - centre.x) / zoom, (y - centre.y) / zoom];
  for (let turns = ((quarterTurns % 4) + 4) % 4; turns > 0; turns--) [p, q] = [q, -p];
  return mapPointToVideo(p + element.width / 2, q + element.height / 2, { left: 0, top: 0, ...element }, picture, fit);
}
