/** In the picture's own pixels. */
export interface Point {
  x: number;
  y: number;
}

export interface Cover extends Point {
  w: number;
  h: number;
}

export const MAX_COVERS = 20;
const MIN_SIDE = 2;

/** What a finger has drawn from one place to the other. Pixels that it touches in part are covered whole. */
export function coverBetween(a: Point, b: Point): Cover {
  const x = Math.floor(Math.min(a.x, b.x));
  const y = Math.floor(Math.min(a.y, b.y));
  return { x, y, w: Math.ceil(Math.max(a.x, b.x)) - x, h: Math.ceil(Math.max(a.y, b.y)) - y };
}

/** Whether a finger has drawn, not only touched. */
export const isDrawn = (a: Point, b: Point): boolean =>
  Math.abs(a.x - b.x) >= MIN_SIDE && Math.abs(a.y - b.y) >= MIN_SIDE;

export function paint(surface: CanvasRenderingContext2D, picture: ImageBitmap, covers: Cover[], dragged?: Cover): void {
  surface.clearRect(0, 0, picture.width, picture.height);
  surface.drawImage(picture, 0, 0);
  // The same in every theme: it goes out with the picture.
  surface.fillStyle = "#16161a";
  for (const { x, y, w, h } of covers) surface.fillRect(x, y, w, h);
  surface.fillStyle = "rgb(22 22 26 / 0.55)";
  if (dragged) surface.fillRect(dragged.x, dragged.y, dragged.w, dragged.h);
}
