/*
 * Draws night scenes as SVG markup. A drawing takes a pen, asks it for gradients, filters and
 * random values, and returns an array of fragments, with helpers for what recurs, such as the
 * moon, rows of houses and reflections. Fragments are painted in array order, so the sky comes
 * first and nearer things cover it. The exported table hands the drawings, uncalled, to `picture`.
 */
import { ground, HEIGHT, number, picture, rect, WIDTH } from "../pen.mjs";
import { fir, glow, hills, range, stars } from "../shapes.mjs";

// Towns, mountains and the sky by night.

const fill = (path, color, more = "") => `<path d="${path}" fill="${color}" ${more}/>`;

/**
 * Craters are given as fractions of the radius, so they scale with the disc and stay inside it:
 * the outermost reaches about 0.7 of the radius. With radius 92 the first one sits 31 to the left
 * and has a radius of 20.
 */
function moon(pen, x, y, radius, color = "#fdf6e3") {
  const craters = [
    [-0.34, -0.2, 0.22],
    [0.3, 0.1, 0.17],
    [-0.1, 0.42, 0.14],
    [0.2, -0.48, 0.1],
    [-0.56, 0.24, 0.09],
  ].map(([left, top, size]) => `<circle cx="${x + left * radius}" cy="${y + top * radius}" r="${size * radius}"/>`);
  return `${glow(pen, color, x, y, radius * 4.2, radius * 4.2, 0.38)}<circle cx="${x}" cy="${y}" r="${radius}" fill="${color}"/><g fill="#d9cfc0" opacity=".42">${craters.join("")}</g>`;
}

/** A row of houses with some of their windows lit. */
function skyline(pen, foot, low, high, color, windows) {
  const houses = [];
  const lit = [];
  // Starts left of the page so that a house crosses the edge. `x` moves on at the end of the body,
  // by the width just drawn.
  for (let x = -30; x < WIDTH; ) {
    const width = pen.between(86, 170);
    const height = pen.between(low, high);
    const top = foot - height;
    houses.push(`M${number(x)} ${HEIGHT}V${number(top)}h${number(width)}V${HEIGHT}Z`);
    // One throw chooses the roof: below 0.22 a thin mast, up to 0.4 a smaller block, up to 0.52 a
    // dome, otherwise flat. The dome's arc spans 0.6 of the width with a radius of 0.3, which
    // makes it exactly half an ellipse.
    const crown = pen.random();
    if (crown < 0.22) houses.push(`M${number(x + width / 2 - 3)} ${number(top - 74)}h6V${number(top)}h-6Z`);
    else if (crown < 0.4) houses.push(`M${number(x + 16)} ${number(top)}v-26h${number(width - 32)}v26Z`);
    else if (crown < 0.52)
      houses.push(
        `M${number(x + width * 0.2)} ${number(top)}a${number(width * 0.3)} ${number(width * 0.34)} 0 0 1 ${number(width * 0.6)} 0Z`,
      );
    // The limit of `width - 22` keeps the windows, 11 wide, off the right wall. A house 100 wide
    // gets columns at 16, 44 and 72.
    for (let row = top + 28; row < foot + 500; row += 40)
      for (let left = x + 16; left < x + width - 22; left += 28)
        if (pen.random() < windows)
          lit.push(
            `<rect x="${number(left)}" y="${number(row)}" width="11" height="17" opacity="${pen.between(0.35, 0.95).toFixed(2)}"/>`,
          );
    // About one house in four leaves a gap of 14, through which the row behind shows.
    x += width + (pen.random() < 0.25 ? 14 : 0);
  }
  return `${fill(houses.join(""), color)}<g fill="#ffd58a">${lit.join("")}</g>`;
}

/**
 * Rows run from far to near, and their walls reach the bottom of the page, so another order would
 * hide the far ones. Nearer rows are darker and have more lit windows.
 */
