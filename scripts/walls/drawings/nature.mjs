/*
 * Paints daytime landscapes as SVG strings, from the sky down to the foreground. A drawing takes a
 * pen, builds its parts from random draws and height functions of x, and returns them back to
 * front for picture to wrap. A height function is often used twice, once to fill the land and once
 * to stand trees on it, so the two agree. Plants are drawn around their own foot or middle and
 * then moved into place, and rows nearer the viewer are painted later and mostly larger.
 */
import { curve, ground, HEIGHT, number, picture, rect, WIDTH } from "../pen.mjs";
import { cloud, fir, glow, hills, range } from "../shapes.mjs";

// Landscapes by day. They are calm where the messages stand and keep their detail for the foot of the page.

const fill = (path, color, more = "") => `<path d="${path}" fill="${color}" ${more}/>`;
/**
 * Content is scaled, then turned, then moved, so it should be drawn around the origin. A size that
 * isn't a number goes into scale() unchanged, which allows a pair such as "1 0.5".
 */
const at = (x, y, turn, size, content) =>
  `<g transform="translate(${number(x)} ${number(y)}) rotate(${number(turn)}) scale(${typeof size === "number" ? size.toFixed(2) : size})">${content}</g>`;

/** A palm from its foot up, leaning by `lean`. */
function palm(pen, x, y, height, lean, color) {
  // The crown, which becomes the origin for the fronds. The trunk is an outline, 34 wide at the
  // foot and 16 at the top.
  const top = [x + lean, y - height];
  const trunk = `M${x - 17} ${y}Q${x + lean * 0.2 - 9} ${y - height * 0.55} ${top[0] - 8} ${top[1]}h16Q${x + lean * 0.2 + 13} ${y - height * 0.5} ${x + 17} ${y}Z`;
  // Turns are in degrees with -90 straight up, so 14 and 166 hang slightly below level. The factor
  // 0.62 flattens the crown.
  const fronds = [-172, -150, -122, -92, -62, -32, -8, 14, 166].map((turn) => {
    const length = 370 * pen.between(0.9, 1.1);
    const [fallX, fallY] = [
      Math.cos((turn * Math.PI) / 180) * length,
      Math.sin((turn * Math.PI) / 180) * length * 0.62,
    ];
    const leaves = [];
    for (let share = 0.08; share < 1; share += 0.055) {
      // This puts the leaves exactly on the frond's rib: the quadratic curve drawn below has the
      // same height, fallY * share + share * share * length * 0.5. Change the curve and this line
      // together.
      const bend = share * share * length * 0.5;
      const [px, py] = [fallX * share, fallY * share + bend];
      // The leaflets are longest at a share of 0.425, where the sine reaches 1, and shorten
      // towards both ends. A frond of 370 has leaflets of up to 111.
      const drop = length * 0.3 * Math.sin(Math.PI * Math.min(1, share * 0.8 + 0.16));
      // The leaflet falls to its point and comes back 9 to the right of its start, which gives it
      // a base to fill.
      leaves.push(
        `M${number(px)} ${number(py)}l${number(fallX * 0.12)} ${number(drop)}l${number(-fallX * 0.12 + 9)} ${number(-drop)}Z`,
      );
    }
    return `<path d="M0 0Q${number(fallX * 0.5)} ${number(fallY * 0.5)} ${number(fallX)} ${number(fallY + length * 0.5)}" fill="none" stroke="${color}" stroke-width="7"/>${fill(leaves.join(""), color)}`;
  });
  return `${fill(trunk, color)}<g transform="translate(${top.join(" ")})">${fronds.join("")}</g>`;
}

const calmBeach = (pen) => {
  const noise = pen.noise();
  // Returns a shoreline as a function of x. The shifted lines share one noise, so they run
  // parallel: a half-clear band of 26, then a white one of 18, then the sand. The line rises by
  // 100 for 1000 units to the right.
  const shore = (shift) => (x) => 1660 + shift + 46 * noise(x / 420 + 5) - x * 0.1;
  // Ripples thicken towards the viewer, from about 3.3 at y = 1130 to 7.5 at 1600.
  const ripples = Array.from({ length: 30 }, () => {
    const y = pen.between(1130, 1600);
    return glow(pen, "#ffffff", pen.between(0, WIDTH), y, pen.between(60, 240), 3 + (y - 1100) / 110, 0.5);
  });
  // The sea is a plain rectangle. Foam and sand are painted over it afterwards and give it its
  // lower edge.
  return [
    rect(pen.linear(["#bfe0ee", "#e6f2ee 34%", "#fbe9d2 51%"])),
    glow(pen, "#fff6e0", 760, 1010, 620, 420, 0.95),
    cloud(pen, 260, 430, 270),
    cloud(pen, 880, 690, 190, "#fff", 0.6),
    `<rect y="1100" width="${WIDTH}" height="700" fill="${pen.linear(["#a5d8dc", "#7cc7cf 45%", "#a9e0d8"])}"/>`,
    ...ripples,
    fill(ground(shore(-26)), "#ffffff", 'opacity=".55"'),
    fill(ground(shore(0)), "#ffffff"),
    fill(ground(shore(18)), pen.linear(["#e3c99f", "#f3e2c3 30%", "#efdab6"])),
    palm(pen, 1000, 2230, 1230, -230, "#5c7f72"),
    palm(pen, 1090, 2230, 890, -130, "#4d7064"),
  ];
};

