/*
 * Exercises the pure parts of drawing on a photo: block sizes, pixel rectangles, averaging and the
 * undo history. No canvas is involved; pixels are a plain RGBA array, and history is read through
 * its joined texts.
 */
import { expect, test } from "vitest";
import { createEditHistory } from "./history";
import { layerRect, type PhotoLayer, pixelateArea, pixelBlockSize } from "./layers";

// Three hundredths of the shorter side times the strength: 3 * 10 * 1.6 = 48. Strength has a floor
// of 0.6, the result one of 6.
test.each<[string, number, number, number]>([
  ["of the usual size", 1.6, 1000, 48],
  ["on the preview of the same picture", 1.6, 500, 24],
  ["without a size", Number.NaN, 1000, 48],
  ["smaller than allowed", 0.1, 1000, 18],
  ["on a tiny picture", 1, 100, 6],
])("blocks %s", (_, size, side, block) => expect(pixelBlockSize(size, side, side * 2)).toBe(block));

test("two corners span whole pixels inside the picture, whichever comes first", () => {
  expect(layerRect([0.31, 0.9], [0.1, 0.7], 10, 10)).toEqual({ x: 1, y: 7, w: 3, h: 2 });
  expect(layerRect([-1, 0], [2, 0.5], 7, 7)).toEqual({ x: 0, y: 0, w: 7, h: 4 });
  // Equal x gives zero width, hence no rectangle.
  expect(layerRect([0.5, 0], [0.5, 1], 10, 10)).toBeUndefined();
});

test("an area becomes the averages of its blocks, and nothing beside it changes", () => {
  const pixels = new Uint8ClampedArray(5 * 4 * 4).map((_, at) => (at % 4 === 0 ? at / 4 : 9));
  const reds = () => Array.from({ length: 20 }, (_, at) => pixels[at * 4]);
  const before = reds();
  // One byte short of 5 * 4 * 4, so nothing may change.
  pixelateArea(pixels.subarray(0, 79), 5, 4, { x: 0, y: 0, w: 5, h: 4 }, 2);
  expect(reds()).toEqual(before);
  // Rounds outwards to columns 1–3 and rows 0–1, with blocks of 2. Column 1 stands alone: (1 + 6)
  // / 2 rounds to 4.
  pixelateArea(pixels, 5, 4, { x: 1, y: 0.5, w: 2.5, h: 1.5 }, 2.9);
  const rows = [
    [0, 4, 5, 5, 4],
    [5, 4, 5, 5, 9],
    [10, 11, 12, 13, 14],
    [15, 16, 17, 18, 19],
  ];
  expect(reds()).toEqual(rows.flat());
  expect(new Set(pixels.filter((_, at) => at % 4 > 0))).toEqual(new Set([9]));
});

test("a new drawing ends what could be brought back", () => {
  const layer = (text: string): PhotoLayer => ({ kind: "sticker", size: 1, at: [0, 0], text });
  const history = createEditHistory([layer("1")]);
  const texts = () => history.list.map((one) => "text" in one && one.text).join("");
  history.add(layer("2"));
  history.add(layer("3"));
  expect([history.undo(), history.undo(), history.redo(), texts()]).toEqual([true, true, true, "12"]);
  history.add(layer("4"));
  expect([history.redo(), history.canRedo, texts()]).toEqual([false, false, "124"]);
  // Ends because undoing an empty list returns false.
  while (history.undo());
  expect([history.canUndo, history.canRedo, texts()]).toEqual([false, true, ""]);
});
