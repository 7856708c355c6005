/*
 * Draws pale patterns as strings of SVG in one of two ways. Some build a single tile and let
 * `pen.pattern` repeat it across a `rect`, so what crosses one edge of the tile must meet its
 * continuation at the opposite edge. The others walk over the whole page in loops that run past
 * its borders, with chance or noise varying size, tint or place. The exported table wraps the
 * drawing functions with shared settings and does not call them.
 */
import { curve, HEIGHT, number, polar, rect, WIDTH } from "../pen.mjs";

// Light patterns in tints of one colour, close enough to each other to stay behind the words.

const around = (count, point) => Array.from({ length: count }, (_, at) => point(at).map(number).join(" ")).join("L");
/**
 * Walks around the centre with two corners per point, even ones on the outer radius and odd ones
 * on the inner. Eight points give 16 corners, 22.5 degrees apart.
 */
const star = (x, y, radius, inner, points = 8, turn = 0) =>
  `M${around(points * 2, (at) => polar(x, y, at % 2 ? inner : radius, turn + (at * 180) / points))}Z`;

/** Stars that touch each other, with crosses left between them. */
function eightPointedStars(pen) {
  // The outer radius is half the tile, so four tips touch the middles of its edges and meet the
  // tips of the next tiles.
  const size = 216;
  const half = size / 2;
  // An inner radius of 0.765 makes the big star the outline of two squares laid crosswise. The
  // second star is turned by 22.5 degrees, half the angle between tips, so it points into the big
  // one's notches.
  const tile = [
    `<rect width="${size}" height="${size}" fill="#dbe7e4"/>`,
    `<path d="${star(half, half, half, half * 0.765)}" fill="#e9f0ee" stroke="#c4d7d2" stroke-width="4"/>`,
    `<path d="${star(half, half, half * 0.56, half * 0.43, 8, 22.5)}" fill="none" stroke="#c9dbd6" stroke-width="3"/>`,
    `<path d="${star(half, half, half * 0.2, half * 0.1)}" fill="#c9dbd6"/>`,
  ];
  return rect(pen.pattern(size, size, tile.join("")));
}

/** Dots that swell and shrink over the page. */
function smallDots(pen) {
  const noise = pen.noise();
  const dots = [];
  // Odd rows shift by 22, half the spacing, so dots sit between those above.
  for (let row = 0; row * 38 < HEIGHT + 38; row++)
    for (let x = (row % 2) * 22; x < WIDTH + 22; x += 44) {
      // The inner noise shifts where the outer one is read, which bends the swellings from row to
      // row. The added 40 and 200 read other stretches of the same noise. A swell of 0.5 gives
      // radius 10.5, and -1 gives 3.
      const swell = noise(x / 420 + noise(row / 14) * 0.8 + 40, 1) + noise(row / 13 + 200);
      dots.push(`<circle cx="${x}" cy="${row * 38}" r="${number(8 + swell * 5)}"/>`);
    }
  return `${rect("#f3eae6")}<g fill="#e2d0c9">${dots.join("")}</g>`;
}

/** Lines of the sea that lean on each other. */
function fineWaves(pen) {
  const noise = pen.noise();
  const lines = [];
  // Starts above the page and ends below it, because waves move a line up or down and would
  // otherwise bare the edges.
  for (let y = -160; y < HEIGHT + 160; y += 44) {
    const points = [];
    for (let x = -60; x <= WIDTH + 60; x += 60)
      points.push([x, y + 62 * noise(x / 330 + y / 900, 1) + 24 * Math.sin(x / 150 + y / 260)]);
    lines.push(curve(points));
  }
  return `${rect("#e1ecf2")}<path d="${lines.join("")}" fill="none" stroke="#c4d8e3" stroke-width="4.5"/>`;
}

