/*
 * Draws walls of soft colour, each as a function that takes a pen and returns a list of SVG
 * pieces. The order of the list is the order of painting, so grounds come first and later pieces
 * cover earlier ones. Helpers such as folds, puffs and streams return lists too, which are spread
 * into the wall's own. picture wraps each function for the export at the end. Positions are partly
 * shares of the page and partly plain page units; the latter don't follow if WIDTH or HEIGHT
 * change.
 */
import { curve, ground, HEIGHT, picture, rect, WIDTH } from "../pen.mjs";
import { glow, stars, veil } from "../shapes.mjs";

// Colours that run into each other. Each has a movement of its own, so that no two look like one in another tint.

/** Soft lights on a ground: [colour, x, y, width, height, opacity] in shares of the page. */
const lights = (pen, list) =>
  list.map(([color, x, y, width, height, opacity = 1]) =>
    glow(pen, color, x * WIDTH, y * HEIGHT, width * WIDTH, height * WIDTH, opacity),
  );

/** Waves over each other, from the top of the page down. */
function folds(pen, colors, { first = 0, swing = 170, width = 700, opacity = 0.7, tilt = 0, depth = 800 } = {}) {
  const noise = pen.noise();
  // Spreads the waves evenly from first to the foot. On a page 2160 high, five colours from 640 on
  // lie 304 apart: 640, 944, 1248, 1552 and 1856.
  const gap = (HEIGHT - first) / colors.length;
  // The tilt turns around the middle of the page, and a positive one lowers the right side. A
  // greater width stretches the waves. The term with at moves each wave to another stretch of the
  // noise, so neighbours don't run alike.
  return colors.map((color, at) =>
    veil(pen, color, (x) => first + at * gap + tilt * (x - WIDTH / 2) + swing * noise(x / width + at * 1.7 + 20), {
      opacity,
      depth,
    }),
  );
}

/** Cotton-soft heaps of light. */
function puffs(pen, colors, rows) {
  // flatMap keeps the rows in order, so lower heaps lie over higher ones, and gives one flat list.
  return rows.flatMap(([y, size]) =>
    Array.from({ length: 7 }, (_, at) => {
      // Seven heaps from edge to edge, 180 apart on a page 1080 wide. The shift of up to 70 hides
      // the even spacing.
      const x = (at / 6) * WIDTH + pen.between(-70, 70);
      const wide = size * pen.between(0.75, 1.25);
      return glow(pen, pen.pick(colors), x, y * HEIGHT + pen.between(-70, 70), wide, wide * 0.8, 0.75);
    }),
  );
}

/**
 * The 0.62 by 0.62 of the sun gives a round light, because lights measures height in shares of the
 * page's width as well.
 */
const morningMist = (pen) => [
  rect(pen.linear(["#dfe6ec", "#e9e8e4 45%", "#d9e0e4"])),
  ...lights(pen, [["#fff1d6", 0.72, 0.2, 0.62, 0.62, 0.95]]),
  ...folds(pen, ["#c5d1d9", "#ffffff", "#bccad3", "#f6f8f8", "#b4c4ce"], {
    first: 640,
    swing: 90,
    opacity: 0.62,
    depth: 420,
  }),
];

/**
 * With a tilt of -0.7 a wave on a page 1080 wide lies 378 lower at the left edge and 378 higher at
 * the right. Starting at -200 still brings the first one into the picture on the left.
 */
const seaBreeze = (pen) => [
  rect(pen.linear(["#d7f0ef", "#a9dbe0"], 70)),
  ...folds(pen, ["#ffffff", "#7cc6d2", "#e4fbf8", "#8fd3d6", "#f2ffff", "#6cbccb"], {
    first: -200,
    swing: 240,
    tilt: -0.7,
    width: 900,
  }),
];

/**
 * The heaps grow towards the foot, from 330 to 460. The three flat lights above them are wisps:
 * 0.3 by 0.055 is 324 by 59 on a page 1080 wide.
 */
const blueCloud = (pen) => [
  rect(pen.linear(["#a9cdef", "#c9e0f5 60%", "#dcebf8"])),
  ...puffs(
    pen,
    ["#ffffff", "#f2f8ff", "#e4f0fc"],
    [
      [0.62, 330],
      [0.72, 380],
      [0.86, 420],
      [1, 460],
    ],
  ),
  ...lights(pen, [
    ["#ffffff", 0.2, 0.13, 0.3, 0.055, 0.7],
    ["#ffffff", 0.34, 0.145, 0.34, 0.045, 0.6],
    ["#ffffff", 0.86, 0.31, 0.36, 0.05, 0.55],
  ]),
];

