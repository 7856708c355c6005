/*
 * Draws stones and fabrics as SVG fragments, most of them from shared builders: `marble` fills a
 * tree of random cracks, `silk` lays overlapping folds, and `facets` splits a shaken grid into
 * triangles. Small wrappers give a builder its colours and measures, so that a drawing needs
 * nothing but a pen. Fragments are painted in order: a ground, then the shapes, and in some
 * drawings a dark gradient or glows on top.
 */
import { curve, HEIGHT, number, picture, polar, polygon, rect, WIDTH } from "../pen.mjs";
import { glow } from "../shapes.mjs";

// Marble, cloth and gems. Their light stays low, so that words stand out on them.

/** A crack from one place to another, broken again and again, with finer ones that leave it on the way. */
function crack(pen, from, to, width, cracks = []) {
  // Breaks the line at its middles seven times, which turns 2 points into 129. A point without a
  // successor is returned alone, so both ends stay exactly where they were given.
  let points = [from, to];
  let swing = Math.hypot(to[0] - from[0], to[1] - from[1]) * 0.2;
  for (let pass = 0; pass < 7; pass++) {
    points = points.flatMap((point, at) => {
      const next = points[at + 1];
      if (!next) return [point];
      return [
        point,
        [(point[0] + next[0]) / 2 + pen.between(-swing, swing), (point[1] + next[1]) / 2 + pen.between(-swing, swing)],
      ];
    });
    // Halved so that early passes bend the whole crack and later ones roughen it. A crack 1000
    // long starts with 200 and ends with about 3.
    swing *= 0.5;
  }
  // The one array is handed down through the calls, so branches land in the list their parent
  // returns.
  cracks.push({ points, width });
  // This ends the recursion, as widths shrink by 0.42: 9, 3.78, 1.59. A crack of 9 thus brings 3
  // branches and 9 finer ones, 13 in all.
  if (width > 1.6)
    for (let branch = 0; branch < 3; branch++) {
      // Taken from the parent's own points, away from its ends, so a branch hangs on to it.
      const start = points[Math.floor(pen.between(0.08, 0.9) * points.length)];
      const length = pen.between(180, 620) * Math.min(1, width / 7);
      // Leaves the parent's overall direction by about 29 to 74 degrees, to either side.
      const turn = Math.atan2(to[1] - from[1], to[0] - from[0]) + pen.pick([-1, 1]) * pen.between(0.5, 1.3);
      crack(pen, start, [start[0] + length * Math.cos(turn), start[1] + length * Math.sin(turn)], width * 0.42, cracks);
    }
  return cracks;
}

/** Cracks filled with gold, each now thick, now thin. */
function marble(pen, { stone, smoke, gold, shadow }) {
  const noise = pen.noise();
  // The five main cracks, mostly starting or ending outside the page; `flat` puts them and their
  // branches into a single list.
  const cracks = [
    crack(pen, [260, -60], [980, 1230], 9),
    crack(pen, [1150, 640], [-70, 1420], 7),
    crack(pen, [620, 980], [420, HEIGHT + 80], 8),
    crack(pen, [-60, 330], [520, 620], 5),
    crack(pen, [1130, 1640], [560, 1980], 5),
  ].flat();
  const body = ({ points, width }, at) => {
    const half = (step) => {
      // Cracks swell over their first 14 steps. Those of width 4 or less, which here are the
      // branches, also thin out towards their far end.
      const taper = Math.min(1, step / 14) * (width > 4 ? 1 : 1 - step / points.length);
      // The added 0.5 keeps a hairline at the very start, where the taper is 0. `at * 13` lets
      // each crack read its own stretch of the noise.
      return (width / 2) * taper * (1 + 0.75 * noise(step / 9 + at * 13)) + 0.5;
    };
    // The sides are moved along one fixed slant, not square to the crack, so thickness changes
    // with direction as with a broad nib.
    const side = (sign) => points.map(([x, y], step) => [x + sign * half(step), y + sign * half(step) * 0.7]);
    // The second side runs backwards to close the outline.
    return polygon([...side(1), ...side(-1).reverse()]);
  };
  const lines = cracks.map(({ points }) => `M${points.map((point) => point.map(number).join(" ")).join("L")}`);
  const clouds = Array.from({ length: 46 }, () => {
    // Smoke is placed around points of the cracks, so it gathers where they run.
    const [x, y] = pen.pick(pen.pick(cracks).points);
    return glow(
      pen,
      pen.pick(smoke),
      x + pen.between(-160, 160),
      y + pen.between(-160, 160),
      pen.between(120, 420),
      pen.between(60, 170),
      0.5,
      Math.round(pen.between(20, 70)),
    );
  });
  // The blurred, wide line follows the same points as the gold and must lie under it.
  return [
    rect(stone),
    ...clouds,
    `<path d="${lines.join("")}" fill="none" stroke="${shadow}" stroke-width="26" opacity=".3" filter="${pen.blur(16)}"/>`,
    `<path d="${cracks.map(body).join("")}" fill="${pen.linear(gold, 55)}"/>`,
  ];
}