function triangles(pen) {
  // 156 is close to 180 × √3 / 2, which makes the triangles almost equilateral.
  const [side, height] = [180, 156];
  const tints = ["#ece7f1", "#e6e0ee", "#e0d8ea", "#ebe4ee", "#e3dcec"];
  const shapes = [];
  for (let row = 0; row * height < HEIGHT; row++)
    for (let at = -1; at * (side / 2) < WIDTH; at++) {
      const [x, y] = [at * (side / 2), row * height];
      // Direction alternates along a row and between rows, so a base meets the base of the
      // triangle below. At -1 the remainder can be -1, which still counts as odd in this test.
      const up = (at + row) % 2 === 0;
      const path = up
        ? `M${x} ${y + height}h${side}l${-side / 2} ${-height}z`
        : `M${x} ${y}h${side}l${-side / 2} ${height}z`;
      // The outline has the tint of the fill and closes the hairline seams between neighbours.
      const tint = pen.pick(tints);
      shapes.push(`<path d="${path}" fill="${tint}" stroke="${tint}"/>`);
    }
  return shapes.join("");
}

function honeycomb(pen) {
  const radius = 78;
  // Spacing for hexagons that stand on a corner: about 135 across and 117 down, with odd rows
  // moved by half a cell.
  const [wide, high] = [radius * Math.sqrt(3), radius * 1.5];
  const cells = [];
  for (let row = 0; row * high < HEIGHT + radius; row++)
    for (let at = 0; at * wide < WIDTH + wide; at++) {
      const [x, y] = [(at + (row % 2) / 2) * wide, row * high];
      // The second throw happens only if the first fails, so the shares are about 16%, 25% and
      // 59%.
      const fill = pen.random() < 0.16 ? "#f0dba6" : pen.random() < 0.3 ? "#f5e6bf" : "#f8eed2";
      // Pulled in by 7, then widened by 4 through the stroke with its round joins, which leaves a
      // wall of about 4 between cells.
      const hexagon = `M${around(6, (corner) => polar(x, y, radius - 7, 30 + corner * 60))}Z`;
      cells.push(`<path d="${hexagon}" fill="${fill}" stroke="${fill}"/>`);
    }
  return `${rect("#ecd9a8")}<g stroke-width="8" stroke-linejoin="round">${cells.join("")}</g>`;
}

/** An onion-shaped trellis with a flower in each eye. */
function arabesque(pen) {
  const [wide, high] = [240, 340];
  // Half as wide and half as high as the tile on either side of its centre, so eyes touch at their
  // sides and tips. Control points near the axis draw the tips out thin.
  const eye = (x, y) =>
    `M${x} ${y - high / 2}C${x + 14} ${y - 118} ${x + 120} ${y - 96} ${x + 120} ${y}C${x + 120} ${y + 96} ${x + 14} ${y + 118} ${x} ${y + high / 2}C${x - 14} ${y + 118} ${x - 120} ${y + 96} ${x - 120} ${y}C${x - 120} ${y - 96} ${x - 14} ${y - 118} ${x} ${y - high / 2}Z`;
  const petal = (x, y, size, turn) =>
    `<path transform="translate(${x} ${y}) rotate(${turn}) scale(${size})" d="M0 0C-26 -20 -24 -62 0 -88C24 -62 26 -20 0 0Z"/>`;
  // Two full petals and four smaller ones, mirrored at 58 degrees from the upright. The disc comes
  // last to cover the petals' feet.
  const flower = (x, y) =>
    [0, 180].map((turn) => petal(x, y, 1, turn)).join("") +
    [58, 122, 238, 302].map((turn) => petal(x, y, 0.72, turn)).join("") +
    `<circle cx="${x}" cy="${y}" r="11" fill="#ecdcd0"/>`;
  // One eye in the middle and a quarter of one at each corner; four neighbouring tiles complete
  // it.
  const centres = [
    [wide / 2, high / 2],
    [0, 0],
    [wide, 0],
    [0, high],
    [wide, high],
  ];
  const tile = `<rect width="${wide}" height="${high}" fill="#ecdcd0"/><g fill="#f3e8df" stroke="#dec9b9" stroke-width="5">${centres.map(([x, y]) => `<path d="${eye(x, y)}"/>`).join("")}</g><g fill="#e3d0c1">${centres.map(([x, y]) => flower(x, y)).join("")}</g>`;
  return rect(pen.pattern(wide, high, tile));
}

