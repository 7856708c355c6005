/*
 * Draws walls of stone, cloth, metal and gems as SVG text. Each function takes the pen and returns
 * a list of pieces in the order of painting, mostly a ground, then the shapes, then a shade over
 * all of them. marble, silk and facets do the work for several walls or keep their steps apart,
 * while polar and polygon turn angles into outlines. rich joins each list for draw.mjs. Most
 * positions are plain numbers for a page whose middle is 540, 1080, so they don't follow if its
 * size changes.
 */
import { curve, ground, HEIGHT, number, rect, WIDTH } from "../pen.mjs";
import { glow } from "../shapes.mjs";

// Stone, cloth, metal and gems. Their light stays low, so that words stand out on them.

const GOLD = ["#8a6a2f", "#e9cd8b 30%", "#b08a45 55%", "#f3dfa8 75%", "#93713a"];
const polar = (x, y, radius, degrees) => {
  // An angle of 0 points right and grows clockwise, because y grows downwards: 90 is straight down
  // and -90 straight up.
  const angle = (degrees * Math.PI) / 180;
  return [x + radius * Math.cos(angle), y + radius * Math.sin(angle)];
};
const polygon = (points) => `M${points.map((point) => point.map(number).join(" ")).join("L")}Z`;

/** Veins run where a field of chance crosses its middle. */
function marble(pen, { stone, clouds, cloudStrength, veins, seed }) {
  // Holds the filter to the rectangle itself; by default it would also work out a margin of a
  // tenth on each side.
  const region = 'x="0" y="0" width="100%" height="100%"';
  // The zeros drop the colours of the noise and the last column sets one fixed colour, in shares
  // from 0 to 1. Only the alpha follows the noise: with a strength of 1.5 it is 1.5 times red less
  // 0.63, so red below 0.42 stays clear and 0.5 gives 0.12.
  const colored = ([red, green, blue], alpha) => `<feColorMatrix values="0 0 0 0 ${red} 0 0 0 0 ${green} 0 0 0 0 ${blue} ${alpha}"/>`;
  const cloudy = pen.filter(
    `<feTurbulence type="fractalNoise" baseFrequency="0.0021 0.0013" numOctaves="6" seed="${seed}"/>${colored(clouds, `${cloudStrength} 0 0 0 ${-cloudStrength * 0.42}`)}`,
    region,
  );
  // The parameter number is the seed here and hides the imported function of that name. The matrix
  // copies red into alpha, and the table lets only values close to 0.5 through. With a width of
  // 1.5 the entry 50 gives 1, its neighbours 0.33 and the rest 0, which leaves a thin line. The
  // last step keeps the paint of the rectangle only along that line.
  const vein = (frequency, number, width) =>
    pen.filter(
      `<feTurbulence type="fractalNoise" baseFrequency="${frequency}" numOctaves="5" seed="${number}"/><feColorMatrix values="0 0 0 0 0 0 0 0 0 0 0 0 0 0 0 1 0 0 0 0"/><feComponentTransfer><feFuncA type="table" tableValues="${Array.from({ length: 101 }, (_, at) => Math.max(0, 1 - Math.abs(at - 50) / width).toFixed(2)).join(" ")}"/></feComponentTransfer><feComposite in="SourceGraphic" operator="in"/>`,
      region,
    );
  const paint = pen.linear(veins, 55);
  // Soft spots of white that confine the finer veins to some parts of the stone.
  const patches = pen.mask(
    [0, 1, 2, 3, 4, 5].map(() => glow(pen, "#fff", pen.between(0, WIDTH), pen.between(0, HEIGHT), pen.between(420, 640), pen.between(420, 760), 0.9)).join(""),
  );
  // The plain stone has to lie below, as the clouds are partly clear. The fill of the clouded
  // rectangle never shows, because its filter makes the picture from noise alone. The seeds moved
  // by 5 and 9 keep the veins from following the clouds or each other.
  return [
    rect(stone),
    rect(stone, `filter="${cloudy}"`),
    rect(paint, `filter="${vein("0.0012 0.0009", seed + 5, 1.5)}"`),
    `<g mask="${patches}">${rect(paint, `filter="${vein("0.0031 0.0022", seed + 9, 1.3)}" opacity=".7"`)}</g>`,
  ];
}