const lavenderAndRose = (pen) => [
  rect("#e2d8f3"),
  ...lights(pen, [
    ["#f6c9d8", 0.1, 0.14, 0.95, 0.9],
    ["#cdbff0", 0.95, 0.36, 0.9, 0.9],
    ["#fbdfe6", 0.2, 0.62, 0.9, 0.8],
    ["#b9abe8", 0.75, 0.95, 1, 0.85],
  ]),
];

/** Round places of falling size that don't touch, more of them towards the foot of the page. */
function apart(pen, count) {
  const places = [];
  // size is a radius and shrinks by 1.5 percent with every attempt, placed or not, down to 14
  // after some 145 attempts. The loop ends only when count places are found, so count has to fit
  // on the page at small sizes.
  for (let size = 125; places.length < count; size = Math.max(14, size * 0.985)) {
    // The power pushes the chance towards 0 and so the place towards the foot: 0.5 becomes 0.31,
    // which lies 69 percent of the way down.
    const [x, y] = [pen.between(0, WIDTH), HEIGHT * (1 - pen.random() ** 1.7)];
    if (places.every((other) => Math.hypot(x - other[0], y - other[1]) > size + other[2] + 8))
      places.push([x, y, size]);
  }
  return places;
}

const greenDew = (pen) => [
  rect(pen.linear(["#e3f3df", "#c5e4c6"], 110)),
  ...lights(pen, [["#f7fde9", 0.25, 0.25, 1, 1]]),
  ...apart(pen, 44).map(([x, y, size]) => {
    // Almost clear in the middle and denser at the rim, so the ground shows through the drop. The
    // focus up and to the left gives it its gleam.
    const drop = pen.radial(["#ffffff/0.75", "#ffffff/0.16 45%", "#8ec79b/0.26 88%", "#6fb583/0.42"], 0.36, 0.3, 0.75);
    return `<circle cx="${x}" cy="${y}" r="${size}" fill="${drop}"/>`;
  }),
];

const apricot = (pen) => [
  rect(pen.linear(["#fdeedd", "#fbdcc0"])),
  `<circle cx="760" cy="1640" r="760" fill="${pen.linear(["#f8b887", "#fbd3ad 70%", "#fde4c9"], 120)}"/>`,
  `<circle cx="210" cy="640" r="330" fill="${pen.linear(["#fbd1a8", "#fdeedd"], 60)}"/>`,
];

const pinkCotton = (pen) => [
  rect("#f6cfdc"),
  ...puffs(
    pen,
    ["#fbe3ea", "#f3b9cd", "#ffffff", "#f9d5e0"],
    [0, 0.2, 0.4, 0.6, 0.8, 1].map((y) => [y, 520]),
  ),
];

const beachSand = (pen) => {
  const edge = pen.noise();
  // All three edges read the same noise and so run along each other. The slope of 0.16 is the tilt
  // of the dunes behind, 173 over a width of 1080.
  const foam = (shift, swing) => (x) => 1540 + shift + swing * edge(x / 480 + 8) + x * 0.16;
  // Dunes, wet sand, foam and water are painted in this order, each over the last. The water
  // starts 30 below the foam and swings a little more, 96 against 90, so the white strip left
  // between them varies in breadth.
  return [
    rect(pen.linear(["#f2e6d2", "#e9d6b8"])),
    ...folds(pen, ["#dfc8a4", "#f6ecda", "#dec6a2", "#f6ecda", "#dcc49e"], {
      first: 140,
      swing: 120,
      opacity: 0.4,
      depth: 330,
      tilt: 0.16,
    }),
    `<path d="${ground(foam(-40, 90), 90)}" fill="#d9bf97" opacity=".55"/>`,
    `<path d="${ground(foam(0, 90), 90)}" fill="#fffdf8"/>`,
    `<path d="${ground(foam(30, 96), 90)}" fill="${pen.linear(["#cfe9e6", "#8fcfd0"])}"/>`,
  ];
};

/**
 * Both lights have their middle below the foot of the page, so only their upper part rises into
 * the picture.
 */
const blueNight = (pen) => [
  rect(pen.linear(["#060b1c", "#0d1a3d 55%", "#1c3a78"])),
  ...lights(pen, [
    ["#3f74d6", 0.5, 1.06, 1.15, 0.75, 0.85],
    ["#8fc0ff", 0.5, 1.1, 0.7, 0.36, 0.7],
  ]),
  stars(pen, 70, { bottom: 1250, largest: 2.8 }),
];