/** The app's own lean, in bands of every width. */
function slantedLines(pen) {
  const tints = ["#e3e8ee", "#dce2ea", "#e9edf2", "#d5dde6"];
  const bands = [];
  let before = "";
  // The skew moves a point left by about a third of its height down the page. After the shift of
  // 700 the first band starts at -60 at the top, and lower down it lies further out.
  for (let x = -760; x < WIDTH + 60; ) {
    const width = pen.pick([14, 26, 44, 70, 110]);
    const tint = pen.pick(tints.filter((one) => one !== before));
    // One unit wider than the step, so the next band overlaps it and no seam shows.
    bands.push(`<rect x="${x}" width="${width + 1}" height="${HEIGHT}" fill="${tint}"/>`);
    before = tint;
    x += width;
  }
  return `<g transform="translate(700 0) skewX(-18)">${bands.join("")}</g>`;
}

/** Circles through each other's middle. */
function linkedCircles(pen) {
  const radius = 190;
  // Centres are one radius apart in a row, and rows lie half of `high` apart with a shift of half
  // a radius, so the six nearest centres are 190 away.
  const [wide, high] = [radius, radius * Math.sqrt(3)];
  const circles = [];
  // Starts outside the tile because circles centred there still reach into it. Row -1 has
  // remainder -1, which is truthy, so it shifts like the other odd rows.
  for (let row = -2; row <= 4; row++)
    for (let at = -2; at <= 3; at++)
      circles.push(
        `<circle cx="${(at + (row % 2 ? 0.5 : 0)) * wide}" cy="${number((row * high) / 2)}" r="${radius}"/>`,
      );
  const tile = `<rect width="${wide}" height="${high}" fill="#e4efe4"/><g fill="#ffffff" fill-opacity=".1" stroke="#c9dfcb" stroke-width="5">${circles.join("")}</g>`;
  return rect(pen.pattern(wide, high, tile));
}

/** Twigs strewn about, each in a place of its own. */
function branches(pen) {
  const leaf = (x, y, size, turn) =>
    `<path transform="translate(${number(x)} ${number(y)}) rotate(${number(turn)}) scale(${size.toFixed(2)})" d="M0 0C14 -16 16 -46 0 -74C-16 -46 -14 -16 0 0Z"/>`;
  const twig = (left, top, turn) => {
    const bend = pen.between(-46, 46);
    const leaves = [];
    // Gives five pairs of leaves, at 0.16, 0.33, 0.5, 0.67 and 0.84.
    for (let at = 0.16; at < 1; at += 0.17) {
      // This is the stem's own curve worked out at `at`: its control point at height 15 makes y
      // fall evenly from 150 to -120 while x grows with the square. Change the stem's path and
      // this must follow.
      const [x, y] = [bend * at * at, 150 - 270 * at];
      const size = 1.06 - at * 0.45;
      leaves.push(leaf(x, y, size, -54 + bend * 0.3), leaf(x, y, size, 54 + bend * 0.3));
    }
    leaves.push(leaf(bend, -120, 0.72, bend * 0.4));
    return `<g transform="translate(${number(left)} ${number(top)}) rotate(${number(turn)})"><path d="M0 150Q0 15 ${number(bend)} -120" fill="none" stroke="#cbd9bd" stroke-width="5"/>${leaves.join("")}</g>`;
  };
  const twigs = [];
  // Neighbours differ by 137 degrees, give or take the random part, so twigs side by side don't
  // line up.
  for (let row = 0; row < 9; row++)
    for (let at = 0; at < 4; at++)
      twigs.push(twig((at + (row % 2) / 2) * 330 + 20, row * 268 + 30, (row + at) * 137 + pen.between(-20, 20)));
  return `${rect("#eff3e8")}<g fill="#dae5cf">${twigs.join("")}</g>`;
}