/**
 * Both marbles share one drawing and differ in colours. The gold stops alternate dark and bright,
 * which gives the metal its shine.
 */
const blackMarble = (pen) =>
  marble(pen, {
    stone: "#111214",
    smoke: ["#24262b", "#2d2f35", "#1b1c20"],
    shadow: "#4b4d55",
    gold: ["#8c6d35", "#e2c27c 25%", "#a27f40 45%", "#efd596 65%", "#94743a"],
  });
const whiteMarble = (pen) =>
  marble(pen, {
    stone: "#f7f5f2",
    smoke: ["#dcdcde", "#e6e5e4", "#d2d3d6"],
    shadow: "#a9abb0",
    gold: ["#c9a665", "#e8d2a2 30%", "#c19c58 50%", "#ecd7a8 70%", "#c7a462"],
  });

/** Silk: every fold is lit along its back. `turn` is the way it falls. */
function silk(pen, [deep, body, light], turn, count, swing) {
  const noise = pen.noise();
  // Folds share a span of 3000, from -1000 to 2000, much wider than the page, so that turning the
  // cloth doesn't bare the corners. Twelve folds lie 250 apart.
  const width = 3000 / count;
  const fold = (at) => {
    // One edge of a fold, from y -900 to 3180. The fold's number enters the noise in small steps,
    // so neighbours bend alike.
    const line = (shift) =>
      Array.from({ length: 18 }, (_, step) => {
        const y = -900 + step * 240;
        return [
          at * width -
            1000 +
            shift +
            swing * noise(y / 900 + at * 0.22 + 7) +
            swing * 0.4 * noise(y / 420 + at * 0.5 + 90),
          y,
        ];
      });
    // Wider than the spacing, so the next fold covers part of this one and no gap opens. Both
    // edges have the same bends, since they differ only by the shift.
    const wide = width * pen.between(1.1, 1.9);
    const back = curve(line(wide).reverse(), "L");
    return `<path d="${curve(line(0))}${back}Z" fill="${pen.linear([`${deep}`, `${body} 24%`, `${light} 46%`, `${body} 62%`, `${deep}`], 0)}"/>`;
  };
  return [
    rect(deep),
    `<g transform="rotate(${turn} 540 1080)" filter="${pen.blur(9)}">${Array.from({ length: count }, (_, at) => fold(at)).join("")}</g>`,
  ];
}

const burgundySilk = (pen) => silk(pen, ["#1d0610", "#4c1226", "#8b2f4a"], 34, 12, 250);
/**
 * Ten folds make them 300 apart, the broadest of the three silks, and the swing of 420 bends them
 * the furthest.
 */
const emeraldSilk = (pen) => silk(pen, ["#03211a", "#0b4a3a", "#218269"], -52, 10, 420);
const violetSilk = (pen) => silk(pen, ["#170b2b", "#3a2068", "#7350ad"], 82, 15, 260);

