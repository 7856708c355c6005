/*
 * Checks the reader and the tones on pixels made by hand, without a canvas. Drawings of "#" become
 * images in which each letter is a block of 3 by 3 pixels, and the templates are cut from such
 * drawings too. That makes matches exact, so the tests can aim at thresholds, gaps and limits.
 */
import { expect, test } from "vitest";
import { findRuns, type GlyphTemplate, inkBounds, type Pixels, readGlyphs, templateOf } from "./reading";
import { tonesOf } from "./tones";

type Color = [red: number, green: number, blue: number, alpha?: number];
const WHITE: Color = [255, 255, 255];
const INK: Color = [0, 0, 0];

const paint = (width: number, height: number, color: (x: number, y: number) => Color): Pixels => {
  const data = new Uint8ClampedArray(width * height * 4);
  for (let at = 0; at < width * height; at++) {
    const [red, green, blue, alpha = 255] = color(at % width, Math.floor(at / width));
    data.set([red, green, blue, alpha], at * 4);
  }
  return { data, width, height };
};

/** A drawing of signs: "#" is ink, each letter three pixels wide and high. */
const draw = (...rows: string[]): Pixels =>
  paint((rows[0]?.length ?? 0) * 3, rows.length * 3, (x, y) =>
    rows[Math.floor(y / 3)]?.[Math.floor(x / 3)] === "#" ? INK : WHITE,
  );

const template = (symbol: string, ...rows: string[]) => templateOf(symbol, draw(...rows)) as GlyphTemplate;
/**
 * "L" and "l" have the same shape on purpose: on a tie the earlier template wins, so "L" is what
 * must be read.
 */
const SIGNS = [
  template("L", "#..", "#..", "###"),
  template("T", "###", ".#.", ".#."),
  template("l", "#..", "#..", "###"),
];
const read = (...rows: string[]) => readGlyphs(draw(...rows), SIGNS);

// The first two colours add up to 439 and 440, either side of the ink limit, and alpha 160 is just
// too clear. Without ink the width comes out as 1 - 3 = -2.
test("ink is dark and solid, and runs end where it ends", () => {
  const image = paint(
    4,
    1,
    (x) =>
      [
        [146, 146, 147],
        [147, 147, 146],
        [0, 0, 0, 160],
        [0, 0, 0, 161],
      ][x] as Color,
  );
  expect(inkBounds(image, { x: 0, y: 0, w: 4, h: 1 })).toEqual({ x: 0, y: 0, w: 4, h: 1 });
  expect(inkBounds(image, { x: 1, y: 0, w: 2, h: 1 }).w).toBeLessThanOrEqual(0);
  expect(findRuns(2, 9, (at) => at !== 5 && at !== 6)).toEqual([
    [2, 5],
    [7, 9],
  ]);
});

// Signs are 9 pixels high, so a gap of up to 0.47 × 9 = 4.23 joins them. T and L are 3 apart and
// make one word; the next T is 12 away and starts another.
test("signs of a line make words by the gaps between them, and lines stand below each other", () => {
  const { text, words } = read(
    "###.#......###",
    ".#..#.......#.",
    ".#..###.....#.",
    "..............",
    "#.............",
    "#.............",
    "###...........",
  );
  expect(text).toBe("TL T\nL");
  expect(words[0]).toEqual({ text: "TL", box: { x: 0, y: 0, w: 21, h: 9 } });
});

// The block is 15 wide and 9 high, over the limit of 1.6 × 9 = 14.4, so only the bar beside it
// counts. Two rows make 6 pixels, one too few for a line.
test("what is no sign is unknown, a rule or a speck is nothing", () => {
  expect(read("###.#..", "#.#.#..", "###.###").text).toBe("?L");
  expect(read("#####.#", "#####.#", "#####.#").words).toHaveLength(1);
  expect(read("###.#..", "###.#..").text).toBe("");
  expect(read("...").text).toBe("");
});

test("fourteen lines are read", () => {
  const line = ["#..", "#..", "###", "..."];
  expect(read(...Array(15).fill(line).flat()).words).toHaveLength(14);
});

test.each<[color: Color, other: Color, tones: string, color: string]>([
  [INK, WHITE, "الصورة داكنة بمعظمها", "ما في لون قوي غالب"],
  [WHITE, INK, "الصورة فاتحة بمعظمها", "ما في لون قوي غالب"],
  [[120, 120, 160], [0, 90, 0], "في مناطق فاتحة وداكنة", "أزرق"],
  [[120, 156, 120], [156, 120, 120], "في مناطق فاتحة وداكنة", "أخضر"],
  [[120, 155, 120], [156, 120, 120], "في مناطق فاتحة وداكنة", "أحمر"],
])("a picture that is mostly %s, else %s, has a tone and a colour", (color, other, tones, name) => {
  // The first colour fills 28 of 40 columns, or 70 of the 100 samples. In the last case its green
  // leads by exactly 35, which isn't enough, so the red of the other 30 wins.
  const picture = paint(40, 10, (x) => (x < 28 ? color : other));
  expect(tonesOf(picture)).toEqual({ tones, color: name, size: "40 × 10" });
});
