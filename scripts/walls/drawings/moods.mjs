/*
 * Composes wallpapers of petals, hearts, candles and neon signs as SVG strings. A drawing takes a
 * pen, makes its shapes from random draws or fixed geometry, and returns fragments from back to
 * front; picture wraps it for the exported table. Depth comes from layering: far things are
 * painted first, and size, blur or opacity changes from layer to layer. The neon drawings send
 * their outlines through tube, which stacks strokes into a glowing line, while the scattered
 * shapes go through place, which moves, turns and scales content drawn around the origin.
 */
import { ground, HEIGHT, number, picture, rect, WIDTH } from "../pen.mjs";
import { glow } from "../shapes.mjs";

// Romance and neon.

const place = (x, y, turn, size, content) =>
  `<g transform="translate(${number(x)} ${number(y)}) rotate(${number(turn)}) scale(${size.toFixed(2)})">${content}</g>`;

/**
 * Drawn around the origin, which lies inside the heart, so place turns it about its own body. It
 * is 104 wide, so a size of 4.2 gives about 437.
 */
const HEART =
  "M0 34C-14 12 -52 -4 -52 -38C-52 -62 -34 -74 -18 -74C-8 -74 0 -66 0 -58C0 -66 8 -74 18 -74C34 -74 52 -62 52 -38C52 -4 14 12 0 34Z";

const rosePetals = (pen) => {
  const petal = () => {
    const color = pen.pick([
      ["#f7c5cc", "#ec8f9f", "#d96a80"],
      ["#fbdada", "#f3aeb6", "#e78b99"],
      ["#f9cdbf", "#eea08f", "#dc7d74"],
    ]);
    const body = "M0 62C-52 44 -72 -6 -50 -44C-36 -66 -14 -58 0 -44C14 -58 38 -66 52 -42C72 -4 50 44 0 62Z";
    return `<path d="${body}" fill="${pen.radial([color[0], `${color[1]} 62%`, color[2]], 0.44, 0.2, 0.95)}"/><path d="M-4 50C-18 20 -18 -12 -4 -40" fill="none" stroke="#fff" stroke-opacity=".3" stroke-width="3"/>`;
  };
  // top is the share of HEIGHT where the layer begins. Petals are added from the top down, so
  // lower ones cover higher ones.
  const layer = (count, size, top, opacity, blur) => {
    const petals = Array.from({ length: count }, (_, at) => {
      // Each petal gets its own slot of the height, which avoids bare patches, and the square root
      // crowds the slots towards the foot. With top 0.5, a petal a quarter of the way through the
      // count lies at 0.5 + 0.53 * 0.5 = 0.765 of HEIGHT.
      const y = HEIGHT * (top + (1.03 - top) * Math.sqrt((at + pen.random()) / count));
      // The squeeze sits inside the turn, so it shortens a petal along its own length and makes it
      // look tipped.
      const squeeze = pen.between(0.55, 1);
      return place(
        pen.between(-30, WIDTH + 30),
        y,
        pen.between(0, 360),
        size * pen.between(0.75, 1.25),
        `<g transform="scale(1 ${squeeze.toFixed(2)})">${petal()}</g>`,
      );
    });
    // A blur of 0 is falsy, so that layer gets no filter attribute and stays sharp.
    return `<g opacity="${opacity}" ${blur ? `filter="${pen.blur(blur)}"` : ""}>${petals.join("")}</g>`;
  };
  return [
    rect(pen.linear(["#fdf4f1", "#fbe6e4 60%", "#f6d3d4"])),
    glow(pen, "#ffffff", 320, 560, 700, 700, 0.9),
    layer(16, 0.8, -0.02, 0.4, 5),
    layer(26, 1.15, 0.5, 0.75, 0),
    layer(22, 1.9, 0.84, 1, 0),
  ];
};