const nightCity = (pen) => [
  rect(pen.linear(["#0a0f24", "#18204a 52%", "#43356b 74%", "#7b4a73"])),
  stars(pen, 120, { bottom: 1150 }),
  moon(pen, 790, 420, 92),
  skyline(pen, 1560, 260, 620, "#2a2752", 0.06),
  skyline(pen, 1800, 240, 560, "#1a1a3b", 0.14),
  skyline(pen, 2080, 160, 420, "#0d0f26", 0.2),
];

/** The reflection of a light that stands at the water's edge. */
const reflection = (pen, color, x, y, length) =>
  Array.from({ length: 26 }, (_, wave) => {
    // Runs from 0 to 25/26. As it grows, the glows scatter wider, from 6 to almost 40 either way,
    // and fade from 0.62 to about 0.02.
    const share = wave / 26;
    return glow(
      pen,
      color,
      x + pen.between(-1, 1) * (6 + 34 * share),
      y + share * length,
      14 + 42 * share,
      3.5 + 2 * share,
      0.62 * (1 - share),
    );
  }).join("");

const nightHarbour = (pen) => {
  // Hills end at this height, water begins there, and lamps and reflections are placed from it.
  const shore = 1130;
  // Chosen once, because lamps and reflections must share place and colour. A lamp stays within
  // the middle 60% of its own slot, so neighbours are at least 0.4 of a slot apart.
  const lights = Array.from({ length: 15 }, (_, light) => ({
    x: (light + pen.between(0.2, 0.8)) * (WIDTH / 15),
    color: pen.pick(["#ffc773", "#ffb45e", "#ffe3ae", "#ff9d6b", "#9fd8ff"]),
  }));
  // Drawn around its own origin at deck height, with the mast 260 above. At size 1.05 and y 1420
  // the mast top lies at 1147, still below the shore line at 1130.
  const boat = (x, y, size) =>
    `<g transform="translate(${x} ${y}) scale(${size})"><path d="M-120 0H120L92 46H-88Z" fill="#0b1526"/><path d="M-6 0V-260h7V0ZM-4 -250L-84 -28H-4ZM6 -220L92 -24H6Z" fill="#142338"/><path d="M-60 -4v-34h70v34Z" fill="#1c2f49"/><rect x="-44" y="-28" width="14" height="14" fill="#ffd58a"/><rect x="-18" y="-28" width="14" height="14" fill="#ffd58a"/></g>`;
  // The long reflection at x 280 belongs to the moon, so the two must move together. Boats come
  // last and cover the reflections behind them.
  return [
    rect(pen.linear(["#07101f", "#112542 46%", "#28466a 53%"])),
    stars(pen, 110, { bottom: 900 }),
    moon(pen, 280, 400, 70, "#eef3fa"),
    fill(ground(hills(pen, shore - 130, 90), 60, shore), "#16304c"),
    fill(ground(hills(pen, shore - 50, 60), 60, shore), "#0f2339"),
    `<rect y="${shore}" width="${WIDTH}" height="1100" fill="${pen.linear(["#1d3b5c", "#0d2138 30%", "#060f1d"])}"/>`,
    ...lights.map(
      ({ x, color }) =>
        glow(pen, color, x, shore - 8, 46, 46, 0.8) +
        `<circle cx="${number(x)}" cy="${shore - 8}" r="5" fill="#fff3d6"/>`,
    ),
    ...lights.map(({ x, color }) => reflection(pen, color, x, shore + 16, pen.between(280, 620))),
    reflection(pen, "#dfe9f5", 280, shore + 20, 900),
    boat(800, 1420, 1.05),
    boat(210, 1660, 1.5),
  ];
};

