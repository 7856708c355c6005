// Reads printed capitals and digits by laying each sign over the same signs as this phone draws them.

/** As a canvas gives them: red, green, blue and alpha of each pixel. */
export type Pixels = Pick<ImageData, "data" | "width" | "height">;

/**
 * In whole pixels of the image. The right and bottom edges, x + w and y + h, are the first pixels
 * outside.
 */
export interface Box {
  x: number;
  y: number;
  w: number;
  h: number;
}

/**
 * A sign's shape, stretched to one fixed grid so that any two sizes compare cell by cell. The
 * ratio keeps what the stretching loses: a thin bar and a wide block would both fill the grid.
 */
export interface Glyph {
  /** the grid's cells, 32 to a number */
  bits: Uint32Array;
  /** width by height */
  ratio: number;
}

export interface GlyphTemplate extends Glyph {
  symbol: string;
}

export interface Word {
  text: string;
  box: Box;
}

export interface Reading {
  text: string;
  words: Word[];
}

const GLYPH_COLUMNS = 15;
const GLYPH_ROWS = 20;
/**
 * 300 cells take ten numbers of 32 bits, the last one partly used.
 */
const CELLS = GLYPH_COLUMNS * GLYPH_ROWS;
const INK_SHARE = 0.48;

const MIN_HEIGHT = 7;
const MIN_WIDTH = 2;
const MAX_RATIO = 1.6;
const MAX_LINES = 14;
const MAX_GLYPHS = 100;
/**
 * A share of the tallest sign in the line, so the limit grows with the print.
 */
const WORD_GAP = 0.47;

const RATIO_WEIGHT = 0.2;
const WORST_MATCH = 0.235;
const UNKNOWN = "?";

/**
 * Ink needs an alpha over 160 and a colour sum under 440, so any dark colour will do, not just
 * black.
 */
function isInk({ data, width }: Pixels, x: number, y: number): boolean {
  const at = (y * width + x) * 4;
  return (data[at + 3] ?? 0) > 160 && (data[at] ?? 0) + (data[at + 1] ?? 0) + (data[at + 2] ?? 0) < 440;
}

/** Where the test holds without a break: from the first number to before the second. */
export function findRuns(from: number, to: number, test: (at: number) => boolean): [start: number, end: number][] {
  const runs: [number, number][] = [];
  let start = -1;
  // The loop goes one past the last place, where nothing holds, so that a run reaching the end is
  // closed as well.
  for (let at = from; at <= to; at++) {
    const holds = at < to && test(at);
    if (holds && start < 0) start = at;
    if (holds || start < 0) continue;
    runs.push([start, at]);
    start = -1;
  }
  return runs;
}

/** The smallest box around all ink in another one. Without any it has no size. */
export function inkBounds(image: Pixels, { x, y, w, h }: Box): Box {
  // The edges start swapped, so the first ink pixel sets all four. If none comes, width and height
  // stay zero or negative, which callers must check before they divide.
  let [left, top, right, bottom] = [x + w, y + h, x, y];
  for (let row = y; row < y + h; row++)
    for (let column = x; column < x + w; column++) {
      if (!isInk(image, column, row)) continue;
      left = Math.min(left, column);
      top = Math.min(top, row);
      right = Math.max(right, column + 1);
      bottom = Math.max(bottom, row + 1);
    }
  return { x: left, y: top, w: right - left, h: bottom - top };
}

export function glyphBits(image: Pixels, { x, y, w, h }: Box): Uint32Array {
  const bits = new Uint32Array(Math.ceil(CELLS / 32));
  // Gives the pixels under one cell, always at least one. A box 9 wide has fewer pixels than the
  // 15 columns, so cells share them: cell 1 runs from floor(0.6) = 0 to ceil(1.2) = 2.
  const span = (start: number, size: number, cell: number, cells: number): [from: number, to: number] => {
    const from = Math.floor(start + (cell * size) / cells);
    const to = Math.max(from + 1, Math.ceil(start + ((cell + 1) * size) / cells));
    return [from, Math.min(to, start + size)];
  };
  for (let cell = 0; cell < CELLS; cell++) {
    const [left, right] = span(x, w, cell % GLYPH_COLUMNS, GLYPH_COLUMNS);
    const [top, bottom] = span(y, h, Math.floor(cell / GLYPH_COLUMNS), GLYPH_ROWS);
    let ink = 0;
    for (let row = top; row < bottom; row++)
      for (let column = left; column < right; column++) if (isInk(image, column, row)) ink++;
    // The cell number splits into a place and a bit: cell 37 is bit 5 of the second number.
    if (ink > INK_SHARE * (right - left) * (bottom - top))
      bits[cell >> 5] = (bits[cell >> 5] ?? 0) | (1 << (cell & 31));
  }
  return bits;
}