/** Upholstery with buttons, its cushions lit from above. */
const royalVelvet = (pen) => {
  const [wide, high] = [270, 360];
  const cushions = [];
  const buttons = [];
  // Made once before the loops and shared by the cushions.
  const cushion = pen.radial(["#3556a8", "#22397c 42%", "#121f4d 80%", "#0a1230"], 0.5, 0.4, 0.62);
  for (let row = -1; row < 14; row++)
    for (let at = -1; at < 6; at++) {
      // Rows are 180 apart and odd ones shift by half a cushion. Row -1 has remainder -1, which is
      // truthy, so it shifts too.
      const [x, y] = [(at + (row % 2 ? 0.5 : 0)) * wide, (row * high) / 2];
      const [half, tall] = [wide / 2, high / 2];
      // The sides curve inwards; growing the cushion by 1.09 around its own centre narrows the
      // gaps this leaves.
      cushions.push(
        `<path d="M${x} ${y - tall}Q${x + half * 0.34} ${y - tall * 0.34} ${x + half} ${y}Q${x + half * 0.34} ${y + tall * 0.34} ${x} ${y + tall}Q${x - half * 0.34} ${y + tall * 0.34} ${x - half} ${y}Q${x - half * 0.34} ${y - tall * 0.34} ${x} ${y - tall}Z" transform="translate(${x} ${y}) scale(1.09) translate(${-x} ${-y})" fill="${cushion}"/>`,
      );
      // A button at the top corner alone is enough, because the other corners are top corners of
      // neighbouring cushions.
      buttons.push(`<circle cx="${x}" cy="${y - tall}" r="13"/>`);
    }
  return [
    rect("#0a1230"),
    `<g filter="${pen.blur(7)}">${cushions.join("")}</g>`,
    `<g fill="${pen.radial(["#5b7bc9", "#1d2f68"], 0.38, 0.3, 0.7)}">${buttons.join("")}</g>`,
    rect(pen.linear(["#060b20/0", "#060b20/0.55"])),
  ];
};

/** A theatre's curtain, with the light of the footlamps. */
const redVelvet = (pen) => {
  const pleats = [];
  // Pleats of random width follow one another until the right edge is passed.
  for (let x = -40; x < WIDTH + 40; ) {
    const width = pen.between(74, 150);
    const sway = pen.between(-26, 26);
    // Down one side and back up the other with the same sway, so a pleat keeps its width. The
    // extra 6 runs under the next pleat, whose sway differs.
    pleats.push(
      `<path d="M${x} -20C${x + sway} 700 ${x - sway} 1400 ${x + sway * 0.5} ${HEIGHT + 20}H${x + width + 6}C${x + width - sway} 1400 ${x + width + sway} 700 ${x + width + 6} -20Z" fill="${pen.linear(["#1c0307", "#430a13 28%", "#5f121c 46%", "#3a0810 70%", "#160205"], 0)}"/>`,
    );
    x += width;
  }
  // The dark veil comes last and is thinnest at 75%, which leaves the lower part of the curtain
  // brightest.
  return [
    rect("#2b050b"),
    `<g filter="${pen.blur(5, 0)}">${pleats.join("")}</g>`,
    rect(pen.linear(["#120204/0.72", "#120204/0.1 45%", "#120204/0.05 75%", "#120204/0.5"])),
  ];
};

/** Facets of a cut stone, each turned to the light by chance. */
function facets(pen, colors, size, spread = 0.36) {
  // Two more than needed, with the grid starting one cell outside, so shaken corners don't bare
  // the page's edges.
  const columns = Math.ceil(WIDTH / size) + 2;
  const rows = Math.ceil(HEIGHT / size) + 2;
  // Corners are shaken once and shared by the cells around them, so triangles meet without gaps.
  // At 0.36, neighbours in a row keep at least 0.28 of a cell between them: 76 for a size of 270.
  const corners = Array.from({ length: rows + 1 }, (_, row) =>
    Array.from({ length: columns + 1 }, (_, column) => [
      (column - 1) * size + pen.between(-spread, spread) * size,
      (row - 1) * size + pen.between(-spread, spread) * size,
    ]),
  );
  const shapes = [];
  const add = (points) => {
    const [one, other] = [pen.pick(colors), pen.pick(colors)];
    shapes.push(
      `<path d="${polygon(points)}" fill="${pen.linear([one, other], pen.between(0, 360))}" stroke="${one}" stroke-width="1.5"/>`,
    );
  };
  for (let row = 0; row < rows; row++)
    for (let column = 0; column < columns; column++) {
      const [a, b, c, d] = [
        corners[row][column],
        corners[row][column + 1],
        corners[row + 1][column + 1],
        corners[row + 1][column],
      ];
      // Chance picks the diagonal along which a cell is split, which hides the grid.
      if (pen.random() < 0.5) {
        add([a, b, c]);
        add([a, c, d]);
      } else {
        add([a, b, d]);
        add([b, c, d]);
      }
    }
  return shapes.join("");
}

const blackDiamond = (pen) => [
  facets(pen, ["#0b0c0f", "#14161a", "#1c1f25", "#101216", "#282c34", "#16191e"], 270),
  ...Array.from({ length: 7 }, () => {
    // One point serves the three glows, which form a cross with a bright middle.
    const [x, y] = [pen.between(80, 1000), pen.between(120, 2050)];
    return (
      glow(pen, "#dfe9ff", x, y, 120, 2.4, 0.6) +
      glow(pen, "#dfe9ff", x, y, 2.4, 120, 0.6) +
      glow(pen, "#fff", x, y, 14, 14, 0.9)
    );
  }),
];