const softHearts = (pen) => {
  // The blur is on the group, outside the scaling of the hearts, so its strength is in page units
  // and doesn't grow with a heart.
  const heart = (blur, count, low, high, opacity) => {
    const all = Array.from({ length: count }, () => {
      const color = pen.pick(["#ffffff", "#f7a8bf", "#f9c6d4", "#e98fb0", "#fbdce4"]);
      return place(
        pen.between(0, WIDTH),
        pen.between(0, HEIGHT),
        pen.between(-28, 28),
        pen.between(low, high),
        `<path d="${HEART}" fill="${color}"/>`,
      );
    });
    return `<g opacity="${opacity}" filter="${pen.blur(blur)}">${all.join("")}</g>`;
  };
  // Large, few and very soft hearts go first; small, many and nearly sharp ones lie on top.
  return [
    rect(pen.linear(["#fde8ee", "#f9d0dc 60%", "#f3bccd"], 100)),
    heart(26, 9, 2.6, 4.2, 0.5),
    heart(9, 15, 1.1, 2, 0.52),
    heart(1.5, 26, 0.3, 0.72, 0.6),
  ];
};

const candlelight = (pen) => {
  // width is half the candle's breadth: the body runs from x - width to x + width, and down to the
  // foot of the page.
  const candle = (x, top, width) => {
    // The flame's foot is at the origin and its tip at -118. It is drawn for a half breadth of 74,
    // so a candle of 96 scales it by 96 / 74 = 1.30.
    const flame = `<path d="M0 0C-30 -16 -34 -58 0 -118C34 -58 30 -16 0 0Z" fill="${pen.linear(["#fff6d8", "#ffd27a 55%", "#f2953c"])}"/><path d="M0 -6C-13 -14 -14 -36 0 -62C14 -36 13 -14 0 -6Z" fill="#fffdf2"/>`;
    const wax = pen.linear(["#5d3a22", "#d6a875 45%", "#8a5c38 75%", "#472a18"], 0);
    // The order matters: the glows lie behind the wax, the shading covers the wax, and the flame
    // comes last to hide the top of the wick. The wick ends at top - 30, above the flame's foot at
    // top - 20.
    return [
      glow(pen, "#ff9e3d", x, top - 80, 520, 560, 0.42),
      glow(pen, "#ffd68c", x, top - 70, 170, 190, 0.62),
      `<path d="M${x - width} ${top + 14}Q${x} ${top - 16} ${x + width} ${top + 14}V${HEIGHT}H${x - width}Z" fill="${wax}"/>`,
      `<rect x="${x - width}" y="${top + 10}" width="${width * 2}" height="${HEIGHT - top}" fill="${pen.linear(["#ffdc9a/0.75", "#3a1f10/0.2 20%", "#1a0c06/0.86"])}"/>`,
      `<path d="M${x} ${top + 4}v-34" stroke="#2a1509" stroke-width="6"/>`,
      place(x, top - 20, pen.between(-3, 3), width / 74, flame),
    ].join("");
  };
  const lights = Array.from({ length: 24 }, () => {
    const size = pen.between(26, 78);
    return `<circle cx="${number(pen.between(0, WIDTH))}" cy="${number(pen.between(100, 1500))}" r="${number(size)}" fill="${pen.pick(["#ffb45e", "#ff8a4a", "#ffd694"])}" opacity="${pen.between(0.04, 0.15).toFixed(2)}"/>`;
  });
  // The candles go from the highest top to the lowest, so the nearer, lower ones overlap those
  // behind.
  return [
    rect(pen.linear(["#150a08", "#2b140d 60%", "#3a1c10"])),
    `<g filter="${pen.blur(3)}">${lights.join("")}</g>`,
    candle(850, 1560, 86),
    candle(250, 1700, 96),
    candle(560, 1850, 80),
  ];
};

/** A glass tube with its gas alight. */
function tube(pen, path, color, width = 10) {
  // A blur left out is undefined and gives a stroke without a filter.
  const line = (stroke, thick, opacity, blur) =>
    `<path d="${path}" fill="none" stroke="${stroke}" stroke-width="${thick}" stroke-linecap="round" stroke-linejoin="round" opacity="${opacity}" ${blur ? `filter="${pen.blur(blur)}"` : ""}/>`;
  // Widest first, since a later stroke covers an earlier one. For a width of 10 the strokes are
  // 50, 20, 10 and a white core of 3.6. The blurs stay at 34 and 9 whatever the width.
  return (
    line(color, width * 5, 0.3, 34) +
    line(color, width * 2, 0.6, 9) +
    line(color, width, 1) +
    line("#ffffff", width * 0.36, 0.85)
  );
}

