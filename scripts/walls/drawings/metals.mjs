/*
 * Builds wallpapers as lists of SVG fragments, one function to a wallpaper, and exports them
 * wrapped by picture under short keys. A function first works out its shapes as strings, then
 * returns them in painting order, so later entries cover earlier ones. Gradients, blurs, masks and
 * patterns come from calls on the pen, and what those calls return is written straight into
 * attributes. Beyond the pen, the functions share just the GOLD stops; the options object near the
 * end is handed to picture, not to them.
 */
import { HEIGHT, number, picture, polar, polygon, rect, WIDTH } from "../pen.mjs";
import { glow } from "../shapes.mjs";

// Gold on dark grounds, copper and steel.

const GOLD = ["#8a6a2f", "#e9cd8b 30%", "#b08a45 55%", "#f3dfa8 75%", "#93713a"];

const goldLines = (pen) => {
  // The radii start at radius and grow by gap, so 16 rings from 260 with a gap of 30 end at 260 +
  // 15 * 30 = 710.
  const bundle = (x, y, radius, count, gap) =>
    Array.from({ length: count }, (_, at) => `<circle cx="${x}" cy="${y}" r="${radius + at * gap}"/>`).join("");
  return [
    rect(pen.linear(["#15130f", "#0c0b0a"])),
    `<g fill="none" stroke="${pen.linear(GOLD, 40)}" stroke-width="4" opacity=".85">${bundle(1080, 2160, 260, 16, 30)}${bundle(0, 0, 180, 13, 30)}</g>`,
    `<g fill="none" stroke="#c9a55c" stroke-width="2.4" opacity=".28">${bundle(-60, 1500, 380, 5, 24)}${bundle(1140, 760, 320, 5, 24)}</g>`,
  ];
};

/** A turned tray: its rings are engraved, and the light lies on it in beams from the middle. */
const darkCopper = (pen) => {
  const [x, y] = [760, 1500];
  // 120 steps of 3 degrees close the circle. A wedge reaches 1.7 degrees to both sides, so
  // neighbours overlap by 0.4 degrees and leave no dark slit.
  const beams = Array.from({ length: 120 }, (_, at) => {
    const turn = at * 3;
    // The first term peaks at 20 and 200 degrees, the second at half strength at 68, 188 and 308.
    // Math.max cuts off negative cosines, which the even power 6 would otherwise turn into extra
    // beams. At 21 degrees the terms are about 0.998 and 0, so the opacity is 0.03 + 0.3 * 0.998 =
    // 0.329.
    const light =
      Math.max(0, Math.cos(((turn - 20) * Math.PI) / 90)) ** 3 +
      0.5 * Math.max(0, Math.cos(((turn + 52) * Math.PI) / 60)) ** 6;
    const wedge = polygon([[x, y], polar(x, y, 2400, turn - 1.7), polar(x, y, 2400, turn + 1.7)]);
    return `<path d="${wedge}" fill="#d98f62" opacity="${(0.03 + 0.3 * light).toFixed(3)}"/>`;
  });
  const rings = [90, 110, 250, 262, 274, 470, 500, 730, 744, 758, 1010, 1040, 1320, 1334, 1348, 1640];
  // 24 petals at 15 degrees apart. The feet sit 6 degrees to either side on radius 300 and the tip
  // on 440, which leaves 3 degrees between neighbouring petals.
  const petals = Array.from({ length: 24 }, (_, at) => {
    const [tip, left, right] = [
      polar(x, y, 440, at * 15),
      polar(x, y, 300, at * 15 - 6),
      polar(x, y, 300, at * 15 + 6),
    ];
    return `M${left.map(number).join(" ")}Q${polar(x, y, 400, at * 15 - 7)
      .map(number)
      .join(" ")} ${tip.map(number).join(" ")}Q${polar(x, y, 400, at * 15 + 7)
      .map(number)
      .join(" ")} ${right.map(number).join(" ")}`;
  });
  // The pale rings lie 4 further out than the dark ones, which makes the grooves look cut. For
  // radius 250 the dark stroke covers 247.5 to 252.5 and the pale one 253 to 255, so they don't
  // mix.
  return [
    rect("#3a1c11"),
    `<g filter="${pen.blur(10)}">${beams.join("")}</g>`,
    `<g fill="none" stroke="#1c0b05" stroke-opacity=".5" stroke-width="5">${rings.map((radius) => `<circle cx="${x}" cy="${y}" r="${radius}"/>`).join("")}<path d="${petals.join("")}"/></g>`,
    `<g fill="none" stroke="#f0b48c" stroke-opacity=".2" stroke-width="2">${rings.map((radius) => `<circle cx="${x}" cy="${y}" r="${radius + 4}"/>`).join("")}</g>`,
    rect(pen.linear(["#160803/0.45", "#160803/0.05 50%", "#160803/0.4"])),
  ];
};

