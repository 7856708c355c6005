// An invented town that covers the earth. What is drawn follows from the place alone, so that the pictures of one zoom
// level fit each other and show the same streets as the next.

const SIZE = 256;
/** Streets, wider ones and highways: each kind cuts the world into so many parts, as a power of two. */
const WAYS = [17, 15, 13, 11, 9, 7, 5, 3].map((level) => ({
  level,
  colour: level === 17 ? "#fff" : level === 15 ? "#f6dc93" : "#ecb877",
}));
const AREAS = [
  { level: 17, colour: "#bcdcae", share: 0.07 },
  { level: 15, colour: "#9cc8dc", share: 0.05 },
  { level: 7, colour: "#9cc8dc", share: 0.3 },
];

/** Always the same number from 0 to 1 for the same whole numbers. */
function chance(one: number, two: number, three = 0): number {
  const mixed = Math.sin(one * 12.9898 + two * 78.233 + three * 37.719) * 43_758.5453;
  return mixed - Math.floor(mixed);
}

/** One of the map's square pictures, as SVG. */
export function drawTile(zoom: number, column: number, row: number): string {
  /** the picture's pixel at which a street lies that runs from north to south (0) or from east to west (1) */
  const place = (level: number, index: number, axis: number) => {
    const share = index + 0.5 * chance(index % 2 ** level, level, axis);
    return (share * 2 ** (zoom - level) - (axis ? row : column)) * SIZE;
  };
  /** the streets of a level that touch the picture, with one more on either side */
  const near = (level: number, axis: number) => {
    const at = (axis ? row : column) * 2 ** (level - zoom);
    const count = Math.ceil(2 ** (level - zoom)) + 3;
    return Array.from({ length: count }, (_, index) => Math.floor(at) - 1 + index);
  };
  const isDrawn = ({ level }: { level: number }) => level <= zoom + 2 && level > zoom - 9;

  const shapes: string[] = [];
  for (const { level, colour, share } of AREAS.filter(isDrawn))
    for (const x of near(level, 0))
      for (const y of near(level, 1)) {
        if (chance(x, y, level) > share) continue;
        const [left, top] = [place(level, x, 0), place(level, y, 1)];
        const [width, height] = [place(level, x + 1, 0) - left, place(level, y + 1, 1) - top];
        shapes.push(`<path fill="${colour}" d="M${left} ${top}h${width}v${height}h${-width}z"/>`);
      }
  for (const { level, colour } of WAYS.filter(isDrawn)) {
    const width = Math.min(16, 9 * 2 ** ((zoom - level) / 2));
    const lines = [
      ...near(level, 0).map((index) => `M${place(level, index, 0)} -9v274`),
      ...near(level, 1).map((index) => `M-9 ${place(level, index, 1)}h274`),
    ].join("");
    shapes.push(`<path stroke="#cfc8bb" stroke-width="${width + 2}" d="${lines}"/>`);
    shapes.push(`<path stroke="${colour}" stroke-width="${width}" d="${lines}"/>`);
  }
  const ground = `<path fill="#e9e5dc" d="M0 0h${SIZE}v${SIZE}H0z"/>`;
  const open = `<svg xmlns="http://www.w3.org/2000/svg" width="${SIZE}" height="${SIZE}">`;
  return `${open}${ground}${shapes.join("")}</svg>`;
}