const bricks = (pen, colors) => {
  const rows = [];
  // A brick of 172 by 64 in a cell of 180 by 72 leaves joints of 8, through which the ground
  // painted before shows. Odd rows start at -90 for the half-brick bond.
  for (let row = 0; row * 72 < HEIGHT; row++)
    for (let x = row % 2 ? -90 : 0; x < WIDTH; x += 180)
      rows.push(`<rect x="${x + 4}" y="${row * 72 + 4}" width="172" height="64" rx="5" fill="${pen.pick(colors)}"/>`);
  return rows.join("");
};

/** A ring and a crescent on a brick wall. */
const violetNeon = (pen) => [
  rect("#0b0714"),
  bricks(pen, ["#150e24", "#181029", "#130c20"]),
  glow(pen, "#8b3dff", 540, 720, 900, 860, 0.36),
  tube(pen, "M540 380a340 340 0 1 0 1 0Z", "#a55bff", 13),
  tube(pen, "M640 560a190 190 0 1 0 70 250a150 150 0 1 1 -70 -250Z", "#ff5ce1", 10),
  rect(pen.linear(["#0b0714/0", "#0b0714/0.1 50%", "#0b0714/0.8"])),
];

/** Bars of light that go on and on in a corridor. */
const blueNeon = (pen) => {
  // Each size is about 0.65 of the one before, which gives the even pull into the distance around
  // the point 540, 1000.
  const frames = [1, 0.66, 0.43, 0.28, 0.18].map((size) => {
    const [half, tall] = [500 * size, 1010 * size];
    // The path is open at the bottom: up the left side, across, and down the right.
    const path = `M${540 - half} ${1000 + tall}V${1000 - tall}H${540 + half}V${1000 + tall}`;
    // Far frames are thinner but stronger: size 1 gives width 14 and opacity 0.5, size 0.18 about
    // 4.2 and 0.91.
    return `<g opacity="${(0.5 + 0.5 * (1 - size)).toFixed(2)}">${tube(pen, path, size > 0.5 ? "#2f7bff" : "#38c6ff", 12 * size + 2)}</g>`;
  });
  // The lines start at 1182 because the smallest frame ends there: 1000 + 1010 * 0.18 = 1181.8.
  // Their spread of 78 to either side stays within its half width of 90.
  const floor = [-3, -2, -1, 0, 1, 2, 3].map((at) => `M${540 + at * 26} 1182L${540 + at * 420} ${HEIGHT}`);
  return [
    rect(pen.linear(["#050a1a", "#071230 50%", "#040817"])),
    glow(pen, "#1b6dff", 540, 1010, 620, 620, 0.4),
    `<path d="${floor.join("")}" stroke="#2c6cff" stroke-width="3" opacity=".22"/>`,
    ...frames,
  ];
};

const neonStreet = (pen) => {
  // The vanishing point. Walls, signs and reflections take their distance from it.
  const [x, y] = [560, 1130];
  /** Two rows of houses that run towards one point. */
  const wall = (side) => {
    const houses = [];
    // near and far are the scales of a house's two edges, 1 being closest. A house ends where the
    // next begins: 1, 0.66, 0.436 and so on.
    let near = 1;
    for (let at = 0; at < 6; at++) {
      const far = near * 0.66;
      const tall = pen.between(900, 1300);
      const edge = (share) => x + side * 620 * share;
      // Both upper corners use the same tall, so the roof line points at the vanishing point.
      const points = [
        [edge(near), y - tall * near],
        [edge(far), y - tall * far],
        [edge(far), y + 560 * far],
        [edge(near), y + 1100 * near],
      ];
      // One shade for each pass of the loop, paler with distance. More houses need more shades
      // here.
      const shade = ["#120d24", "#17102e", "#1d1439", "#241a47", "#2c2056", "#352768"][at];
      // Walls go to the front of the list and signs to its end. The walls are thus painted from
      // far to near, and no wall of this side hides a sign.
      houses.unshift(`<path d="M${points.map((point) => point.map(number).join(" ")).join("L")}Z" fill="${shade}"/>`);
      const color = pen.pick(["#ff3fa4", "#2de2ff", "#ffb03a", "#9d5cff", "#45ffb0"]);
      const middle = (near + far) / 2;
      // The sign's centre is moved off the wall towards the street. wide and high are half sizes,
      // doubled in the path.
      const [signX, signY, wide, high] = [
        edge(middle) - side * 40 * middle,
        y - pen.between(130, 560) * middle,
        60 * middle,
        190 * middle,
      ];
      houses.push(
        tube(
          pen,
          `M${number(signX - wide)} ${number(signY - high)}h${number(wide * 2)}v${number(high * 2)}h${number(-wide * 2)}Z`,
          color,
          9 * middle + 1,
        ),
      );
      // The sign's own colour again, as a tall, narrow shine on the street below it.
      houses.push(glow(pen, color, signX, y + 950 * middle, 120 * middle, 330 * middle, 0.34));
      near = far;
    }
    return houses.join("");
  };
  return [
    rect(pen.linear(["#0a0820", "#2a1450 46%", "#6d2a78 52.5%", "#140d28 53%", "#08060f"])),
    glow(pen, "#ff6bb5", x, y, 330, 240, 0.6),
    wall(-1),
    wall(1),
    ...Array.from({ length: 30 }, () => {
      // The distance below the vanishing point also sets spread and width: 60 below gives a width
      // value of 12 and up to 30 sideways, 1010 below gives 202 and 505. The height stays at 5, so
      // they read as flat streaks.
      const low = y + 60 + 950 * pen.random() ** 0.8;
      return glow(
        pen,
        pen.pick(["#ff3fa4", "#2de2ff", "#9d5cff"]),
        x + pen.between(-0.5, 0.5) * (low - y),
        low,
        (low - y) * 0.2,
        5,
        0.4,
      );
    }),
  ];
};