const moonlitMountains = (pen) => {
  const colors = ["#31486f", "#253a5e", "#1a2b49", "#101d34"];
  return [
    rect(pen.linear(["#0b1530", "#1d3259 50%", "#3f5c86"])),
    stars(pen, 150, { bottom: 1200 }),
    moon(pen, 540, 760, 190, "#f3f1e7"),
    ...colors.map((color, layer) => {
      // Layers step down the page from 1420 to 1960 while the two other measures shrink by 60 a
      // layer, so nearer ranges leave the farther ones visible.
      const line = range(pen, 1420 + layer * 180, 420 - layer * 60, 560 - layer * 60);
      // The layer's own colour holds for the first quarter, then fades into a blue that the four
      // layers share, like haze at their feet.
      return fill(ground(line, 14), pen.linear([color, `${color} 25%`, "#4a668f"]));
    }),
    fill(
      Array.from({ length: 26 }, () => fir(pen.between(-30, WIDTH + 30), HEIGHT + 20, pen.between(150, 330))).join(""),
      "#0a1426",
    ),
  ];
};

/** Stars crowd along a line, like a bell curve across it. */
const milkyWay = (pen) => {
  // Four random values summed, less 2, give -2 to 2 with the middle likeliest, so offsets reach
  // 660 but mostly stay within 200.
  const across = () => (pen.random() + pen.random() + pen.random() + pen.random() - 2) * 330;
  // 0 is the bottom of the page at x 230, 1 the top at x 870.
  const path = (along) => [230 + along * 640, HEIGHT * (1 - along)];
  const dust = Array.from({ length: 34 }, (_, cloud) => {
    const [x, y] = path(cloud / 33);
    const color = pen.pick(["#6d7fd1", "#8f6fc4", "#4f79b8", "#c48fb4", "#d9b9a0"]);
    return glow(pen, color, x + across() * 0.35, y, pen.between(150, 300), pen.between(120, 250), 0.3);
  });
  // Dark streaks, laid over the coloured dust and under the stars.
  const lanes = Array.from({ length: 20 }, (_, lane) => {
    const [x, y] = path(lane / 19);
    return glow(pen, "#070a17", x + across() * 0.22, y, pen.between(34, 80), pen.between(110, 220), 0.5, 20);
  });
  const crowd = Array.from({ length: 1100 }, () => {
    const [x, y] = path(pen.random());
    // The fourth power keeps big stars rare: a throw of 0.5 gives 1.16, and 0.9 gives 2.7.
    const size = 1 + 2.6 * pen.random() ** 4;
    return `<circle cx="${number(x + across())}" cy="${number(y + across() * 0.3)}" r="${size.toFixed(1)}" opacity="${pen.between(0.4, 1).toFixed(2)}"/>`;
  });
  return [
    rect(pen.linear(["#060818", "#0a1028 60%", "#101a38"])),
    ...dust,
    ...lanes,
    `<g fill="#fff">${crowd.join("")}</g>`,
    stars(pen, 130, { largest: 3.4 }),
    fill(ground(hills(pen, 2040, 80, 420)), "#04060f"),
  ];
};