const goldLeaves = (pen) => {
  /** A fan on a stalk, with its slit and its rays. */
  const fan = (x, y, size, turn) => {
    // Nine rays spread 62 degrees to either side of straight up. The middle one is 146 - 58 = 88
    // long, so it stops just short of the slit, whose bottom is at -92.
    const rays = Array.from({ length: 9 }, (_, at) => {
      const [left, top] = polar(0, 0, 146 - (at === 4 ? 58 : 0), -90 + (at - 4) * 15.5);
      return `M0 0L${number(left)} ${number(top)}`;
    });
    return `<g transform="translate(${number(x)} ${number(y)}) rotate(${number(turn)}) scale(${size.toFixed(2)})"><path d="M0 0C-44 -34 -112 -66 -150 -58C-158 -112 -104 -152 -58 -156C-34 -160 -14 -150 0 -92C14 -150 34 -160 58 -156C104 -152 158 -112 150 -58C112 -66 44 -34 0 0C4 40 -6 76 -26 112"/><path d="${rays.join("")}" stroke-width="1.3" opacity=".6"/></g>`;
  };
  const places = [];
  // Random places are tried until 34 fans fit. The cap of 3000 attempts ends the loop on a crowded
  // page, so there may be fewer.
  for (let attempt = 0; attempt < 3000 && places.length < 34; attempt++) {
    const [x, y] = [pen.between(-40, WIDTH + 40), pen.between(-40, HEIGHT + 80)];
    const size = pen.between(1.05, 1.75);
    // Larger fans claim more room: sizes 1.05 and 1.75 need centres more than 2.8 * 128 = 358.4
    // apart. On the empty list every() is true, so the first place is accepted.
    if (places.every((other) => Math.hypot(x - other[0], y - other[1]) > (size + other[2]) * 128))
      places.push([x, y, size]);
  }
  return [
    rect(pen.linear(["#10211f", "#0a1514"])),
    `<g fill="none" stroke="${pen.linear(GOLD, 60)}" stroke-width="3.2" stroke-linecap="round" opacity=".62">${places.map(([x, y, size]) => fan(x, y, size, pen.between(-170, 170))).join("")}</g>`,
  ];
};

/** Steel planes along the logo's cut. */
const polishedSteel = (pen) => {
  const planes = [];
  // The loop has no step of its own because the random width moves x on. It starts far to the left
  // since the group is moved by 700 and skewed: -760 lands at -60 on the top edge, and the skew
  // pulls lower parts further left, about 650 at y = 2000.
  for (let x = -760; x < WIDTH; ) {
    const width = pen.between(130, 330);
    const shine = pen.pick(["#3d444e", "#4b535e", "#343a43"]);
    // The extra unit of width tucks a plane under the next one, so no hairline shows at the joint.
    planes.push(
      `<rect x="${number(x)}" width="${number(width + 1)}" height="${HEIGHT}" fill="${pen.linear(["#1a1d22", `${shine} 78%`, "#747e8b 99%", "#2a2f37"], 0)}"/>`,
    );
    x += width;
  }
  return [
    `<g transform="translate(700 0) skewX(-18)">${planes.join("")}</g>`,
    rect(pen.linear(["#0c0e12/0.1", "#0c0e12/0.65"])),
  ];
};

/** The wooden lattice of old bay windows, drawn in gold. */
const goldLattice = (pen) => {
  const size = 240;
  const half = size / 2;
  // The turn of 22.5 degrees lays flat sides towards the axes. For radius 92 they are 92 *
  // cos(22.5) = 85 from the middle, which is where the straight bars below begin; change the two
  // together.
  const octagon = (x, y, radius) => polygon(Array.from({ length: 8 }, (_, at) => polar(x, y, radius, at * 45 + 22.5)));
  const star = (x, y, radius) =>
    polygon(Array.from({ length: 16 }, (_, at) => polar(x, y, at % 2 ? radius * 0.56 : radius, at * 22.5)));
  // The octagons on the four corners show a quarter each, and neighbouring tiles complete them.
  // The diagonals end at 124 because a corner is 169.7 from the middle and its octagon's side 46.2
  // nearer.
  const lines = [
    octagon(half, half, 92),
    star(half, half, 62),
    ...[
      [0, 0],
      [size, 0],
      [0, size],
      [size, size],
    ].map(([x, y]) => octagon(x, y, 50)),
    ...[45, 135, 225, 315].map(
      (turn) =>
        `M${polar(half, half, 85, turn).map(number).join(" ")}L${polar(half, half, 124, turn).map(number).join(" ")}`,
    ),
    `M${half} 0V${half - 85}M${half} ${size}V${half + 85}M0 ${half}H${half - 85}M${size} ${half}H${half + 85}M50 0H${size - 50}M0 50V${size - 50}`,
  ];
  const tile = `<path d="${lines.join("")}" fill="none" stroke="#fff" stroke-width="4"/>`;
  // The white lattice serves as a mask, so one gold gradient runs over the whole page instead of
  // starting again in each tile. The scale makes a tile 360 wide.
  const mask = pen.mask(rect(pen.pattern(size, size, tile, "scale(1.5)")));
  return [
    rect(pen.linear(["#1a1712", "#0e0d0b"])),
    `<g mask="${mask}" opacity=".5">${rect(pen.linear(["#6f5526", "#d9b978 30%", "#8f6f37 50%", "#e9cf95 70%", "#7a5e2c"], 62))}</g>`,
  ];
};