const neonGrid = (pen) => {
  const horizon = 1240;
  const lines = [];
  // 33 lines fan out, 46 apart on the horizon and 330 apart at the foot.
  for (let at = -16; at <= 16; at++) lines.push(`M${540 + at * 46} ${horizon}L${540 + at * 330} ${HEIGHT}`);
  for (let row = 0; row < 15; row++) {
    // The power packs the rows near the horizon: row 7 of 14 lies just 215 below it, not 460.
    const y = horizon + 920 * (row / 14) ** 2.1;
    lines.push(`M0 ${number(y)}H${WIDTH}`);
  }
  // The slits grow from 7 to 31 in height towards the horizon. Black in a mask cuts them out of
  // the sun, so the sky shows through.
  const slits = Array.from(
    { length: 7 },
    (_, at) => `<rect x="200" y="${930 + at * 46}" width="700" height="${7 + at * 4}" fill="#000"/>`,
  );
  const sun = pen.mask(`<rect width="${WIDTH}" height="${horizon}" fill="#fff"/>${slits.join("")}`);
  const ridge = pen.noise();
  // The ridge rises away from the middle, 108 higher at x = 0 than at 540 before noise, which
  // frames the sun. The grid is drawn twice, a wide blurred copy under a sharp one.
  return [
    rect(pen.linear(["#0b0524", "#2a0c4e 40%", "#6a1b70 57%", "#12062a 57.5%", "#0a0418"])),
    glow(pen, "#ff4fa8", 540, 960, 620, 520, 0.5),
    `<circle cx="540" cy="960" r="270" fill="${pen.linear(["#ffe066", "#ff8f5a 50%", "#ff3f96"])}" mask="${sun}"/>`,
    `<path d="${ground((x) => horizon - 20 - Math.abs(x - 540) * 0.2 - 46 * ridge(x / 130), 54, horizon)}" fill="#190a35"/>`,
    `<rect y="${horizon}" width="${WIDTH}" height="${HEIGHT - horizon}" fill="#12062a"/>`,
    `<path d="${lines.join("")}" fill="none" stroke="#e040fb" stroke-width="7" opacity=".32" filter="${pen.blur(6)}"/>`,
    `<path d="${lines.join("")}" fill="none" stroke="#e86bff" stroke-width="3" opacity=".8"/>`,
    rect(pen.linear(["#0a0418/0", "#0a0418/0 60%", "#0a0418/0.6"])),
  ];
};

/**
 * The entries are built on load from the constants above. neonGrid alone passes options of its
 * own.
 */
export const walls = {
  w58: picture(violetNeon),
  w59: picture(blueNeon),
  g06: picture(rosePetals),
  g07: picture(softHearts),
  g08: picture(candlelight),
  g09: picture(neonStreet),
  g10: picture(neonGrid, { grain: 0 }),
};