const distantPlanet = (pen) => {
  const [x, y, radius] = [690, 1560, 560];
  const bands = Array.from({ length: 13 }, (_, band) => {
    // Bands start 88 apart but reach 130 down, so neighbours overlap by about 42 and their
    // half-transparent colours mix.
    const top = y - radius + band * 88;
    const noise = pen.noise();
    const color = pen.pick(["#f0b98d", "#e29a78", "#c97b6d", "#f7d3aa", "#b56767"]);
    return fill(
      ground((px) => top + 16 * noise(px / 240), 60, top + 130),
      color,
      'opacity=".55"',
    );
  });
  // Draws the upper or lower half of five nested ellipses. The clip lies inside the rotated group,
  // so the cut follows the long axis of the tilted ring.
  const ring = (half) =>
    `<g transform="rotate(-18 ${x} ${y})"><g clip-path="${pen.clip(`<rect x="-900" y="${half < 0 ? y - 900 : y}" width="3200" height="900"/>`)}" fill="none">${[0, 1, 2, 3, 4].map((at) => `<ellipse cx="${x}" cy="${y}" rx="${800 + at * 46}" ry="${150 + at * 10}" stroke="${["#d9b08c", "#f1d5b3", "#b98d74", "#e7c39d", "#8f6c60"][at]}" stroke-width="${[30, 34, 16, 30, 12][at]}" opacity=".62"/>`).join("")}</g></g>`;
  // The far half of the ring goes before the planet and the near half after it, which makes the
  // ring pass around. The clip group opened after `ring(-1)` is closed two entries later, so these
  // entries must stay together and in order.
  return [
    rect(pen.linear(["#080a1c", "#141033 60%", "#241542"])),
    glow(pen, "#5a3f9a", 120, 420, 700, 560, 0.32),
    stars(pen, 240),
    ring(-1),
    `<g clip-path="${pen.clip(`<circle cx="${x}" cy="${y}" r="${radius}"/>`)}">`,
    `<rect x="0" y="900" width="1400" height="1300" fill="#d98f73"/><g transform="rotate(-18 ${x} ${y})">${bands.join("")}</g>`,
    `<circle cx="${x}" cy="${y}" r="${radius}" fill="${pen.radial(["#0a0820/0 40%", "#0a0820/0.55 78%", "#0a0820/0.93"], 0.24, 0.2, 0.9)}"/></g>`,
    ring(1),
    `<circle cx="260" cy="560" r="46" fill="${pen.radial(["#cfd6ee", "#8d97c4 60%", "#2c2f57"], 0.3, 0.28, 0.8)}"/>`,
  ];
};

/** Clouds out of chance, each in its colour. */
const nebula = (pen) => {
  const gas = (color, frequency, seed, strength, x, y) => {
    // The matrix sets a fixed colour and makes opacity from the noise's red channel: strength ×
    // (red - 0.44). At strength 3.4, red 0.44 or less is clear and about 0.73 is solid.
    const cloud = pen.filter(
      `<feTurbulence type="fractalNoise" baseFrequency="${frequency}" numOctaves="5" seed="${seed}"/><feColorMatrix values="0 0 0 0 ${color[0]}  0 0 0 0 ${color[1]}  0 0 0 0 ${color[2]}  ${strength} 0 0 0 ${-strength * 0.44}"/><feGaussianBlur stdDeviation="3"/>`,
      'x="0" y="0" width="100%" height="100%"',
    );
    const place = pen.mask(glow(pen, "#fff", x, y, 820, 900));
    // The filter makes its own picture from noise, so the rectangle needs no fill and merely gives
    // it an area.
    return `<g mask="${place}"><rect width="${WIDTH}" height="${HEIGHT}" filter="${cloud}"/></g>`;
  };
  // The last gas is nearly black and lies over the bright ones as dark dust.
  return [
    rect("#080718"),
    glow(pen, "#43206f", 640, 1200, 900, 900, 0.8),
    gas([0.86, 0.26, 0.55], "0.0016 0.0021", 4, 3.4, 700, 900),
    gas([0.2, 0.5, 0.9], "0.0019 0.0016", 11, 3.2, 320, 1500),
    gas([1, 0.66, 0.5], "0.0024 0.002", 23, 3, 640, 1180),
    gas([0.03, 0.02, 0.09], "0.0026 0.003", 37, 3.6, 540, 1200),
    stars(pen, 300, { largest: 3.6 }),
    ...[0, 1, 2, 3, 4].map(() => {
      // The three glows of a sparkle share one point: a flat one, an upright one and a round core.
      const [x, y] = [pen.between(60, 1020), pen.between(120, 2040)];
      return `${glow(pen, "#fff", x, y, 70, 2.6, 0.9)}${glow(pen, "#fff", x, y, 2.6, 70, 0.9)}${glow(pen, "#fff", x, y, 16, 16, 1)}`;
    }),
  ];
};

/**
 * Must stay below the drawings, which are constants and can't be read before they are set.
 */
export const walls = {
  w50: picture(nightCity),
  g01: picture(milkyWay),
  g02: picture(distantPlanet),
  g03: picture(nebula),
  g04: picture(nightHarbour),
  g05: picture(moonlitMountains),
};
