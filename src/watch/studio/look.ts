import { PLAIN_FILTER, STUDIO_FILTERS } from "./filters";
import { limit, type StudioEdit, type StudioRatio } from "./project";

const BACKGROUND = "#111218";
const CAPTION_FONT = 'system-ui, "Noto Sans Arabic", sans-serif';
const CAPTION_LINES = 3;
const CAPTION_ANCHORS = { top: 0.13, center: 0.5, bottom: 0.86 };
const LINE_HEIGHT = 1.18;

interface Size {
  width: number;
  height: number;
}

/** What both a page's style and a canvas take as a filter. */
export function studioFilter({ filter, strength, brightness }: Pick<StudioEdit, "filter" | "strength" | "brightness">) {
  const preset = STUDIO_FILTERS.find(({ id }) => id === filter) ?? PLAIN_FILTER;
  const share = limit(strength, 0, 100) / 100;
  const towards = (factor: number) => 1 + (factor - 1) * share;
  const light = (towards(preset.brightness) * limit(brightness, 40, 160)) / 100;
  const part = (name: string, factor: number) => `${name}(${Number(factor.toFixed(4))})`;
  return [
    part("brightness", light),
    part("contrast", towards(preset.contrast)),
    part("saturate", towards(preset.saturation)),
    part("sepia", preset.sepia * share),
  ].join(" ");
}

/** Where a picture lies in the frame: over all of it, or whole inside it. */
export function fitRect(sw: number, sh: number, dw: number, dh: number, fit: string) {
  const scale = (fit === "cover" ? Math.max : Math.min)(dw / sw, dh / sh);
  const [width, height] = [sw * scale, sh * scale];
  return { x: (dw - width) / 2, y: (dh - height) / 2, width, height };
}

export function studioCanvasSize(ratio: StudioRatio, light: boolean): Size {
  const [short, long] = light ? [360, 640] : [720, 1280];
  if (ratio === "9:16") return { width: short, height: long };
  return { width: ratio === "16:9" ? long : short, height: short };
}

/** Rises over the first seconds of a clip and falls over its last ones. */
export function fadeLevel(t: number, length: number, level: number, fade: number): number {
  const seconds = limit(fade, 0, length / 2);
  const share = seconds > 0 ? limit(Math.min(t, length - t) / seconds, 0, 1) : 1;
  return (limit(level, 0, 100) / 100) * share;
}

/** How black a clip's picture is at that second of it. */
export const shadeAt = (t: number, length: number, { videoFade }: Pick<StudioEdit, "videoFade">): number =>
  1 - fadeLevel(t, length, 100, videoFade);

interface Drawing {
  filter: string;
  lines: readonly string[];
}
/** An edit never changes, so what follows from it is found once and not at every frame. */
const drawings = new WeakMap<StudioEdit, Drawing>();

function drawingOf(edit: StudioEdit): Drawing {
  const known = drawings.get(edit);
  if (known) return known;
  const drawing = { filter: studioFilter(edit), lines: captionLines(edit) };
  drawings.set(edit, drawing);
  return drawing;
}

/** Each runs the way that its own first letter tells, whatever the page's language. */
function captionLines({ caption }: StudioEdit): string[] {
  const text = caption.trim();
  const lines = text ? text.split("\n").slice(0, CAPTION_LINES) : [];
  return lines.map((line) => `\u2068${line}\u2069`);
}

/** One frame of the film, as large as the context's canvas. */
export function drawStudioFrame(
  context: CanvasRenderingContext2D,
  video: HTMLVideoElement,
  edit: StudioEdit,
  shade = 0,
): void {
  const { width, height } = context.canvas;
  context.save();
  context.filter = "none";
  context.fillStyle = BACKGROUND;
  context.fillRect(0, 0, width, height);
  if (video.readyState >= video.HAVE_CURRENT_DATA && video.videoWidth > 0 && video.videoHeight > 0) {
    const place = fitRect(video.videoWidth, video.videoHeight, width, height, edit.fit);
    context.filter = drawingOf(edit).filter;
    context.drawImage(video, place.x, place.y, place.width, place.height);
    context.filter = "none";
  }
  drawCaption(context, edit);
  if (shade > 0) {
    context.globalAlpha = limit(shade, 0, 1);
    context.fillStyle = "#000";
    context.fillRect(0, 0, width, height);
  }
  context.restore();
}

/** The words alone, so that the preview shows them exactly as the film does. */
export function drawCaption(context: CanvasRenderingContext2D, edit: StudioEdit): void {
  const { lines } = drawingOf(edit);
  if (lines.length === 0) return;
  const { width, height } = context.canvas;
  const size = Math.round((Math.min(width, height) * limit(edit.fontSize, 3, 13)) / 100);
  const middle = height * CAPTION_ANCHORS[edit.position];
  context.save();
  context.font = `700 ${size}px ${CAPTION_FONT}`;
  context.textAlign = "center";
  context.textBaseline = "middle";
  context.globalAlpha = limit(edit.opacity, 0, 100) / 100;
  context.fillStyle = edit.color;
  context.shadowColor = "#0009";
  context.shadowBlur = 0.16 * size;
  for (const [index, line] of lines.entries()) {
    const y = middle + (index - (lines.length - 1) / 2) * size * LINE_HEIGHT;
    context.fillText(line, width / 2, y, width * 0.9);
  }
  context.restore();
}