function wheat(x, y, height, lean, colors) {
  const tip = [lean, -height];
  const grains = [];
  // Nine pairs of grains take the top of the stalk, from a share of 1 down to 1 - 8 * 0.034 =
  // 0.728.
  for (let grain = 0; grain < 9; grain++) {
    const share = 1 - grain * 0.034;
    // The same point as on the stem's quadratic curve at that share, so the ear follows the bend.
    // With lean 50 and height 500, a share of 0.8 gives 32 and -400.
    const [px, py] = [lean * share * share, -height * share];
    for (const side of [-1, 1])
      grains.push(
        `<ellipse transform="translate(${number(px + side * 9)} ${number(py)}) rotate(${side * 24 + lean * 0.08})" rx="8" ry="21" fill="${colors[grain % 2]}"/><path d="M${number(px + side * 12)} ${number(py - 14)}l${side * 26} -96" stroke="${colors[0]}" stroke-width="2.2"/>`,
      );
  }
  return `<g transform="translate(${number(x)} ${number(y)})"><path d="M0 0Q0 ${-height * 0.5} ${number(tip[0])} ${-height}" fill="none" stroke="${colors[1]}" stroke-width="6"/>${grains.join("")}</g>`;
}

const wheatField = (pen) => {
  // Each stalk has a slot of WIDTH / count and a random place within it, which keeps the row free
  // of large gaps. The lean is positive throughout, as if one wind blew.
  const stalks = (count, y, height, colors) =>
    Array.from({ length: count }, (_, stalk) =>
      wheat((stalk + pen.random()) * (WIDTH / count), y, height * pen.between(0.82, 1.12), pen.between(10, 90), colors),
    );
  // Rows go from back to front, each lower, taller and darker than the last.
  return [
    rect(pen.linear(["#cfe4ee", "#f4eedb 48%", "#f8e6b8 60%"])),
    glow(pen, "#fffbe8", 300, 900, 560, 560, 0.9),
    cloud(pen, 800, 420, 240),
    fill(ground(hills(pen, 1290, 40)), pen.linear(["#e2ce93", "#ecd48f"])),
    fill(ground(hills(pen, 1400, 30)), pen.linear(["#eed48a", "#e3bd64"])),
    ...stalks(22, 2010, 470, ["#efd489", "#e6c673"]),
    ...stalks(17, 2130, 520, ["#e7c168", "#d9ad50"]),
    ...stalks(13, 2260, 560, ["#d7a94c", "#c4943c"]),
  ];
};

/**
 * The stem end is at the origin and the tip at -570, so a leaf turns about its stem.
 */
const LEAF = "M0 0C120 -70 230 -260 0 -570C-230 -260 -120 -70 0 0Z";
/**
 * Eight pairs of ribs, from 40 to 460 up the leaf. They run past the outline near the tip and rely
 * on the clip in greenLeaves.
 */
const RIBS = [0, 1, 2, 3, 4, 5, 6, 7]
  .map((rib) => 40 + rib * 60)
  .map((y) => `M0 ${-y}Q90 ${-y - 30} 170 ${-y - 110}M0 ${-y}Q-90 ${-y - 30} -170 ${-y - 110}`)
  .join("");

