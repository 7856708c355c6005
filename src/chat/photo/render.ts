import { adjustmentFilter, cropRect, type PhotoEdit, turnedSize } from "./edit";
import {
  type AreaLayer,
  type HidingLayer,
  isHidingLayer,
  layerRect,
  type PhotoLayer,
  type Point,
  pixelateArea,
  pixelBlockSize,
  sizeUnit,
} from "./layers";

type Context = CanvasRenderingContext2D | OffscreenCanvasRenderingContext2D;
type ShownLayer = Exclude<PhotoLayer, HidingLayer>;

/** What the layers are drawn on. */
interface Ground {
  picture: ImageBitmap;
  edit: PhotoEdit;
  width: number;
  height: number;
}

const FONT = "Cairo, system-ui, sans-serif";
const BLACK = "#000000";

/** Draws the whole result into a canvas of that size: what the editor shows and what is sent come from here alone. */
export function renderPhotoEdit(
  context: Context,
  picture: ImageBitmap,
  edit: PhotoEdit,
  layers: readonly PhotoLayer[],
  width: number,
  height: number,
): void {
  const ground = { picture, edit, width, height };
  context.clearRect(0, 0, width, height);
  drawPicture(context, ground);
  drawLayers(context, ground, layers);
  hideAreas(context, layers, width, height);
}

function drawPicture(context: Context, { picture, edit, width }: Ground, blur = ""): void {
  const crop = cropRect(picture.width, picture.height, edit);
  const turned = turnedSize(picture.width, picture.height, edit);
  const scale = width / crop.w;
  context.save();
  context.filter = `${adjustmentFilter(edit)} ${blur}`.trim() || "none";
  context.imageSmoothingQuality = "high";
  context.scale(scale, scale);
  context.translate(turned.w / 2 - crop.x, turned.h / 2 - crop.y);
  context.rotate((edit.rot * Math.PI) / 180);
  if (edit.flip) context.scale(-1, 1);
  context.drawImage(picture, -picture.width / 2, -picture.height / 2);
  context.restore();
}

/** Draws what shows on the picture; what hides waits until everything else is there. */
export function drawLayers(context: Context, ground: Ground, layers: readonly PhotoLayer[]): void {
  for (const layer of layers) {
    if (isHidingLayer(layer)) continue;
    context.save();
    drawLayer(context, ground, layer);
    context.restore();
  }
}

function drawLayer(context: Context, ground: Ground, layer: ShownLayer): void {
  const { width, height } = ground;
  const place = ([x, y]: Point): Point => [x * width, y * height];
  const thickness = layer.size * sizeUnit(width, height);
  context.lineCap = context.lineJoin = "round";
  context.lineWidth = thickness;
  if ("color" in layer) context.strokeStyle = context.fillStyle = layer.color;
  if (layer.kind === "pen") drawLine(context, layer.points.map(place));
  else if ("text" in layer) drawText(context, layer, place(layer.at), thickness);
  else if (layer.kind === "blur") drawBlurred(context, ground, layer, thickness);
  else {
    const [x, y] = place(layer.from);
    const [toX, toY] = place(layer.to);
    if (layer.kind === "box") context.strokeRect(x, y, toX - x, toY - y);
    else drawArrow(context, [x, y], [toX, toY], thickness);
  }
}

function drawLine(context: Context, [first, ...others]: Point[]): void {
  if (!first) return;
  context.beginPath();
  context.moveTo(...first);
  // A line to where one already is would leave no dot.
  if (others.length === 0) context.lineTo(first[0] + 0.1, first[1]);
  for (const point of others) context.lineTo(...point);
  context.stroke();
}

function drawText(
  context: Context,
  layer: Extract<PhotoLayer, { text: string }>,
  [x, y]: Point,
  thickness: number,
): void {
  // Isolated, it runs the way that its own first letter tells, wherever the canvas stands.
  const text = `\u2068${layer.text}\u2069`;
  context.textAlign = "center";
  context.textBaseline = "middle";
  if (layer.kind === "sticker") {
    context.font = `${thickness * 2.2}px ${FONT}`;
    context.fillText(text, x, y);
    return;
  }
  const size = thickness * 1.1;
  context.font = `800 ${size}px ${FONT}`;
  context.lineWidth = Math.max(2, size / 7);
  context.strokeStyle = layer.color.toLowerCase() === BLACK ? "#ffffff" : "#000000b3";
  context.strokeText(text, x, y);
  context.fillText(text, x, y);
}

function drawArrow(context: Context, [startX, startY]: Point, [x, y]: Point, thickness: number): void {
  const angle = Math.atan2(y - startY, x - startX);
  const head = Math.max(10, 3.2 * thickness);
  const behindTip = (distance: number, turn = 0): Point => [
    x - distance * Math.cos(angle + turn),
    y - distance * Math.sin(angle + turn),
  ];
  drawLine(context, [[startX, startY], behindTip(0.6 * head)]);
  context.beginPath();
  context.moveTo(x, y);
  context.lineTo(...behindTip(head, -0.45));
  context.lineTo(...behindTip(head, 0.45));
  context.fill();
}

/** Blurs the picture itself: what was drawn there before is gone under it. */
function drawBlurred(context: Context, ground: Ground, { from, to }: AreaLayer, thickness: number): void {
  const rect = layerRect(from, to, ground.width, ground.height);
  if (!rect || rect.w <= 2 || rect.h <= 2) return;
  const patch = new OffscreenCanvas(rect.w, rect.h).getContext("2d");
  if (!patch) return;
  patch.translate(-rect.x, -rect.y);
  drawPicture(patch, ground, `blur(${Math.max(4, 2 * thickness)}px)`);
  patch.resetTransform();
  // At the picture's border half of the blur is the nothing beside it, and the sharp picture would show through.
  // Laid over itself it closes.
  for (let times = 0; times < 5; times++) patch.drawImage(patch.canvas, 0, 0);
  context.globalCompositeOperation = "source-atop";
  context.drawImage(patch.canvas, rect.x, rect.y);
  // There is a new one for every frame of a drag: its memory can't wait to be collected.
  patch.canvas.width = 0;
}

/** Changes the pixels themselves, above all else: what was there is in no file made of this canvas. */
export function hideAreas(context: Context, layers: readonly PhotoLayer[], width: number, height: number): void {
  const hiding = layers.filter(isHidingLayer);
  for (const { kind, size, from, to } of hiding) {
    const rect = kind === "pixelate" && layerRect(from, to, width, height);
    if (!rect) continue;
    const block = pixelBlockSize(size, width, height);
    // From the last lines of the canvas's grid, so that all blocks of a picture lie on one.
    const [insetX, insetY] = [rect.x % block, rect.y % block];
    const [left, top] = [rect.x - insetX, rect.y - insetY];
    const pixels = context.getImageData(left, top, rect.w + insetX, rect.h + insetY);
    pixelateArea(pixels.data, pixels.width, pixels.height, { ...rect, x: insetX, y: insetY }, block);
    context.putImageData(pixels, left, top);
  }
  context.fillStyle = BLACK;
  for (const { kind, from, to } of hiding) {
    const rect = kind === "redact" && layerRect(from, to, width, height);
    if (rect) context.fillRect(rect.x, rect.y, rect.w, rect.h);
  }
}