const blackMarble = (pen) =>
  marble(pen, { stone: "#111214", clouds: [0.3, 0.31, 0.34], cloudStrength: 1.5, veins: ["#7d6130", "#d9b66c 40%", "#9a7838 60%", "#e4c883"], seed: 12 });
const whiteMarble = (pen) =>
  marble(pen, { stone: "#f6f4f1", clouds: [0.66, 0.67, 0.69], cloudStrength: 1.7, veins: ["#cfae74", "#e6cf9f 40%", "#c39f61 60%", "#ecd9b0"], seed: 31 });

/** Silk: every fold is lit along its back. `turn` is the way it falls. */
function silk(pen, [deep, body, light], turn, count, swing) {
  const noise = pen.noise();
  // The folds share a breadth of 3000, more than the page needs at any turn. 13 folds are 231
  // apart.
  const width = 3000 / count;
  const fold = (at) => {
    // One edge of a fold, from -900 to 3180. The page turned about its middle reaches 1207 from
    // there, so the ends stay outside at every angle. A long wave gives the sway and a shorter
    // one, 0.4 as strong, the small bends.
    const line = (shift) =>
      Array.from({ length: 18 }, (_, step) => {
        const y = -900 + step * 240;
        return [at * width - 1000 + shift + swing * noise(y / 900 + at * 0.22 + 7) + swing * 0.4 * noise(y / 420 + at * 0.5 + 90), y];
      });
    // Wider than the distance to the next fold, so each one overlaps its neighbour. Where the sway
    // still parts them, the deep ground looks like shadow.
    const wide = width * pen.between(1.1, 1.9);
    // Reversed, so that the outline goes down one edge and back up the other. In the same
    // direction it would cross itself.
    const back = curve(line(wide).reverse(), "L");
    return `<path d="${curve(line(0))}${back}Z" fill="${pen.linear([`${deep}`, `${body} 24%`, `${light} 46%`, `${body} 62%`, `${deep}`], 0)}"/>`;
  };
  return [rect(deep), `<g transform="rotate(${turn} 540 1080)" filter="${pen.blur(9)}">${Array.from({ length: count }, (_, at) => fold(at)).join("")}</g>`];
}

const burgundySilk = (pen) => silk(pen, ["#1d0610", "#4c1226", "#8b2f4a"], 38, 13, 330);
const emeraldSilk = (pen) => silk(pen, ["#03211a", "#0b4a3a", "#218269"], -52, 10, 420);
const violetSilk = (pen) => silk(pen, ["#170b2b", "#3a2068", "#7350ad"], 82, 15, 260);

