/*
 * Renders strokes in layers. `paint` hands a new list to `take`, which compares it with the known
 * one and decides whether the sheet can be kept; `draw` then puts the sheet, a stroke still
 * arriving and the strokes on top onto the screen, in that order. The arriving stroke is the entry
 * of `known` at `onSheet`; frames follow one another until `settle` moves it to the sheet.
 * Coordinates and widths are shares of the canvas size.
 */
import { wantsCalm } from "../dom";
import type { Point, Stroke } from "./round";

const ARRIVAL_MS = 550;

function drawStroke(board: CanvasRenderingContext2D, { points, color, width }: Stroke, share = 1): void {
  const { width: w, height: h } = board.canvas;
  const [first] = points;
  if (!first) return;
  board.strokeStyle = board.fillStyle = color;
  board.lineWidth = Math.max(1, width * w);
  board.lineCap = board.lineJoin = "round";
  board.beginPath();
  if (points.length === 1) {
    board.arc(first[0] * w, first[1] * h, board.lineWidth / 2, 0, 2 * Math.PI);
    board.fill();
    return;
  }
  // How far the pen has come, counted in segments. With 5 points and a share of 0.6 it is 2.4: two
  // segments are drawn whole and the third to 0.4 of its length. The share must not exceed 1.
  const end = share * (points.length - 1);
  board.moveTo(first[0] * w, first[1] * h);
  for (let i = 1; i < end + 1; i++) {
    const [from, to] = [points[i - 1], points[i]] as [Point, Point];
    const part = Math.min(1, end - i + 1);
    board.lineTo((from[0] + (to[0] - from[0]) * part) * w, (from[1] + (to[1] - from[1]) * part) * h);
  }
  board.stroke();
}

const isSame = (one: Stroke, other: Stroke) =>
  one === other ||
  (one.color === other.color &&
    one.width === other.width &&
    one.points.length === other.points.length &&
    one.points.every(([x, y], i) => x === other.points[i]?.[0] && y === other.points[i]?.[1]));

/**
 * Paints the drawing. Finished strokes stay on a sheet of their own, so that a long drawing costs nothing while the
 * finger moves. A stroke that somebody else has drawn arrives as if their pen were drawing it.
 */
export function createBoard(canvas: HTMLCanvasElement) {
  const screen = canvas.getContext("2d") as CanvasRenderingContext2D;
  const sheet = document.createElement("canvas").getContext("2d") as CanvasRenderingContext2D;
  sheet.canvas.width = canvas.width;
  sheet.canvas.height = canvas.height;

  let known: Stroke[] = [];
  let onSheet = 0;
  let above: Stroke[] = [];
  let arrivedAt = 0;
  let frame = 0;

  const wipe = (board: CanvasRenderingContext2D) => board.clearRect(0, 0, canvas.width, canvas.height);

  const settle = (count: number) => {
    for (const stroke of known.slice(onSheet, count)) drawStroke(sheet, stroke);
    onSheet = count;
  };

  const take = (strokes: Stroke[], isTheirs: boolean) => {
    // Strokes are compared by value, so equal ones in new objects keep the sheet. A changed or
    // missing earlier stroke forces a full redraw.
    const isLonger = strokes.length >= known.length && known.every((stroke, i) => isSame(stroke, strokes[i] as Stroke));
    const arrives = isTheirs && isLonger && strokes.length === known.length + 1 && !wantsCalm() && !document.hidden;
    if (!isLonger) {
      wipe(sheet);
      onSheet = 0;
    }
    const isNew = !isLonger || strokes.length > known.length;
    known = strokes;
    // `known` is replaced first because `settle` reads it. An arriving stroke stays off the sheet
    // until its time is up or a newer list settles it.
    if (isNew) settle(arrives ? strokes.length - 1 : strokes.length);
    if (arrives) arrivedAt = performance.now();
  };

  const draw = () => {
    frame = 0;
    const share = (performance.now() - arrivedAt) / ARRIVAL_MS;
    if (share >= 1) settle(known.length);
    wipe(screen);
    screen.drawImage(sheet.canvas, 0, 0);
    const arriving = known[onSheet];
    if (arriving) {
      drawStroke(screen, arriving, Math.max(0.02, share));
      frame ||= requestAnimationFrame(draw);
    }
    for (const stroke of above) drawStroke(screen, stroke);
  };

  return {
    /** `over` lies on top: strokes on their way to the server and the line being drawn. */
    paint(strokes: Stroke[], over: Stroke[] = [], isTheirs = false) {
      // Strokes that lay on top before have to be wiped, so an empty `over` alone isn't enough to
      // skip the work.
      const isUnchanged = strokes === known && over.length === 0 && above.length === 0;
      if (isUnchanged) return;
      if (strokes !== known) take(strokes, isTheirs);
      above = over;
      // Without this, a paint during an arrival would start a second chain of frames.
      cancelAnimationFrame(frame);
      draw();
    },
    /** Where the pointer is on the board, from [0, 0] to [1, 1]. */
    pointOf({ clientX, clientY }: PointerEvent): Point {
      const { left, top, width, height } = canvas.getBoundingClientRect();
      const share = (value: number) => Math.min(1, Math.max(0, value));
      return [share((clientX - left) / width), share((clientY - top) / height)];
    },
  };
}