const glyphOf = (image: Pixels, box: Box): Glyph => ({ bits: glyphBits(image, box), ratio: box.w / box.h });

/** The sign that fills a drawing. */
export function templateOf(symbol: string, drawing: Pixels): GlyphTemplate | undefined {
  const box = inkBounds(drawing, { x: 0, y: 0, w: drawing.width, h: drawing.height });
  // A sign that leaves no ink gets no template, which also keeps the ratio from dividing by zero.
  return box.w > 0 && box.h > 0 ? { symbol, ...glyphOf(drawing, box) } : undefined;
}

/**
 * Counts set bits without a loop, by adding neighbours in pairs, then fours, then bytes. For
 * binary 1011 the pairs hold 1 and 2, the four holds 3, and the multiplication gathers all bytes
 * in the top one.
 */
function countBits(bits: number): number {
  let pairs = bits - ((bits >>> 1) & 0x55555555);
  pairs = (pairs & 0x33333333) + ((pairs >>> 2) & 0x33333333);
  return Math.imul((pairs + (pairs >>> 4)) & 0x0f0f0f0f, 0x01010101) >>> 24;
}

/**
 * The score is the share of differing cells plus a penalty for another ratio. At equal ratios 70
 * of 300 cells may differ (0.233), but 71 (0.237) give "?". A later template must be strictly
 * better to replace an earlier one.
 */
function symbolOf({ bits, ratio }: Glyph, templates: GlyphTemplate[]): string {
  let best = WORST_MATCH;
  let symbol = UNKNOWN;
  for (const template of templates) {
    const differing = bits.reduce((sum, part, at) => sum + countBits(part ^ (template.bits[at] ?? 0)), 0);
    const score = differing / CELLS + RATIO_WEIGHT * Math.abs(ratio - template.ratio);
    if (score >= best) continue;
    best = score;
    symbol = template.symbol;
  }
  return symbol;
}

export function readGlyphs(image: Pixels, templates: GlyphTemplate[]): Reading {
  // A row needs two ink pixels, so a lone dot doesn't bridge two lines. Runs that are too low are
  // dropped before the limit and don't use up one of the fourteen places.
  const lines = findRuns(0, image.height, (y) => hasInk(image.width, 2, (x) => isInk(image, x, y)))
    .filter(([top, bottom]) => bottom - top >= MIN_HEIGHT)
    .slice(0, MAX_LINES)
    .map(([top, bottom]) => readLine(image, top, bottom - top, templates))
    .filter((words) => words.length > 0);
  return { text: lines.map((words) => words.map(({ text }) => text).join(" ")).join("\n"), words: lines.flat() };
}

/** Whether the test holds at least so many times. */
function hasInk(length: number, times: number, test: (at: number) => boolean): boolean {
  let found = 0;
  // Counting stops once enough are found, so the equality below can't be overshot.
  for (let at = 0; at < length && found < times; at++) if (test(at)) found++;
  return found === times;
}

function readLine(image: Pixels, y: number, h: number, templates: GlyphTemplate[]): Word[] {
  // Signs are parted by columns without ink; two that touch form one run and are matched as one.
  // The limit of 100 comes before the filter, so specks count towards it.
  const glyphs = findRuns(0, image.width, (x) => hasInk(h, 1, (row) => isInk(image, x, y + row)))
    .slice(0, MAX_GLYPHS)
    .map(([left, right]) => inkBounds(image, { x: left, y, w: right - left, h }))
    .filter(({ w, h }) => h >= MIN_HEIGHT && w >= MIN_WIDTH && w <= MAX_RATIO * h)
    .map((box) => ({ box, text: symbolOf(glyphOf(image, box), templates) }));

  // Without any sign this is minus infinity, but then the loop below has nothing to go through.
  const gap = WORD_GAP * Math.max(...glyphs.map(({ box }) => box.h));
  const words: Word[] = [];
  let end = Number.NEGATIVE_INFINITY;
  for (const glyph of glyphs) {
    const word = words.at(-1);
    if (word && glyph.box.x - end <= gap)
      words[words.length - 1] = { text: word.text + glyph.text, box: around(word.box, glyph.box) };
    else words.push(glyph);
    // The gap is measured from the last sign's right edge, in the left-to-right order findRuns
    // gives.
    end = glyph.box.x + glyph.box.w;
  }
  return words;
}

function around(one: Box, other: Box): Box {
  const [x, y] = [Math.min(one.x, other.x), Math.min(one.y, other.y)];
  const right = Math.max(one.x + one.w, other.x + other.w);
  const bottom = Math.max(one.y + one.h, other.y + other.h);
  return { x, y, w: right - x, h: bottom - y };
}