/** Upholstery with buttons, its cushions lit from above. */
const royalVelvet = (pen) => {
  const [wide, high] = [270, 360];
  // Cushions and buttons are gathered apart, since the buttons are painted after all cushions and
  // without their blur.
  const cushions = [];
  const buttons = [];
  const cushion = pen.radial(["#3556a8", "#22397c 42%", "#121f4d 80%", "#0a1230"], 0.5, 0.4, 0.62);
  // Starts a row above and a column left of the page, so that its edges are covered too.
  for (let row = -1; row < 14; row++)
    for (let at = -1; at < 6; at++) {
      // Odd rows move by half a cushion and rows lie half a cushion apart, so the diamonds fit
      // into each other. Row -1 has a remainder of -1, which also counts as odd.
      const [x, y] = [(at + (row % 2 ? 0.5 : 0)) * wide, (row * high) / 2];
      const [half, tall] = [wide / 2, high / 2];
      // Four tips joined by sides that bend inwards, as the control points lie at 0.34 where 0.5
      // would be straight. The transform enlarges the cushion by 9 percent about its own middle,
      // to close most of the gap this leaves.
      cushions.push(
        `<path d="M${x} ${y - tall}Q${x + half * 0.34} ${y - tall * 0.34} ${x + half} ${y}Q${x + half * 0.34} ${y + tall * 0.34} ${x} ${y + tall}Q${x - half * 0.34} ${y + tall * 0.34} ${x - half} ${y}Q${x - half * 0.34} ${y - tall * 0.34} ${x} ${y - tall}Z" transform="translate(${x} ${y}) scale(1.09) translate(${-x} ${-y})" fill="${cushion}"/>`,
      );
      // Four cushions meet at each tip. Taking only the upper tip of each gives one button per
      // meeting point.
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
  // x moves on by the width of each pleat, so the number of pleats differs with chance.
  for (let x = -40; x < WIDTH + 40; ) {
    const width = pen.between(74, 150);
    const sway = pen.between(-26, 26);
    // Both sides bend the same way, the right one written from foot to top. The 6 units more in
    // breadth overlap the next pleat, and a gap left by different sways shows a ground of the same
    // red as the pleat's left edge.
    pleats.push(
      `<path d="M${x} -20C${x + sway} 700 ${x - sway} 1400 ${x + sway * 0.5} ${HEIGHT + 20}H${x + width + 6}C${x + width - sway} 1400 ${x + width + sway} 700 ${x + width + 6} -20Z" fill="${pen.linear(["#2b050b", "#6a0f1c 28%", "#94202d 46%", "#5c0c18 70%", "#230409"], 0)}"/>`,
    );
    x += width;
  }
  return [
    rect("#2b050b"),
    `<g filter="${pen.blur(5, 0)}">${pleats.join("")}</g>`,
    rect(pen.linear(["#120204/0.72", "#120204/0.1 45%", "#120204/0.05 75%", "#120204/0.5"])),
  ];
};

const goldLines = (pen) => {
  // Rings around one middle, each gap wider than the last: 16 from 260 on with a gap of 30 end at
  // 710. Two of the bundles have their middle in a corner of the page, so only quarters of them
  // show.
  const bundle = (x, y, radius, count, gap) =>
    Array.from({ length: count }, (_, at) => `<circle cx="${x}" cy="${y}" r="${radius + at * gap}"/>`).join("");
  return [
    rect(pen.linear(["#15130f", "#0c0b0a"])),
    `<g fill="none" stroke="${pen.linear(GOLD, 40)}" stroke-width="3" opacity=".72">${bundle(1080, 2160, 260, 16, 30)}${bundle(0, 0, 180, 13, 30)}</g>`,
    `<g fill="none" stroke="#c9a55c" stroke-width="2.4" opacity=".28">${bundle(-60, 1500, 380, 5, 24)}${bundle(1140, 760, 320, 5, 24)}</g>`,
  ];
};

/** Facets of a cut stone, each turned to the light by chance. */
function facets(pen, colors, size, spread = 0.36) {
  // Two more than fit, for a spare column on each side. With a size of 270 a page 1080 wide gets
  // 6.
  const columns = Math.ceil(WIDTH / size) + 2;
  const rows = Math.ceil(HEIGHT / size) + 2;
  // Neighbouring facets share these corners, so moving one never opens a gap. A spread below 0.5
  // keeps the corners in order: at 0.36 and a size of 270 each moves by 97 at most, and two in a
  // row stay at least 76 apart.
  const corners = Array.from({ length: rows + 1 }, (_, row) =>
    Array.from({ length: columns + 1 }, (_, column) => [
      (column - 1) * size + pen.between(-spread, spread) * size,
      (row - 1) * size + pen.between(-spread, spread) * size,
    ]),
  );
  const shapes = [];
  const add = (points) => {
    const [one, other] = [pen.pick(colors), pen.pick(colors)];
    // The thin stroke in the facet's own colour closes the hairlines that show between shapes laid
    // edge to edge.
    shapes.push(`<path d="${polygon(points)}" fill="${pen.linear([one, other], pen.between(0, 360))}" stroke="${one}" stroke-width="1.5"/>`);
  };
  for (let row = 0; row < rows; row++)
    for (let column = 0; column < columns; column++) {
      // Clockwise from the upper left, so a and c, or b and d, are the ends of a diagonal.
      const [a, b, c, d] = [corners[row][column], corners[row][column + 1], corners[row + 1][column + 1], corners[row + 1][column]];
      // Chance decides which diagonal cuts the field in two; with one direction throughout, the
      // grid would show.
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

/**
 * Needs no ground, as the facets reach past every edge even when their corners move inwards.
 */
const blackDiamond = (pen) => [
  facets(pen, ["#0b0c0f", "#14161a", "#1c1f25", "#101216", "#282c34", "#16191e"], 270),
  ...Array.from({ length: 7 }, () => {
    const [x, y] = [pen.between(80, 1000), pen.between(120, 2050)];
    // A gleam of three lights on one point: one long and flat, one tall and narrow, and a small
    // bright core.
    return glow(pen, "#dfe9ff", x, y, 120, 2.4, 0.6) + glow(pen, "#dfe9ff", x, y, 2.4, 120, 0.6) + glow(pen, "#fff", x, y, 14, 14, 0.9);
  }),
];

/** One great stone seen from above: its table in the middle, facets around it. */
const ruby = (pen) => {
  const [x, y] = [540, 1080];
  const reds = ["#5c0716", "#7d0d20", "#3c0410", "#98152b", "#49060f", "#6b0a1b"];
  const shapes = [];
  const rings = [330, 620, 980, 1500];
  rings.forEach((radius, ring) => {
    const inner = ring === 0 ? 0 : rings[ring - 1];
    for (let at = 0; at < 16; at++) {
      // Sixteen steps of 22.5 make the full turn. Every second ring is moved by half a step, so
      // the outer tips of one ring from 620 on are the inner corners of the next.
      const turn = at * 22.5 + (ring % 2) * 11.25;
      // One triangle stands on the inner circle with its tip on the outer one, the other fills the
      // space up to the next tip. Together they close the ring.
      const points = [polar(x, y, inner, turn - 11.25), polar(x, y, radius, turn), polar(x, y, inner, turn + 11.25)];
      const between = [polar(x, y, radius, turn), polar(x, y, inner, turn + 11.25), polar(x, y, radius, turn + 22.5)];
      // The innermost ring gets no facets, because the table takes its place. It stays in the list
      // to give the next ring its inner radius.
      for (const facet of ring === 0 ? [] : [points, between]) {
        const tint = pen.pick(reds);
        // The colours run along the angle of the facet, so the light seems to go round the stone.
        shapes.push(`<path d="${polygon(facet)}" fill="${pen.linear([tint, pen.pick(reds)], turn)}" stroke="#b3364a" stroke-opacity=".28" stroke-width="2"/>`);
      }
    }
  });
  // Two units larger than the first ring, to lie over the inner edge of the facets.
  const table = polygon(Array.from({ length: 16 }, (_, at) => polar(x, y, 332, at * 22.5 + 11.25)));
  return [
    rect("#3c0410"),
    ...shapes,
    `<path d="${table}" fill="${pen.linear(["#8a1329", "#5c0716 50%", "#740c1f"], 50)}" stroke="#c04a5e" stroke-opacity=".35" stroke-width="2"/>`,
    rect(pen.linear(["#1a0207/0.35", "#1a0207/0.12 50%", "#1a0207/0.5"])),
  ];
};

/** Hammered metal: every blow left a dent with its own gleam. */
const darkCopper = (pen) => {
  const dents = Array.from({ length: 330 }, () => {
    const size = pen.between(70, 130);
    const [x, y] = [pen.between(-40, WIDTH + 40), pen.between(-40, HEIGHT + 40)];
    // Dark inside, brightest at 88 percent and clear at the rim, so the gleam has a soft end and
    // dents can overlap without hard edges.
    const fill = pen.radial(["#3a1d12", "#5b2f1c 62%", "#8a4c2e 88%", "#6b3820/0"], 0.42, 0.36, 0.62);
    return `<ellipse cx="${number(x)}" cy="${number(y)}" rx="${number(size)}" ry="${number(size * 0.86)}" fill="${fill}" opacity=".55"/>`;
  });
  return [
    rect(pen.linear(["#4a2516", "#33180e"])),
    `<g filter="${pen.blur(3)}">${dents.join("")}</g>`,
    glow(pen, "#c77b4e", 780, 420, 700, 560, 0.28),
    rect(pen.linear(["#1a0b06/0.1", "#1a0b06/0.62"])),
  ];
};

const goldLeaves = (pen) => {
  /** A fan on a stalk, with its slit and its rays. */
  const fan = (x, y, size, turn) => {
    // Fifteen rays, 9.4 degrees apart, with the eighth pointing straight up. That one is 88 long
    // and not 150, because the slit of the leaf comes down to 92 above the stalk.
    const rays = Array.from({ length: 15 }, (_, at) => {
      const [left, top] = polar(0, 0, 150 - (at === 7 ? 62 : 0), -90 + (at - 7) * 9.4);
      return `M0 0L${number(left)} ${number(top)}`;
    });
    // The outline starts and closes at the origin, goes on into the stalk, and turns and scales
    // around that point. The lines get thicker with the size as well.
    return `<g transform="translate(${number(x)} ${number(y)}) rotate(${number(turn)}) scale(${size.toFixed(2)})"><path d="M0 0C-44 -34 -112 -66 -150 -58C-158 -112 -104 -152 -58 -156C-34 -160 -14 -150 0 -92C14 -150 34 -160 58 -156C104 -152 158 -112 150 -58C112 -66 44 -34 0 0C4 40 -6 76 -26 112"/><path d="${rays.join("")}" stroke-width="1.3" opacity=".6"/></g>`;
  };
  const places = [];
  // Ends at 60 leaves or after 3000 attempts, so a full page can't hold it up.
  for (let attempt = 0; attempt < 3000 && places.length < 60; attempt++) {
    const [x, y] = [pen.between(-40, WIDTH + 40), pen.between(-40, HEIGHT + 80)];
    const size = pen.between(0.7, 1.35);
    // Each leaf counts as a disc around its stalk, so two of size 1 stay more than 256 apart. That
    // is why the turn can be chosen later, while drawing.
    if (places.every((other) => Math.hypot(x - other[0], y - other[1]) > (size + other[2]) * 128)) places.push([x, y, size]);
  }
  return [
    rect(pen.linear(["#10211f", "#0a1514"])),
    `<g fill="none" stroke="${pen.linear(GOLD, 60)}" stroke-width="3.2" stroke-linecap="round" opacity=".62">${places.map(([x, y, size]) => fan(x, y, size, pen.between(-170, 170))).join("")}</g>`,
  ];
};

/** Steel planes along the logo's cut. */
const polishedSteel = (pen) => {
  const planes = [];
  // Starts far to the left because of the skew below: -760 lands at -60 at the top of the page,
  // and further left towards the foot.
  for (let x = -760; x < WIDTH; ) {
    const width = pen.between(130, 330);
    const shine = pen.pick(["#3d444e", "#4b535e", "#343a43"]);
    // One unit wider than its share, so no hairline opens between two planes. The light stop at 99
    // percent is the bright edge of the steel.
    planes.push(`<rect x="${number(x)}" width="${number(width + 1)}" height="${HEIGHT}" fill="${pen.linear(["#1a1d22", `${shine} 78%`, "#747e8b 99%", "#2a2f37"], 0)}"/>`);
    x += width;
  }
  return [`<g transform="translate(700 0) skewX(-18)">${planes.join("")}</g>`, rect(pen.linear(["#0c0e12/0.1", "#0c0e12/0.65"]))];
};

/** The wooden lattice of old bay windows, drawn in gold. */
const goldLattice = (pen) => {
  const size = 240;
  const half = size / 2;
  // Half a step of turn puts flat sides, not tips, towards the four edges and the corners of the
  // tile.
  const octagon = (x, y, radius) => polygon(Array.from({ length: 8 }, (_, at) => polar(x, y, radius, at * 45 + 22.5)));
  // Tips and notches take turns, which makes eight points out of sixteen corners.
  const star = (x, y, radius) => polygon(Array.from({ length: 16 }, (_, at) => polar(x, y, at % 2 ? radius * 0.56 : radius, at * 22.5)));
  // The sides of the middle octagon lie 85 from the centre, 92 times the cosine of 22.5, so the
  // bars start there. The diagonal ones end at 124, at the side of the corner octagon. Of those
  // only a quarter lies in each tile, and the neighbours complete them; a changed radius needs new
  // bar lengths.
  const lines = [
    octagon(half, half, 92),
    star(half, half, 62),
    ...[[0, 0], [size, 0], [0, size], [size, size]].map(([x, y]) => octagon(x, y, 50)),
    ...[45, 135, 225, 315].map((turn) => `M${polar(half, half, 85, turn).map(number).join(" ")}L${polar(half, half, 124, turn).map(number).join(" ")}`),
    `M${half} 0V${half - 85}M${half} ${size}V${half + 85}M0 ${half}H${half - 85}M${size} ${half}H${half + 85}M50 0H${size - 50}M0 50V${size - 50}`,
  ];
  const tile = `<path d="${lines.join("")}" fill="none" stroke="#fff" stroke-width="4"/>`;
  // The white tiles serve as a mask, so one gold gradient runs across the whole page. Painted into
  // the tile, it would begin anew in each.
  const mask = pen.mask(rect(pen.pattern(size, size, tile)));
  return [
    rect(pen.linear(["#1a1712", "#0e0d0b"])),
    `<g mask="${mask}" opacity=".5">${rect(pen.linear(["#6f5526", "#d9b978 30%", "#8f6f37 50%", "#e9cf95 70%", "#7a5e2c"], 62))}</g>`,
  ];
};

const blackPearls = (pen) => {
  // All parts are measured by the radius, so pearls of every size look alike. The shadow of one of
  // 250 lies 35 lower with a blur of 30. Over the body come a greenish and a pink reflection below
  // and a small white gleam at the upper left.
  const pearl = (x, y, radius) =>
    `<circle cx="${x}" cy="${y + radius * 0.14}" r="${radius * 1.04}" fill="#000" opacity=".5" filter="${pen.blur(radius * 0.12)}"/><circle cx="${x}" cy="${y}" r="${radius}" fill="${pen.radial(["#7d8596", "#4a4d63 24%", "#2c2a3d 55%", "#15141f 82%", "#3a3550"], 0.36, 0.3, 0.78)}"/>${glow(pen, "#7ad0c4", x + radius * 0.32, y + radius * 0.4, radius * 0.5, radius * 0.36, 0.2)}${glow(pen, "#d58cc0", x - radius * 0.42, y + radius * 0.3, radius * 0.36, radius * 0.44, 0.18)}${glow(pen, "#ffffff", x - radius * 0.32, y - radius * 0.4, radius * 0.24, radius * 0.17, 0.85)}`;
  // Later pearls lie over earlier ones where they touch.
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

/** Arches within arches, as in a hall of columns. */
const arches = (pen) => {
  const [wide, high] = [360, 540];
  const horseshoe = (radius) => {
    // With a radius of 104 the point lies 94 to the left and 44 below the middle. As foot is
    // negative here, the path uses it with its sign turned.
    const [left, foot] = polar(0, 0, radius, 205);
    // The sides stand 10 further in than that point, 84 from the middle, while the arc swings out
    // wider above them; this gives the horseshoe. The flags choose the long way round over the
    // top.
    return `M${number(left + 10)} 250V${number(-foot + 4)}A${radius} ${radius} 0 1 1 ${number(-left - 10)} ${number(-foot + 4)}V250`;
  };
  // The joints of the arch stones go from 155 degrees, below left, over the top to 374.6, below
  // right, between the two outlines.
  const stones = Array.from({ length: 19 }, (_, at) => {
    const [from, to] = [polar(0, 0, 104, 155 + at * 12.2), polar(0, 0, 150, 155 + at * 12.2)];
    return `M${from.map(number).join(" ")}L${to.map(number).join(" ")}`;
  });
  // The first path fills the opening and has no stroke. The second takes its gold line and empty
  // fill from the group around all arches.
  const arch = (x, y) =>
    `<g transform="translate(${x} ${y})"><path d="${horseshoe(104)}Z" fill="${pen.linear(["#0c1b22", "#173039"])}" stroke="none"/><path d="${horseshoe(104)}${horseshoe(150)}${stones.join("")}M-180 262H180M-150 250V286M150 250V286"/></g>`;
  const all = [];
  for (let row = 0; row < 5; row++)
    for (let at = -1; at < 4; at++) all.push(arch((at + (row % 2 ? 0.5 : 0)) * wide + 180, row * high + 130));
  return [
    rect(pen.linear(["#1b3a44", "#102830"])),
    `<g fill="none" stroke="${pen.linear(["#8b6d38", "#d9bd80 45%", "#94753d"], 60)}" stroke-width="4" opacity=".58">${all.join("")}</g>`,
  ];
};

/** A rosette of sixteen rays that fills the page from its middle. */
const orientalStar = (pen) => {
  const [x, y] = [540, 1080];
  const lines = [];
  // Outer radius, inner radius, number of tips and turn. Every second star is turned by half a
  // ray, 11.25, so that its tips point at the notches of the next.
  for (const [radius, inner, points, turn] of [
    [190, 112, 16, 0],
    [330, 232, 16, 11.25],
    [520, 366, 16, 0],
    [760, 560, 16, 11.25],
    [1080, 800, 16, 0],
    [1500, 1130, 16, 11.25],
  ])
    lines.push(polygon(Array.from({ length: points * 2 }, (_, at) => polar(x, y, at % 2 ? inner : radius, turn + (at * 180) / points))));
  // Spokes between the stars. Apart from the first, which starts in a notch of the innermost star,
  // each leads from the tips of one star to the notches of the next, so radius and turn must match
  // the list above.
  for (let ray = 0; ray < 16; ray++)
    for (const [from, to, turn] of [[112, 232, 11.25], [330, 366, 11.25], [520, 560, 0], [760, 800, 11.25], [1080, 1130, 0]])
      lines.push(`M${polar(x, y, from, ray * 22.5 + turn).map(number).join(" ")}L${polar(x, y, to, ray * 22.5 + turn).map(number).join(" ")}`);
  return [
    rect(pen.linear(["#241532", "#140b1e"])),
    glow(pen, "#5b3b78", x, y, 820, 820, 0.5),
    `<g fill="#f0d9a0" fill-opacity=".022" stroke="${pen.linear(["#8a6a3a", "#e3c58a 50%", "#8f6f3d"], 45)}" stroke-width="4" opacity=".6">${lines.map((line) => `<path d="${line}"/>`).join("")}</g>`,
  ];
};

const goldDust = (pen) => {
  const grains = Array.from({ length: 900 }, () => {
    // The power keeps most shares small, so the dust gathers at the foot: 0.5 becomes 0.22, which
    // lies 78 percent of the way down.
    const share = pen.random() ** 2.2;
    const [x, y] = [pen.between(0, WIDTH), HEIGHT * (1 - share)];
    // Sizes go from 1.2 to 5.8, but the fourth power makes large grains rare; 0.5 still gives only
    // 1.5.
    const size = 1.2 + 4.6 * pen.random() ** 4;
    return `<circle cx="${number(x)}" cy="${number(y)}" r="${size.toFixed(1)}" fill="${pen.pick(["#f6e0a4", "#d9b568", "#b98f45", "#fff3cf"])}" opacity="${pen.between(0.3, 0.95).toFixed(2)}"/>`;
  });
  const lights = Array.from({ length: 26 }, () => {
    // The blurred lights stay within the lower 62 percent of the page.
    const y = HEIGHT * (1 - 0.62 * pen.random() ** 1.5);
    return `<circle cx="${number(pen.between(0, WIDTH))}" cy="${number(y)}" r="${number(pen.between(16, 62))}" fill="#e0b765" opacity="${pen.between(0.05, 0.2).toFixed(2)}"/>`;
  });
  return [
    rect(pen.linear(["#0d0b09", "#17110a 60%", "#2c1f0e"])),
    glow(pen, "#a87c34", 540, 2180, 900, 560, 0.5),
    `<g filter="${pen.blur(2.5)}">${lights.join("")}</g>`,
    ...grains,
  ];
};

/**
 * Joins the pieces to one text. It sets neither closer nor grain, so draw.mjs takes 1 and 2: the
 * thumbnail shows the full width, and the wall gets its grain.
 */
const rich = (draw) => ({ draw: (pen) => draw(pen).join("") });

export const walls = {
  w53: rich(blackMarble),
  w54: rich(burgundySilk),
  w55: rich(royalVelvet),
  w56: rich(emeraldSilk),
  w57: rich(redVelvet),
  w60: rich(whiteMarble),
  u49: rich(goldLines),
  u50: rich(blackDiamond),
  u51: rich(darkCopper),
  u52: rich(goldLeaves),
  u53: rich(polishedSteel),
  u54: rich(goldLattice),
  u55: rich(violetSilk),
  u56: rich(ruby),
  u57: rich(blackPearls),
  u58: rich(arches),
  u59: rich(orientalStar),
  u60: rich(goldDust),
};