const forestNight = (pen) => {
  // The beams start above the page and end below it, so their cut ends stay out of sight.
  const shaft = (x, width, opacity) =>
    `<rect x="${x}" y="-100" width="${width}" height="${HEIGHT + 200}" fill="${pen.linear([`#7fd3a0/${opacity}`, "#7fd3a0/0"])}"/>`;
  return [
    rect(pen.linear(["#0f2a20", "#081712 70%", "#050f0c"])),
    `<g transform="translate(560 0) skewX(-18)" filter="${pen.blur(16, 0)}">${shaft(-60, 190, 0.26)}${shaft(210, 80, 0.2)}${shaft(380, 260, 0.17)}${shaft(760, 110, 0.14)}</g>`,
    ...lights(pen, [["#123b2b", 0.1, 0.9, 0.9, 0.7, 0.8]]),
  ];
};

const auroraNight = (pen) => {
  const noise = pen.noise();
  // shift picks the stretch of noise and also names the gradient, so each curtain of this wall
  // needs a shift of its own. With the same one twice, both would take the colours of the first.
  const curtain = (y, height, colors, shift) => {
    // Rays stand 14 apart and are 22 wide, so they overlap into a closed curtain. The 90 of them
    // reach from -80 past the right edge of a page 1080 wide.
    const rays = Array.from({ length: 90 }, (_, at) => {
      const x = at * 14 - 80;
      // A slow wave gives the hem its large bends and a quicker one small ripples. The height
      // below changes faster still, which makes single rays stand out.
      const foot = y + 190 * noise(x / 420 + shift) + 60 * noise(x / 130 + shift);
      const tall = height * (0.75 + 0.35 * noise(x / 60 + shift));
      return `<rect x="${x}" y="${foot - tall}" width="22" height="${tall}" fill="url(#ray${shift})"/>`;
    });
    // The gradient runs from foot to top of whichever ray uses it, so one definition serves rays
    // of all heights. It is clear at the foot, strongest at 9 percent, and fades out towards the
    // top.
    const paint = `<linearGradient id="ray${shift}" x1="0" y1="1" x2="0" y2="0"><stop offset="0" stop-color="${colors[0]}" stop-opacity="0"/><stop offset=".09" stop-color="${colors[0]}" stop-opacity=".62"/><stop offset=".4" stop-color="${colors[1]}" stop-opacity=".34"/><stop offset="1" stop-color="${colors[2]}" stop-opacity="0"/></linearGradient>`;
    return `${paint}<g filter="${pen.blur(15, 20)}">${rays.join("")}</g>`;
  };
  return [
    rect(pen.linear(["#070a1d", "#0a1630 50%", "#0b2230"])),
    stars(pen, 110, { bottom: 1700, largest: 2.6 }),
    curtain(880, 860, ["#2ee6a8", "#27a7c9", "#7a4fe0"], 3),
    curtain(1420, 900, ["#4df0b5", "#2bb9b0", "#5a5fe6"], 11),
  ];
};

/**
 * Bright and dark folds take turns, so that each edge stands out against the one behind it.
 */
const burgundyNight = (pen) => [
  rect(pen.linear(["#1c060d", "#2d0a15"])),
  ...folds(pen, ["#7c1f38", "#3a0d1a", "#8f2743", "#2a0812", "#6d1a30", "#1d060c"], {
    first: -60,
    swing: 300,
    tilt: 0.55,
    width: 1000,
    opacity: 0.8,
    depth: 620,
  }),
];

const skyAndRose = (pen) => [
  rect(pen.linear(["#b9d3f2", "#d6d6ee 38%", "#f4cfd9 66%", "#fbdcd2"])),
  ...Array.from({ length: 22 }, () => {
    const y = pen.between(0.18, 0.95);
    return glow(
      pen,
      pen.pick(["#ffffff", "#fbe3ea", "#f5bfcd"]),
      pen.between(0, WIDTH),
      y * HEIGHT,
      pen.between(320, 760),
      pen.between(26, 70),
      0.6,
    );
  }),
];

