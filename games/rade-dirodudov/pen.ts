import { MAX_POINTS, type Point, type Stroke } from "./round";

/** Adds a point. A long stroke is thinned, so that it keeps its whole length within the limit. */
export function append(points: Point[], point: Point): Point[] {
  const kept = points.length < MAX_POINTS ? points : points.filter((_, i) => i % 2 === 0 || i === points.length - 1);
  return [...kept, point];
}

interface PenUse {
  canDraw(): boolean;
  pointOf(event: PointerEvent): Point;
  style(): { color: string; width: number };
  /** The line has grown or gone. */
  moved(): void;
  drawn(stroke: Stroke): void;
}

/** Follows the one pointer that draws on the board. */
export function createPen(canvas: HTMLCanvasElement, use: PenUse) {
  let line: Stroke | null = null;
  let pointer = -1;

  const drop = () => {
    if (!line) return;
    line = null;
    if (canvas.hasPointerCapture(pointer)) canvas.releasePointerCapture(pointer);
  };

  canvas.addEventListener("pointerdown", (event) => {
    if (line || !use.canDraw()) return;
    pointer = event.pointerId;
    line = { points: [use.pointOf(event)], ...use.style() };
    try {
      canvas.setPointerCapture(pointer);
    } catch {
      // The pointer is already gone; what follows it will not come either way.
    }
    use.moved();
  });

  canvas.addEventListener("pointermove", (event) => {
    if (!line || event.pointerId !== pointer) return;
    line = { ...line, points: append(line.points, use.pointOf(event)) };
    use.moved();
  });

  canvas.addEventListener("pointerup", (event) => {
    if (!line || event.pointerId !== pointer) return;
    const stroke = { ...line, points: append(line.points, use.pointOf(event)) };
    line = null;
    use.drawn(stroke);
  });

  canvas.addEventListener("pointercancel", (event) => {
    if (event.pointerId !== pointer) return;
    drop();
    use.moved();
  });

  return {
    get line() {
      return line;
    },
    drop,
  };
}