function diamonds(pen) {
  const [wide, high] = [240, 400];
  const diamond = (x, y, size = 1) =>
    `M${x} ${y - (high / 2) * size}l${(wide / 2) * size} ${(high / 2) * size}l${(-wide / 2) * size} ${(high / 2) * size}l${(-wide / 2) * size} ${(-high / 2) * size}Z`;
  // The full diamond touches the middle of the four edges, and the half-sized one in the
  // background colour turns it into a frame. The dashed diagonals run from corner to corner and go
  // on in the next tile.
  const tile = `<rect width="${wide}" height="${high}" fill="#f4e3e2"/><path d="${diamond(wide / 2, high / 2)}" fill="#efd7d7"/><path d="${diamond(wide / 2, high / 2, 0.5)}" fill="#f4e3e2"/><path d="M0 0L${wide} ${high}M${wide} 0L0 ${high}" stroke="#e2c1c2" stroke-width="3" stroke-dasharray="12 10"/>`;
  return rect(pen.pattern(wide, high, tile));
}

function smallClouds(pen) {
  const cloud = "M-70 30a30 30 0 0 1 6 -59a44 44 0 0 1 82 -12a34 34 0 0 1 46 36a18 18 0 0 1 -4 35Z";
  const clouds = [];
  for (let row = 0; row < 15; row++)
    for (let at = -1; at < 5; at++) {
      const [x, y] = [(at + (row % 2) / 2) * 280 + pen.between(30, 110), row * 155 + pen.between(-22, 22)];
      const size = pen.between(0.62, 1.12).toFixed(2);
      // `size` is text after `toFixed`; the minus turns it into a number, "0.80" into -0.8. The
      // sign goes to the width alone, so a cloud is mirrored but not upside down.
      const flip = pen.random() < 0.5 ? -size : size;
      clouds.push(`<path transform="translate(${number(x)} ${number(y)}) scale(${flip} ${size})" d="${cloud}"/>`);
    }
  return `${rect(pen.linear(["#cfe3f3", "#dfecf6"]))}<g fill="#edf5fb">${clouds.join("")}</g>`;
}

function squaredPaper(pen) {
  const cell = 54;
  const sheet = cell * 5;
  // Lines sit 2 in from the edge so that the stroke of 4 drawn over the first one isn't cut off by
  // the tile. That makes one line in five stronger.
  const lines = Array.from({ length: 5 }, (_, at) => `M${at * cell + 2} 0V${sheet}M0 ${at * cell + 2}H${sheet}`);
  const tile = `<rect width="${sheet}" height="${sheet}" fill="#fbfaf5"/><path d="${lines.join("")}" stroke="#dfe6ea" stroke-width="3"/><path d="M2 0V${sheet}M0 2H${sheet}" stroke="#cbd6dd" stroke-width="4"/>`;
  // The margin line is drawn over the pattern, since within the tile it would repeat.
  return `${rect(pen.pattern(sheet, sheet, tile))}<path d="M${WIDTH - 134} 0V${HEIGHT}" stroke="#efc8c6" stroke-width="5"/>`;
}

/**
 * Gives the patterns the same two settings next to their drawing function.
 */
const near = (draw) => ({ draw, closer: 1.8, grain: 0 });

export const walls = {
  u37: near(eightPointedStars),
  u38: near(smallDots),
  u39: near(fineWaves),
  u40: near(triangles),
  u41: near(honeycomb),
  u42: near(arabesque),
  u43: near(slantedLines),
  u44: near(linkedCircles),
  u45: near(branches),
  u46: near(diamonds),
  u47: near(smallClouds),
  u48: near(squaredPaper),
};