/** Thick streams that run down beside each other. */
function streams(pen, colors, swing = 190) {
  const noise = pen.noise();
  // The extra 500 lets the streams begin left of the page. Six colours on a width of 1080 lie 263
  // apart, from -250 to 1067 before they swing.
  const gap = (WIDTH + 500) / colors.length;
  return colors.map((color, at) => {
    const points = [];
    // The points start above the page and go on past its foot, so the ends of the curve can't be
    // seen.
    for (let y = -100; y <= HEIGHT + 140; y += 160)
      points.push([at * gap - 250 + swing * noise(y / 780 + at * 0.42 + 9), y]);
    // The path runs down the left edge of its stream and back up beyond the right side of the
    // page. Each stream so fills all to its right, and the next one leaves only a strip of it.
    return `<path d="${curve(points)}H${WIDTH + 300}V-100Z" fill="${pen.linear(color.split(">"), 0)}"/>`;
  });
}

const peachAndHoney = (pen) => [
  rect("#fde3cf"),
  ...streams(pen, [
    "#fbd0b0>#fde9d8",
    "#f7c08a>#fbdcb4",
    "#fbe0c4>#fdf0e0",
    "#f3b468>#f9d49a",
    "#fbd9b4>#fdeeda",
    "#f6bf80>#fbdcb0",
  ]),
];

const mintAndLemon = (pen) => {
  const plane = (x, width, colors) =>
    `<rect x="${x}" y="-50" width="${width}" height="${HEIGHT + 100}" fill="${pen.linear(colors, 0)}"/>`;
  // Each plane begins where the last one ends: -760 and 420 make -340, and so on up to 1210. A
  // changed width moves the start of all that follow.
  return [
    rect("#dff5e6"),
    `<g transform="translate(700 0) skewX(-18)">${plane(-760, 420, ["#c3ecd4", "#e4f7ea"])}${plane(-340, 330, ["#e9f6c8", "#f8fbdc"])}${plane(-10, 460, ["#bfead1", "#e2f6e6"])}${plane(450, 300, ["#f4f3ae", "#fafadb"])}${plane(750, 460, ["#cdeedb", "#e9f8ee"])}</g>`,
  ];
};

/**
 * The jump from 47 to 47.6 percent is the horizon. The glints start at 0.482 of the height, just
 * below it.
 */
const seaAndSky = (pen) => [
  rect(pen.linear(["#a8d3f3", "#e9f5fb 44%", "#f7f3e6 47%", "#9fd3e6 47.6%", "#4f9fc9"])),
  ...lights(pen, [["#fff8e2", 0.5, 0.465, 0.85, 0.22, 0.95]]),
  ...Array.from({ length: 46 }, (_, at) => {
    // The power crowds the glints near the horizon, while width, thickness and sideways spread
    // grow with the share. Halfway, at 23, the share is 0.31, so a glint lies at 0.64 of the
    // height and is 134 wide.
    const share = (at / 46) ** 1.7;
    const y = HEIGHT * (0.482 + 0.5 * share);
    return glow(
      pen,
      "#ffffff",
      WIDTH / 2 + pen.between(-1, 1) * (90 + 420 * share),
      y,
      60 + 240 * share,
      3 + 9 * share,
      0.62,
    );
  }),
];

const lavenderAndSnow = (pen) => [
  rect(pen.linear(["#cfc5ec", "#e6e0f6 60%", "#f4f1fb"])),
  ...lights(pen, [["#f9f6ff", 0.75, 0.16, 0.5, 0.5, 0.9]]),
  ...[0, 1, 2, 3].map((at) => {
    const noise = pen.noise();
    // The hills rest at 1080, 1350, 1620 and 1890. They go from far to near, so each covers the
    // foot of the one behind.
    const land = ground((x) => 1080 + at * 270 + 150 * noise(x / 760 + 4), 110);
    return `<path d="${land}" fill="${pen.linear(["#ffffff", "#f0ecfa 12%", "#cfc6ea"])}" opacity=".92"/>`;
  }),
];

const sandAndRose = (pen) =>
  [1900, 1650, 1400, 1150, 900, 660, 430].map((radius, at) => {
    const colors = at % 2 ? ["#f6dcd6", "#eec4c0"] : ["#f5e9d8", "#ecd5bb"];
    return `<circle cx="-40" cy="${HEIGHT + 60}" r="${radius * 1.32}" fill="${pen.linear(colors)}"/>`;
  });

const oliveAndLight = (pen) => [
  rect(pen.linear(["#e9ebc9", "#c3caa0"], 60)),
  `<g filter="${pen.blur(14)}">${[8, 21, 33, 47, 60, 74].map((turn, at) => `<path transform="translate(-60 -80) rotate(${turn})" d="M0 0L2700 ${-70 - at * 14}V${90 + at * 22}Z" fill="${pen.linear(["#fffde6/0.85", "#fffde6/0"], 0)}"/>`).join("")}</g>`,
  ...lights(pen, [["#fffdf0", 0, 0, 0.85, 0.85]]),
];

