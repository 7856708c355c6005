/*
 * Checks the arithmetic of the look without a page: filter strings, the place of a picture in its
 * frame, canvas sizes and fades.
 */
import { expect, test } from "vitest";
import { fadeLevel, fitRect, shadeAt, studioCanvasSize, studioFilter } from "./look";

test("a filter applies as strongly as it was set, and the brightness on top of it", () => {
  // At a strength of 65, mono's contrast is 1 + 0.16 × 0.65 = 1.104. NaN counts as no strength,
  // and a brightness of 500 is held at 160.
  const cases: [string, number, number, string][] = [
    ["mono", 100, 100, "brightness(1) contrast(1.16) saturate(0) sepia(0)"],
    ["mono", 65, 100, "brightness(1) contrast(1.104) saturate(0.35) sepia(0)"],
    ["night", 100, 160, "brightness(1.12) contrast(1.24) saturate(1.44) sepia(0)"],
    ["gold", 0, 50, "brightness(0.5) contrast(1) saturate(1) sepia(0)"],
    ["gold", Number.NaN, 500, "brightness(1.6) contrast(1) saturate(1) sepia(0)"],
    ["unknown", 100, 100, "brightness(1) contrast(1) saturate(1) sepia(0)"],
  ];
  for (const [filter, strength, brightness, style] of cases)
    expect(studioFilter({ filter, strength, brightness })).toBe(style);
});

test("a picture fills the frame or lies whole inside it", () => {
  // The smaller scale is 360 / 160 = 2.25, so the width is 202.5 and (640 − 202.5) / 2 = 218.75
  // stays free on each side.
  expect(fitRect(90, 160, 640, 360, "contain")).toEqual({ x: 218.75, y: 0, width: 202.5, height: 360 });
  const { x, y, width, height } = fitRect(90, 160, 640, 360, "cover");
  expect([x, width]).toEqual([0, 640]);
  expect(y).toBeCloseTo((360 - height) / 2);
  expect(height).toBeCloseTo(1137.8, 1);
  expect(studioCanvasSize("16:9", true)).toEqual({ width: 640, height: 360 });
  expect(studioCanvasSize("1:1", false)).toEqual({ width: 720, height: 720 });
});

test("a fade comes and goes within its clip", () => {
  // At 0.25 seconds half of the fade is over, so half of the level 50 gives 0.25. Past the end it
  // stays at 0.
  expect([0, 0.25, 0.5, 3, 5.75, 6, 7].map((t) => fadeLevel(t, 6, 50, 0.5))).toEqual([0, 0.25, 0.5, 0.5, 0.25, 0, 0]);
  expect([0, 5].map((t) => fadeLevel(t, 5, 80, 0))).toEqual([0.8, 0.8]);
  // Longer than half of the clip there is no way back.
  expect([0, 0.75, 1.5, 3].map((t) => shadeAt(t, 3, { videoFade: 2 }))).toEqual([1, 0.5, 0, 1]);
});