/** Arches within arches, as in a hall of columns. */
const arches = (pen) => {
  const [wide, high] = [360, 540];
  const horseshoe = (radius) => {
    // At 205 degrees the point lies above the centre; turning the sign of foot puts the ends below
    // it. The arc therefore covers more than half a circle and needs the large-arc flag.
    const [left, foot] = polar(0, 0, radius, 205);
    return `M${number(left + 10)} 250V${number(-foot + 4)}A${radius} ${radius} 0 1 1 ${number(-left - 10)} ${number(-foot + 4)}V250`;
  };
  // The joints run from radius 104 to 150, the same radii as the two horseshoes in arch.
  const stones = Array.from({ length: 19 }, (_, at) => {
    const [from, to] = [polar(0, 0, 104, 155 + at * 12.2), polar(0, 0, 150, 155 + at * 12.2)];
    return `M${from.map(number).join(" ")}L${to.map(number).join(" ")}`;
  });
  // The sill from -180 to 180 is as wide as a cell, so the sills of a row join into one line.
  const arch = (x, y) =>
    `<g transform="translate(${x} ${y})"><path d="${horseshoe(104)}Z" fill="${pen.linear(["#0c1b22", "#173039"])}" stroke="none"/><path d="${horseshoe(104)}${horseshoe(150)}${stones.join("")}M-180 262H180M-150 250V286M150 250V286"/></g>`;
  const all = [];
  // Odd rows shift by half a cell. Starting at -1 keeps the left edge filled: even rows begin at x
  // = -180, odd ones at 0.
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
  // Entries are outer radius, inner radius, points and turn. A turn of 11.25 is half of the 22.5
  // degrees between tips, so the tips of one star face the notches of the next.
  for (const [radius, inner, points, turn] of [
    [190, 112, 16, 0],
    [330, 232, 16, 11.25],
    [520, 366, 16, 0],
    [760, 560, 16, 11.25],
    [1080, 800, 16, 0],
    [1500, 1130, 16, 11.25],
  ])
    lines.push(
      polygon(
        Array.from({ length: points * 2 }, (_, at) => polar(x, y, at % 2 ? inner : radius, turn + (at * 180) / points)),
      ),
    );
  // Except for the first, the spokes join a star's tip to the next star's notch, as from 330 to
  // 366. Their radii repeat the table above and must change with it.
  for (let ray = 0; ray < 16; ray++)
    for (const [from, to, turn] of [
      [112, 232, 11.25],
      [330, 366, 11.25],
      [520, 560, 0],
      [760, 800, 11.25],
      [1080, 1130, 0],
    ])
      lines.push(
        `M${polar(x, y, from, ray * 22.5 + turn)
          .map(number)
          .join(" ")}L${polar(x, y, to, ray * 22.5 + turn)
          .map(number)
          .join(" ")}`,
      );
  // The faint fills add up where stars overlap. In the middle six of them give about 0.125 before
  // the group's opacity.
  return [
    rect(pen.linear(["#241532", "#140b1e"])),
    glow(pen, "#5b3b78", x, y, 820, 820, 0.5),
    `<g fill="#f0d9a0" fill-opacity=".022" stroke="${pen.linear(["#8a6a3a", "#e3c58a 50%", "#8f6f3d"], 45)}" stroke-width="4" opacity=".6">${lines.map((line) => `<path d="${line}"/>`).join("")}</g>`,
  ];
};

const goldDust = (pen) => {
  const grains = Array.from({ length: 900 }, () => {
    // The power gathers grains at the foot: a draw of 0.5 gives 0.218, so that grain lies 22
    // percent up the page. The fourth power below likewise keeps most grains small.
    const share = pen.random() ** 2.2;
    const [x, y] = [pen.between(0, WIDTH), HEIGHT * (1 - share)];
    const size = 1.2 + 4.6 * pen.random() ** 4;
    return `<circle cx="${number(x)}" cy="${number(y)}" r="${size.toFixed(1)}" fill="${pen.pick(["#f6e0a4", "#d9b568", "#b98f45", "#fff3cf"])}" opacity="${pen.between(0.3, 0.95).toFixed(2)}"/>`;
  });
  const lights = Array.from({ length: 26 }, () => {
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
 * Options for the line drawings. goldLattice and orientalStar have a local array of the same name,
 * which hides this one inside them.
 */
const lines = { grain: 0, closer: 1.5 };

/**
 * picture is called while the module loads, so the drawings, being constants, must be declared
 * above this object.
 */
export const walls = {
  u49: picture(goldLines, lines),
  u51: picture(darkCopper),
  u52: picture(goldLeaves, lines),
  u53: picture(polishedSteel),
  u54: picture(goldLattice, lines),
  u58: picture(arches, lines),
  u59: picture(orientalStar, lines),
  u60: picture(goldDust),
};