const greenLeaves = (pen) => {
  // A layer holds fill and rib colours, a size, and places as x, y and turn. Pale, large leaves
  // come first and dark, smaller ones cover them. Many stems start outside the page so that leaves
  // reach in from its edges.
  const layers = [
    [
      ["#cfe3c6", "#c2d9b8"],
      1.25,
      [
        [-40, 500, 70],
        [1120, 760, -64],
        [-60, 1480, 40],
        [1130, 1700, -40],
        [500, 2330, 6],
      ],
    ],
    [
      ["#a9cd9f", "#98bf8e"],
      1.05,
      [
        [1100, 120, -128],
        [-30, 80, 128],
        [-40, 1900, 58],
        [1110, 2080, -48],
        [330, 2330, -20],
      ],
    ],
    [
      ["#7db07c", "#6da16e"],
      0.9,
      [
        [1120, 2240, -24],
        [-20, 2230, 26],
        [760, 2370, 16],
        [1130, -40, -150],
      ],
    ],
  ];
  // One clip serves all the leaves: it is in the leaf's own coordinates, so it moves, turns and
  // scales with the group that uses it.
  const inside = pen.clip(`<path d="${LEAF}"/>`);
  /** A broad leaf with its ribs, pointing up from its stem. */
  const leaf = (color, rib) =>
    `<path d="${LEAF}" fill="${color}"/><g fill="none" stroke="${rib}" stroke-width="5"><path d="M0 70V0"/><path d="M0 0V-560${RIBS}" clip-path="${inside}"/></g>`;
  return [
    rect(pen.linear(["#eef5e6", "#e2eeda"], 60)),
    ...layers.flatMap(([colors, size, places]) =>
      places.map(([x, y, turn]) => at(x, y, turn + pen.between(-6, 6), size, leaf(...colors))),
    ),
  ];
};

const greenHills = (pen) => {
  // Each entry holds the height of the ridge and two colours. The gradient begins with the third
  // value and reaches the second at 45 percent.
  const layers = [
    [1130, "#c5dfc9", "#d6e9cf"],
    [1290, "#a9d1a8", "#c2deb2"],
    [1480, "#8cc088", "#b1d59a"],
    [1700, "#71ad70", "#9cc985"],
    [1930, "#5a985d", "#7fb56f"],
  ];
  return [
    rect(pen.linear(["#a9d5ee", "#dcf0f2 52%"])),
    glow(pen, "#fffbe6", 800, 560, 420, 420, 0.9),
    cloud(pen, 250, 380, 250),
    cloud(pen, 760, 820, 210),
    ...layers.map(([y, top, low], layer) => {
      // Kept in a constant because hills is asked once per layer, and trees and ground must follow
      // the same line.
      const line = hills(pen, y, 110, 560);
      const trees = Array.from({ length: layer * 5 }, () => {
        const x = pen.between(0, WIDTH);
        const size = 15 + layer * 10;
        // An ellipse reaches from 1.5 sizes above the ridge to half a size below it. The ground is
        // painted after the trees and hides that lower part.
        return `<ellipse cx="${number(x)}" cy="${number(line(x) - size * 0.5)}" rx="${size * 0.62}" ry="${size}"/>`;
      });
      return `<g fill="${layer % 2 ? "#6fa873" : "#639d69"}" opacity=".75">${layer < 4 ? trees.join("") : ""}</g>${fill(ground(line), pen.linear([low, `${top} 45%`]))}`;
    }),
  ];
};

const clearLake = (pen) => {
  const shore = 1180;
  const layers = [
    [range(pen, shore - 60, 620, 520, 4), "#b9cfdf"],
    [range(pen, shore - 20, 380, 420, 4), "#93b4c6"],
    [range(pen, shore + 6, 190, 300, 4), "#6b95a2"],
  ];
  // The land ends 4 below the shore, so no gap opens at the waterline; the water is painted over
  // the rest.
  const land = layers.map(([line, color]) => fill(ground(line, 22, shore + 4), color)).join("");
  const firs = Array.from({ length: 46 }, () =>
    fir(pen.between(-20, WIDTH + 20), shore + 3, pen.between(50, 130)),
  ).join("");
  // Kept as one string because it is used twice, upright and as the reflection, which therefore
  // match exactly.
  const scene = `${land}${fill(firs, "#4d7a78")}`;
  const glints = Array.from({ length: 34 }, () => {
    // The power gathers the glints near the far shore, and they thicken with distance from it,
    // from about 2.7 to 9.7.
    const y = shore + 30 + 900 * pen.random() ** 1.4;
    return glow(pen, "#ffffff", pen.between(0, WIDTH), y, pen.between(90, 330), 2.5 + (y - shore) / 130, 0.42);
  });
  // The mirror maps y to 2 * shore - y: the shore at 1180 stays in place and a peak at 900 lands
  // at 1460. Water goes under the reflection, and a tint over it fades the reflection out towards
  // the foot.
  return [
    rect(pen.linear(["#9fcbe6", "#dfeff3 46%", "#f6f1e6 54%"])),
    cloud(pen, 300, 360, 230),
    scene,
    `<rect y="${shore}" width="${WIDTH}" height="1000" fill="${pen.linear(["#e4eeee", "#a8d0de 50%", "#7fb6cd"])}"/>`,
    `<g transform="translate(0 ${shore * 2}) scale(1 -1)" opacity=".5" filter="${pen.blur(2, 9)}">${scene}</g>`,
    `<rect y="${shore}" width="${WIDTH}" height="1000" fill="${pen.linear(["#a8d0de/0", "#7fb6cd/0.75"])}"/>`,
    ...glints,
  ];
};

