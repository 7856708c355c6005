/*
 * Turns a picture file into a small canvas, and reads printed signs and tones from its pixels. A
 * file is checked by its type, size and header before it is decoded, so a picture with too many
 * pixels never gets that far. Reading compares the pixels with templates drawn from local fonts.
 * These are drawn once and shared through one promise, while the tones need no templates.
 */
import { untilPainted } from "../../core/painted";
import { PICTURE_TYPES } from "../kit/media";
import { readImageHeaderSize } from "../kit/pictures";
import { type GlyphTemplate, type Reading, readGlyphs, templateOf } from "./reading";
import { type Tones, tonesOf } from "./tones";

const MAX_BYTES = 6_000_000;
const HEADER_BYTES = 256_000;
const MAX_SIDE = 8_000;
const MAX_PIXELS = 16_000_000;
/**
 * Larger pictures are shrunk to this, which bounds the pixels that reading and tone checks go
 * through.
 */
const LONGEST_SIDE = 960;

/** A picture as it is read: on white, and no larger than that takes. */
export async function loadPictureCanvas(file: File): Promise<HTMLCanvasElement> {
  if (!PICTURE_TYPES.includes(file.type) || file.size < 1 || file.size > MAX_BYTES) throw new Error("unsupported");
  const header = new Uint8Array(await file.slice(0, HEADER_BYTES).arrayBuffer());
  // A header that gives no size counts as 0 by 0, and so fails the next check.
  const { width, height } = readImageHeaderSize(header, file.type) ?? { width: 0, height: 0 };
  const isFine = Math.min(width, height) > 0 && Math.max(width, height) <= MAX_SIDE && width * height <= MAX_PIXELS;
  if (!isFine) throw new Error("invalid-dimensions");
  const picture = await createImageBitmap(file);
  try {
    const scale = Math.min(1, LONGEST_SIDE / Math.max(picture.width, picture.height));
    // A thin picture keeps at least one pixel: 8,000 by 1 is scaled by 0.12 and would otherwise
    // round to no height.
    const side = (pixels: number) => Math.max(1, Math.round(pixels * scale));
    const surface = surfaceOf(side(picture.width), side(picture.height));
    const { canvas } = surface;
    // White must go down before the picture. Clear pixels would otherwise stay 0, 0, 0, which
    // tonesOf counts as dark since it ignores alpha.
    surface.fillStyle = "#fff";
    surface.fillRect(0, 0, canvas.width, canvas.height);
    surface.drawImage(picture, 0, 0, canvas.width, canvas.height);
    return canvas;
  } finally {
    // The bitmap is released even when no drawing surface can be had.
    picture.close();
  }
}

function surfaceOf(width: number, height: number): CanvasRenderingContext2D {
  const canvas = Object.assign(document.createElement("canvas"), { width, height });
  const surface = canvas.getContext("2d", { willReadFrequently: true });
  if (!surface) throw new Error("unavailable");
  return surface;
}

function pixelsOf(canvas: HTMLCanvasElement): ImageData {
  const surface = canvas.getContext("2d");
  if (!surface) throw new Error("unavailable");
  return surface.getImageData(0, 0, canvas.width, canvas.height);
}

/**
 * The pixels are taken before the wait for templates, so later drawing on the canvas doesn't
 * change what is read.
 */
export const readPrintedText = async (canvas: HTMLCanvasElement): Promise<Reading> =>
  readGlyphs(pixelsOf(canvas), await buildGlyphTemplates());

export const describeTones = (canvas: HTMLCanvasElement): Tones => tonesOf(pixelsOf(canvas));

const GLYPH_SYMBOLS = "ABCDEFGHIJKLMNOPQRSTUVWXYZ0123456789";
const FONTS = ["monospace", "sans-serif", "serif"].flatMap((family) => [`400 46px ${family}`, `700 46px ${family}`]);
const DRAWING_SIDE = 80;

let templates: Promise<GlyphTemplate[]> | undefined;

/** Each sign as this phone's own fonts draw it. That takes a moment, once: begin while the picture loads. */
export function buildGlyphTemplates(): Promise<GlyphTemplate[]> {
  if (templates) return templates;
  templates = drawTemplates();
  // A failed drawing is forgotten, so that the next call tries again. Callers of this one still
  // get the error, as they hold the first promise.
  templates.catch(() => {
    templates = undefined;
  });
  return templates;
}

async function drawTemplates(): Promise<GlyphTemplate[]> {
  const surface = surfaceOf(DRAWING_SIDE, DRAWING_SIDE);
  surface.textAlign = "left";
  const drawn: GlyphTemplate[] = [];
  for (const font of FONTS) {
    surface.font = font;
    for (const symbol of GLYPH_SYMBOLS) {
      // The square is wiped for each sign; ink left from the last one would widen the bounds of
      // the next.
      surface.fillStyle = "#fff";
      surface.fillRect(0, 0, DRAWING_SIDE, DRAWING_SIDE);
      surface.fillStyle = "#000";
      surface.fillText(symbol, 4, 59);
      const template = templateOf(symbol, surface.getImageData(0, 0, DRAWING_SIDE, DRAWING_SIDE));
      if (template) drawn.push(template);
    }
    // Nothing on the page stands still for long.
    await untilPainted();
  }
  return drawn;
}
