import type { Rect } from "./edit";

/** Shares of the edited picture's width and height. */
export type Point = readonly [x: number, y: number];

type AreaKind = "arrow" | "box" | "blur" | "pixelate" | "redact";

/** What is drawn on a picture. Sizes are relative, so that a drawing is the same on a picture of any size. */
export type PhotoLayer =
  | { kind: "pen"; color: string; size: number; points: readonly Point[] }
  | { kind: "text"; color: string; size: number; at: Point; text: string }
  | { kind: "sticker"; size: number; at: Point; text: string }
  | AreaLayer;

export interface AreaLayer {
  kind: AreaKind;
  color: string;
  size: number;
  from: Point;
  to: Point;
}

export type HidingLayer = AreaLayer & { kind: "pixelate" | "redact" };

/** Takes what lies under it out of the picture for good. */
export const isHidingLayer = (layer: PhotoLayer): layer is HidingLayer => hides(layer.kind);
export const hides = (tool: string): boolean => tool === "pixelate" || tool === "redact";

/** A hundredth of the shorter side: what sizes are counted in. */
export const sizeUnit = (width: number, height: number) => Math.min(width, height) / 100;

/** Shares become pixels by a multiplication, which may miss a whole number by a hair. */
const HAIR = 1e-6;

/** The whole pixels that two corners span; nothing when there are none. */
export function layerRect(from: Point, to: Point, width: number, height: number): Rect | undefined {
  const span = (one: number, other: number, length: number) => {
    const start = Math.max(0, Math.floor(Math.min(one, other) * length + HAIR));
    const end = Math.min(length, Math.ceil(Math.max(one, other) * length - HAIR));
    return [start, end - start] as const;
  };
  const [x, w] = span(from[0], to[0], width);
  const [y, h] = span(from[1], to[1], height);
  return w > 0 && h > 0 ? { x, y, w, h } : undefined;
}

/** Not so a tap with a tool that wants a drag: nothing to see, but one more step to undo, and a picture held fast. */
export function leavesTrace(layer: PhotoLayer, width: number, height: number): boolean {
  if (!("from" in layer)) return true;
  const { kind, from, to } = layer;
  if (kind === "arrow" || kind === "box") return from[0] !== to[0] || from[1] !== to[1];
  return layerRect(from, to, width, height) !== undefined;
}

export function pixelBlockSize(size: number, width: number, height: number): number {
  const strength = Math.max(0.6, Number.isFinite(size) ? size : 1.6);
  return Math.max(6, Math.round(3 * sizeUnit(width, height) * strength));
}

/**
 * Replaces what a rectangle shows by the averages of its blocks. They stand on a grid from the corner of the given
 * pixels (RGBA), and only the part inside the rectangle counts and changes.
 */
export function pixelateArea(pixels: Uint8ClampedArray, width: number, height: number, rect: Rect, block: number) {
  const edge = Math.max(2, Math.floor(block));
  const left = Math.max(0, Math.floor(rect.x));
  const top = Math.max(0, Math.floor(rect.y));
  const right = Math.min(width, Math.ceil(rect.x + rect.w));
  const bottom = Math.min(height, Math.ceil(rect.y + rect.h));
  if (pixels.length < width * height * 4) return;
  for (let y = top; y < bottom; y = nextLine(y, edge, bottom))
    for (let x = left; x < right; x = nextLine(x, edge, right))
      flatten(pixels, width, x, y, nextLine(x, edge, right), nextLine(y, edge, bottom));
}

/** of the grid, or the end of the area */
const nextLine = (at: number, edge: number, end: number) => Math.min(end, at - (at % edge) + edge);

function flatten(pixels: Uint8ClampedArray, width: number, left: number, top: number, right: number, bottom: number) {
  const count = (right - left) * (bottom - top);
  for (let channel = 0; channel < 4; channel++) {
    const eachValue = (run: (at: number) => void) => {
      for (let y = top; y < bottom; y++) for (let x = left; x < right; x++) run((y * width + x) * 4 + channel);
    };
    let sum = 0;
    eachValue((at) => {
      sum += pixels[at] ?? 0;
    });
    const average = Math.round(sum / count);
    eachValue((at) => {
      pixels[at] = average;
    });
  }
}
