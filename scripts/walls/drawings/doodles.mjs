/*
 * Builds walls from icons of lucide-react strewn over a plain colour. While the module loads,
 * doodles fetches the icons of each wall and turns them into SVG text. Only when draw.mjs calls
 * draw with a pen does scatter choose the spots and drawSpot write them out. A spot is a circle
 * with a centre and a diameter; one without an icon becomes a dot.
 */
import { HEIGHT, number, rect, WIDTH } from "../pen.mjs";

// Line drawings scattered over a plain colour, each colour with a subject of its own. The drawings are the app's icons.

async function icon(name) {
  // A name without an icon rejects here. As the walls below are awaited while the module loads,
  // that stops draw.mjs even when other ids were wished for.
  const { __iconData } = await import(`lucide-react/icons/${name}`);
  return __iconData.node
    .map(([tag, { key, ...attributes }]) => {
      // The key is there for React alone and has been taken out above, so that it doesn't end up
      // as an attribute in the SVG.
      const written = Object.entries(attributes).map(([attribute, value]) => `${attribute}="${value}"`);
      return `<${tag} ${written.join(" ")}/>`;
    })
    .join("");
}

/** Places drawings of falling sizes wherever there is room, and dots in what is left. */
function scatter(pen, icons) {
  const spots = [];
  // Makes a fixed number of attempts, so it ends however full the page is. The middle may lie up
  // to 30 outside the page, which lets drawings run over its edge.
  const tryToPlace = (size, gap, attempts, look) => {
    for (let attempt = 0; attempt < attempts; attempt++) {
      const [x, y] = [pen.between(-30, WIDTH + 30), pen.between(-30, HEIGHT + 30)];
      // Sizes are diameters, so half their sum is the distance at which two circles touch. Two
      // drawings of 128 with a gap of 4 need more than 132 between their middles.
      const isFree = spots.every((other) => Math.hypot(x - other.x, y - other.y) > (size + other.size) / 2 + gap);
      // look runs only for a spot that is kept, so failed attempts use up no icon. The dots pass
      // no look and stay without one.
      if (isFree) spots.push({ x, y, size, ...look?.() });
    }
  };
  let next = 0;
  // The counter goes on through all four sizes and starts again after the last name, so the icons
  // turn up equally often, give or take one.
  const drawing = () => ({ icon: icons[next++ % icons.length], turn: pen.between(-28, 28) });
  // Large ones go first, because small ones would soon leave no room for them. The dots come last
  // and keep a wider gap, 10, to everything.
  tryToPlace(128, 4, 700, drawing);
  tryToPlace(104, 3, 2500, drawing);
  tryToPlace(80, 2, 5000, drawing);
  tryToPlace(56, 1, 9000, drawing);
  tryToPlace(10, 10, 2500);
  return spots;
}

function drawSpot({ x, y, size, turn, icon }) {
  // The group's stroke of 4 lies around this radius of 1.6, so the dot comes out full, with an
  // outer radius of 3.6.
  if (!icon) return `<circle cx="${number(x)}" cy="${number(y)}" r="1.6"/>`;
  // Lucide draws its icons on a grid of 24. A size of 128 gives a scale of 5.33.
  const scale = size / 24;
  // Reads from right to left: the icon's middle moves to the origin, then it is scaled and turned
  // there, and at last carried to its spot.
  const place = `translate(${number(x)} ${number(y)}) rotate(${number(turn)}) scale(${scale.toFixed(2)}) translate(-12 -12)`;
  // Dividing by the scale cancels it, so lines are 4.6 thick at each size. At a scale of 5.33 the
  // width written is 0.86.
  return `<g transform="${place}" stroke-width="${(4.6 / scale).toFixed(2)}">${icon}</g>`;
}