/**
 * The petal is drawn pointing up from the origin and repeated around it; 12 petals stand 30
 * degrees apart. The index hides the function at in here.
 */
const petals = (count, petal) =>
  Array.from({ length: count }, (_, at) => `<g transform="rotate(${(at * 360) / count})">${petal}</g>`).join("");
/**
 * Heads centred on the origin, ready for at(). The keys must match the kinds picked in
 * wildFlowers, or the lookup there has nothing to call.
 */
const FLOWERS = {
  poppy: (color) =>
    `<g fill="${color}"><circle cx="-24" cy="-6" r="38"/><circle cx="24" cy="-6" r="38"/><circle cy="16" r="38"/></g><circle cy="2" r="13" fill="#4b3a4a"/>`,
  daisy: (color) =>
    `<g fill="${color}">${petals(12, '<ellipse cy="-33" rx="10" ry="25"/>')}</g><circle r="16" fill="#f3c54b"/>`,
  cornflower: (color) =>
    `<g fill="${color}">${petals(8, '<path d="M0 0L-13 -42L0 -34L13 -42Z"/>')}</g><circle r="11" fill="#fff" opacity=".5"/>`,
};

const wildFlowers = (pen) => {
  const bed = (count, low, high, size, opacity) => {
    const plants = Array.from({ length: count }, (_, plant) => {
      // One slot of the width for each plant, as in the wheat rows, so the bed is spread evenly
      // but not regularly.
      const x = (plant + pen.random()) * (WIDTH / count);
      const y = pen.between(low, high);
      const bend = pen.between(-60, 60);
      const [kind, color] = pen.pick([
        ["poppy", "#ee8f86"],
        ["daisy", "#ffffff"],
        ["cornflower", "#8fa6dd"],
        ["daisy", "#fdf1c7"],
        ["cornflower", "#c39bd3"],
        ["poppy", "#f4b09a"],
      ]);
      // The control point is right above the foot, so the stem leaves the ground upright and bends
      // near the head. It starts 20 below the page, which hides its end.
      const stem = `<path d="M${number(x - bend)} ${HEIGHT + 20}Q${number(x - bend)} ${number(y + 260)} ${number(x)} ${number(y)}" fill="none" stroke="#8db58a" stroke-width="${(7 * size).toFixed(1)}"/>`;
      // The head follows its own stem and covers the stem's tip; a later plant may cover both.
      return stem + at(x, y, pen.between(-20, 20), size * pen.between(0.85, 1.15), FLOWERS[kind](color));
    });
    return `<g opacity="${opacity}">${plants.join("")}</g>`;
  };
  // A blade is 16 wide at the foot and runs to a single point, bent by up to 80 to either side.
  const grass = Array.from({ length: 130 }, () => {
    const x = pen.between(-20, WIDTH + 20);
    const tall = pen.between(160, 520);
    const bend = pen.between(-80, 80);
    return `M${number(x - 8)} ${HEIGHT}Q${number(x)} ${number(HEIGHT - tall * 0.6)} ${number(x + bend)} ${number(HEIGHT - tall)}Q${number(x + 8)} ${number(HEIGHT - tall * 0.55)} ${number(x + 8)} ${HEIGHT}Z`;
  });
  // The grass stands between the first bed and the two nearer ones, so it veils just the far
  // flowers.
  return [
    rect(pen.linear(["#dcebf5", "#f4f3e9 55%", "#dfeccf"])),
    glow(pen, "#fffdf0", 300, 700, 640, 640, 0.9),
    bed(15, 1420, 1700, 0.62, 0.5),
    fill(grass.join(""), "#b3d1a2", 'opacity=".8"'),
    bed(12, 1600, 1880, 0.95, 0.85),
    bed(7, 1850, 2060, 1.35, 1),
  ];
};