/** One great stone seen from above: its table in the middle, facets around it. */
const ruby = (pen) => {
  const [x, y] = [540, 1080];
  const reds = ["#5c0716", "#7d0d20", "#3c0410", "#98152b", "#49060f", "#6b0a1b"];
  const shapes = [];
  // The first ring draws no facets; its radius of 330 is just where the second ring begins.
  const rings = [330, 620, 980, 1500];
  rings.forEach((radius, ring) => {
    const inner = ring === 0 ? 0 : rings[ring - 1];
    for (let at = 0; at < 16; at++) {
      // Odd rings are turned by half a step, so that their inner corners fall on the outer tips of
      // the ring before.
      const turn = at * 22.5 + (ring % 2) * 11.25;
      // A triangle with its base on the inner radius and its tip on the outer one. `between`
      // points the other way and fills the space up to the next tip, so 16 steps close the ring
      // with 32 facets.
      const points = [polar(x, y, inner, turn - 11.25), polar(x, y, radius, turn), polar(x, y, inner, turn + 11.25)];
      const between = [polar(x, y, radius, turn), polar(x, y, inner, turn + 11.25), polar(x, y, radius, turn + 22.5)];
      for (const facet of ring === 0 ? [] : [points, between]) {
        const tint = pen.pick(reds);
        shapes.push(
          `<path d="${polygon(facet)}" fill="${pen.linear([tint, pen.pick(reds)], turn)}" stroke="#b3364a" stroke-opacity=".28" stroke-width="2"/>`,
        );
      }
    }
  });
  // Its radius is 2 more than where the facets begin, and it is drawn after them.
  const table = polygon(Array.from({ length: 16 }, (_, at) => polar(x, y, 332, at * 22.5 + 11.25)));
  return [
    rect("#3c0410"),
    ...shapes,
    `<path d="${table}" fill="${pen.linear(["#8a1329", "#5c0716 50%", "#740c1f"], 50)}" stroke="#c04a5e" stroke-opacity=".35" stroke-width="2"/>`,
    rect(pen.linear(["#1a0207/0.35", "#1a0207/0.12 50%", "#1a0207/0.5"])),
  ];
};

const blackPearls = (pen) => {
  // Shadow, sheen and highlight are fractions of the radius, so small pearls look like large ones.
  // The shadow sits a little lower and is slightly bigger than the pearl, or it would be hidden.
  const pearl = (x, y, radius) =>
    `<circle cx="${x}" cy="${y + radius * 0.14}" r="${radius * 1.04}" fill="#000" opacity=".5" filter="${pen.blur(radius * 0.12)}"/><circle cx="${x}" cy="${y}" r="${radius}" fill="${pen.radial(["#7d8596", "#4a4d63 24%", "#2c2a3d 55%", "#15141f 82%", "#3a3550"], 0.36, 0.3, 0.78)}"/>${glow(pen, "#7ad0c4", x + radius * 0.32, y + radius * 0.4, radius * 0.5, radius * 0.36, 0.2)}${glow(pen, "#d58cc0", x - radius * 0.42, y + radius * 0.3, radius * 0.36, radius * 0.44, 0.18)}${glow(pen, "#ffffff", x - radius * 0.32, y - radius * 0.4, radius * 0.24, radius * 0.17, 0.85)}`;
  // Centre and radius of each pearl. Later ones lie on top: the third overlaps the edge of the
  // first.
  const pearls = [
    [830, 1880, 250],
    [330, 1990, 210],
    [560, 1640, 120],
    [110, 1700, 96],
    [980, 1520, 74],
    [180, 330, 130],
    [420, 180, 62],
  ];
  return [
    rect(pen.linear(["#17161f", "#0b0a10 70%", "#15131d"])),
    glow(pen, "#3b3752", 300, 900, 900, 800, 0.4),
    ...pearls.map(([x, y, radius]) => pearl(x, y, radius)),
  ];
};

export const walls = {
  w53: picture(blackMarble),
  w54: picture(burgundySilk),
  w55: picture(royalVelvet),
  w56: picture(emeraldSilk),
  w57: picture(redVelvet),
  w60: picture(whiteMarble),
  u50: picture(blackDiamond),
  u55: picture(violetSilk),
  u56: picture(ruby),
  u57: picture(blackPearls),
};