async function doodles(paper, ink, names) {
  const icons = await Promise.all(names.split(" ").map(icon));
  return {
    closer: 2.7,
    grain: 0,
    draw(pen) {
      const spots = scatter(pen, icons).map(drawSpot).join("");
      // The color attribute is there for icon parts painted with currentColor; they take the ink
      // too.
      return `${rect(paper)}<g fill="none" color="${ink}" stroke="${ink}" stroke-width="4" stroke-linecap="round" stroke-linejoin="round">${spots}</g>`;
    },
  };
}

export const walls = {
  w31: await doodles(
    "#efe8da",
    "#dfd4be",
    "coffee croissant cookie cup-soda donut cake-slice sandwich milk egg-fried cherry soup chef-hat",
  ),
  w32: await doodles(
    "#dcebe1",
    "#c3dacb",
    "leaf clover sprout flower tree-deciduous bird snail bug plant-pot shovel duck",
  ),
  w33: await doodles(
    "#d8e8f4",
    "#bed6e8",
    "plane cloud hot-air-balloon sailboat luggage map-pin camera binoculars tickets-plane anchor compass kayak",
  ),
  w34: await doodles(
    "#1d2226",
    "#2d353b",
    "message-circle heart eighth-note camera face-slightly-smiling coffee gamepad-2 star gift bell headphones plane",
  ),
  w35: await doodles(
    "#f4dfe3",
    "#e7c6cd",
    "cake gift heart balloon party-popper candy ice-cream-cone lollipop rose ribbon cupcake sparkles",
  ),
  w36: await doodles(
    "#e6e0f1",
    "#d0c6e3",
    "moon star cat cloud-moon feather book-open lamp-desk ghost telescope bed sparkles mail",
  ),
  w37: await doodles(
    "#f5e0d1",
    "#e8cbb6",
    "apple banana cherry grape citrus mango avocado carrot dessert popsicle salad glass-water",
  ),
  w38: await doodles(
    "#e3e5e9",
    "#cdd1d8",
    "pencil paperclip laptop coffee calendar-days book glasses lightbulb scissors ruler briefcase clock",
  ),
  w39: await doodles(
    "#f5edcb",
    "#e6d9a8",
    "sun glasses beach-ball ice-cream-cone tree-palm fish parasol waves-horizontal shell popsicle person-cycling guitar",
  ),
  w40: await doodles(
    "#d3d8bd",
    "#bdc4a1",
    "tent flame-kindling mountain tree-pine backpack footprints axe compass map rabbit signpost sun",
  ),
  w41: await doodles(
    "#c0d3e4",
    "#a6bfd5",
    "fish ship anchor shell lighthouse waves-horizontal ship-wheel life-buoy shrimp sailboat droplets umbrella",
  ),
  w42: await doodles(
    "#f7f7f6",
    "#e3e3e1",
    "house cat dog plant-pot armchair key lamp-floor bath tv-minimal sofa door-open mailbox",
  ),
  u31: await doodles(
    "#0c0d0f",
    "#202327",
    "rocket star satellite orbit earth telescope moon-star galaxy sparkles radar atom bot",
  ),
  u32: await doodles(
    "#14233a",
    "#223654",
    "anchor ship fish lighthouse moon-star waves-horizontal shell sailboat compass cloud-moon ship-wheel map",
  ),
  u33: await doodles(
    "#13302a",
    "#20463d",
    "tree-pine leaf paw-print tent squirrel mountain-snow shrub flame-kindling turtle bird clover feather",
  ),
  u34: await doodles(
    "#33161f",
    "#4b2632",
    "rose heart grape guitar coffee feather lamp eighth-note drama gem mail book-heart",
  ),
  u35: await doodles(
    "#251a3d",
    "#392b58",
    "gamepad-2 dices puzzle joystick trophy ghost headphones crown swords wand-sparkles chess-knight zap",
  ),
  u36: await doodles(
    "#2e2119",
    "#443327",
    "coffee book-open bean guitar lamp-desk library newspaper camera disc-album cookie glasses pen-tool",
  ),
};