/** Dunes: a lit and a shaded side meet in one sharp crest. */
const sandDunes = (pen) => {
  const dune = (peakX, peakY, light, shade) => {
    // The crest winds from the peak to below the page and parts the shaded left side from the lit
    // right.
    const crest = [
      [peakX, peakY],
      [peakX + 50, peakY + 150],
      [peakX - 60, peakY + 400],
      [peakX + 110, peakY + 760],
      [peakX - 40, HEIGHT + 160],
    ];
    // The whole outline of the dune, running 300 past both edges so that its ends are out of
    // sight.
    const body = curve([
      [-300, peakY + 420],
      [peakX * 0.45 - 80, peakY + 190],
      [peakX, peakY],
      [peakX + (WIDTH - peakX) * 0.5 + 60, peakY + 170],
      [WIDTH + 300, peakY + 330],
    ]);
    // The lit colour fills the whole body, then the shade is laid over its left part. The shade's
    // outline goes down the crest, out to the left, and back along the body's first three points;
    // "L" joins that last curve on instead of starting a new shape. Those points must stay equal
    // to the body's.
    return `${fill(`${body}V${HEIGHT + 100}H-300Z`, pen.linear(light, 75))}${fill(
      `${curve(crest)}H-300V${number(peakY + 420)}${curve(
        [
          [-300, peakY + 420],
          [peakX * 0.45 - 80, peakY + 190],
          [peakX, peakY],
        ],
        "L",
      )}Z`,
      pen.linear(shade, 100),
    )}`;
  };
  // The dunes are painted from far to near, so a nearer one covers the foot of the one behind.
  return [
    rect(pen.linear(["#f3dcc0", "#f9ead3 40%", "#fbeedb"])),
    `<circle cx="770" cy="640" r="120" fill="#fffaf0"/>`,
    glow(pen, "#fffaf0", 770, 640, 460, 460, 0.8),
    dune(300, 1080, ["#f3d5ac", "#eccb9d"], ["#e0b98a", "#e9c79b 60%"]),
    dune(860, 1240, ["#f0c893", "#e9bd86"], ["#d6a670", "#e2b680 60%"]),
    dune(240, 1560, ["#ecbd83", "#e3b076"], ["#c9935c", "#d9a66d 70%"]),
  ];
};

const dawn = (pen) => {
  const colors = ["#e3c3d3", "#cda9c6", "#ac8ab5", "#866c9e", "#625384"];
  return [
    rect(pen.linear(["#c9cfee", "#f3d3dd 36%", "#fde0c8 54%"])),
    `<circle cx="360" cy="1010" r="104" fill="#fff4e0"/>`,
    glow(pen, "#ffedd2", 360, 1010, 620, 520, 0.9),
    ...colors.map((color, layer) => {
      // Nearer ranges lie 190 lower and get smaller values: 420 and 520 for the first, 276 and 400
      // for the last.
      const line = range(pen, 1330 + layer * 190, 420 - layer * 36, 520 - layer * 30, 5);
      // The foot of a range fades into the colour of the one behind it, which looks like haze. The
      // first range has none behind, so Math.max keeps the index at 0 and it uses its own colour.
      return fill(ground(line, 20), pen.linear([color, `${color} 20%`, `${colors[Math.max(0, layer - 1)]} 70%`]));
    }),
  ];
};

const mistyForest = (pen) => {
  const colors = ["#c9d6d6", "#aec1c1", "#8ea7a8", "#6d8a8c", "#4f6e70"];
  return [
    rect(pen.linear(["#e6ecea", "#d9e3e2"])),
    glow(pen, "#ffffff", 620, 560, 560, 560, 0.85),
    ...colors.map((color, layer) => {
      // Five rows, 270 apart, from 1010 to 2090.
      const foot = 1010 + layer * 270;
      const line = hills(pen, foot, 70);
      // Nearer rows have fewer but larger trees: 24 of about 170 at the back, 12 of about 550 in
      // front, before the random factor.
      const trees = Array.from({ length: 24 - layer * 3 }, () => {
        const x = pen.between(-40, WIDTH + 40);
        // The trees are set 30 below the line, so their feet sink into the ground, which has the
        // same colour.
        return fir(x, line(x) + 30, (170 + layer * 95) * pen.between(0.7, 1.25));
      });
      // Mist begins just below the line and thickens downwards. It ends at foot + 330, past the
      // next row's 270, so that row stands out against a pale ground.
      return `${fill(trees.join("") + ground(line), color)}${fill(
        ground((x) => line(x) + 30 - layer * 4, 60, foot + 330),
        pen.linear(["#e3eae9/0", "#e3eae9/0.8"]),
      )}`;
    }),
  ];
};

/**
 * The drawings above are passed to picture on load, here with its default options throughout.
 */
export const walls = {
  w43: picture(calmBeach),
  w44: picture(wheatField),
  w45: picture(greenLeaves),
  w46: picture(greenHills),
  w47: picture(clearLake),
  w48: picture(wildFlowers),
  w49: picture(dawn),
  w51: picture(mistyForest),
  w52: picture(sandDunes),
};