/**
 * Light and dark stops take turns at uneven distances, which makes the flat colours look like
 * polished metal.
 */
const silverAndMist = (pen) => [
  rect(
    pen.linear(
      ["#dfe3e8", "#f7f8f9 12%", "#c3c9d1 27%", "#eceff2 39%", "#d2d7dd 52%", "#fbfbfc 64%", "#bcc3cc 80%", "#e6e9ed"],
      62,
    ),
  ),
  ...lights(pen, [["#ffffff", 0.5, 1, 1.2, 0.7, 0.8]]),
];

const berriesAndCream = (pen) => [
  rect("#f9ece8"),
  `<g filter="${pen.blur(22)}">${streams(pen, ["#e9b7c8>#f9ece8", "#fdf6f2>#fdf6f2", "#c98aa9>#eec9d5", "#fbf1ed>#fbf1ed", "#dba2bb>#f7e4e4", "#fdf8f5>#fdf8f5", "#b97a9f>#e3b5c8"], 330).join("")}</g>`,
];

const coral = (pen) => [
  rect("#fde2d8"),
  ...[0, 1, 2, 3, 4, 5].map((at) => {
    const noise = pen.noise();
    // One colour for each of the six layers above; a layer more would find none.
    const colors = ["#fbcdbf", "#f9bbaa", "#f7a896", "#f59683", "#f28472", "#ee7263"];
    const edge = (shift) => ground((x) => 560 + at * 280 + shift + 130 * noise(x / 400 + 3, 2), 70);
    // The shadow is the same edge, 16 higher and blurred. Both read one noise, so it follows the
    // layer, and it is painted first so that only the part above the edge stays visible.
    return `<path d="${edge(-16)}" fill="#b9503f" opacity=".13" filter="${pen.blur(14)}"/><path d="${edge(0)}" fill="${colors[at]}"/>`;
  }),
];

const turquoise = (pen) => [
  rect(pen.linear(["#bdeee9", "#7fd6d3"])),
  ...[1500, 1250, 1030, 830, 650, 490, 350, 230, 130, 56].map((radius, at) => {
    // Clear up to 70 percent and brightest near the rim, so an ellipse shows as a ring and the
    // larger ones behind it remain visible.
    const fill = pen.radial(["#ffffff/0 70%", "#ffffff/0.62 97%", "#3fb3b3/0.3"]);
    return `<ellipse cx="760" cy="1560" rx="${radius}" ry="${radius * 0.86}" fill="${fill}" opacity="${0.34 + at * 0.05}"/>`;
  }),
];

/**
 * The half-clear discs add up, so the light grows towards the sun. The ground starts at 1780, the
 * height of the sun's middle, and hides its lower half; the last glow lies over both.
 */
const morningGold = (pen) => [
  rect(pen.linear(["#fdf3d7", "#fbe3a9 70%", "#f6cd7c"])),
  ...[1200, 980, 780, 600, 440].map(
    (radius) => `<circle cx="540" cy="1780" r="${radius}" fill="${pen.radial(["#fff6d8/0.5", "#ffe9ae/0.34"])}"/>`,
  ),
  `<circle cx="540" cy="1780" r="290" fill="${pen.linear(["#fffdf2", "#ffe8a6"])}"/>`,
  `<rect y="1780" width="${WIDTH}" height="400" fill="${pen.linear(["#f3c26a", "#f9dc9c"])}"/>`,
  glow(pen, "#fff8dc", 540, 1800, 330, 120, 0.9),
];

/**
 * The keys become file names and the ids on the command line, so they must not occur in another
 * module of this folder.
 */
export const walls = {
  w19: picture(morningMist),
  w20: picture(seaBreeze),
  w21: picture(blueCloud),
  w22: picture(lavenderAndRose),
  w23: picture(greenDew),
  w24: picture(apricot),
  w25: picture(pinkCotton),
  w26: picture(beachSand),
  w27: picture(blueNight),
  w28: picture(forestNight),
  w29: picture(auroraNight),
  w30: picture(burgundyNight),
  u19: picture(skyAndRose),
  u20: picture(peachAndHoney),
  u21: picture(mintAndLemon),
  u22: picture(seaAndSky),
  u23: picture(lavenderAndSnow),
  u24: picture(sandAndRose),
  u25: picture(oliveAndLight),
  u26: picture(silverAndMist),
  u27: picture(berriesAndCream),
  u28: picture(coral),
  u29: picture(turquoise),
  u30: picture(morningGold),
};
