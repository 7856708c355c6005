// A tall ship under full sail, its bow towards +x.
import {
  BoxGeometry,
  CatmullRomCurve3,
  ConeGeometry,
  CylinderGeometry,
  DoubleSide,
  Group,
  Mesh,
  MeshBasicMaterial,
  MeshStandardMaterial,
  SphereGeometry,
  TubeGeometry,
  Vector3,
} from "three";
import { merged, meshOf, patch } from "./forms.mjs";

/**
 * Sails and flags are a single layer of faces, so their materials show both sides. The lamps have
 * a material that needs no light.
 */
export function makeShip() {
  const wood = new MeshStandardMaterial({ color: 0x6b2a1c, metalness: 0.1, roughness: 0.45, vertexColors: true });
  const deck = new MeshStandardMaterial({ color: 0xb98a55, metalness: 0, roughness: 0.6, vertexColors: true });
  const gold = new MeshStandardMaterial({ color: 0xe6ac42, metalness: 1, roughness: 0.3, vertexColors: true });
  const cloth = { metalness: 0, roughness: 0.75, vertexColors: true, side: DoubleSide };
  const canvas = new MeshStandardMaterial({ color: 0xe3d5bb, ...cloth });
  const red = new MeshStandardMaterial({ color: 0xb0122c, ...cloth });
  const light = new MeshBasicMaterial({ color: 0xffc868 });
  const ship = new Group();
  // One mesh for each material. `merged` lets the home-made forms, which have no `uv`, go together
  // with those of three.
  ship.add(
    new Mesh(merged([hull(), ...spars()]), wood),
    new Mesh(merged(decks()), deck),
    new Mesh(merged(trim()), gold),
    new Mesh(merged(SAILS.map(sail).concat(JIBS.map(jib))), canvas),
    new Mesh(merged([...emblem(), ...flags()]), red),
    new Mesh(merged(lamps()), light),
  );
  return ship;
}

/** The side of the hull at `s` from stern 0 to bow 1. */
const STERN = -1.75;
/**
 * Measured at the waterline. At the rail the ship is longer, from -1.95 to 2.02, through the rake
 * in `side`.
 */
const LENGTH = 3.35;
/**
 * Half the width at `s`: 0.37 at the stern, the full 0.5 from about 0.24 to 0.45, then narrowing
 * to 0 at the bow. The inner `max` keeps the base from going negative, where a broken power gives
 * NaN.
 */
const beam = (s) => 0.5 * Math.min(1, 0.74 + 1.1 * s) * (1 - Math.max(0, (s - 0.45) / 0.55) ** 2.4);
/**
 * Height of the rail: 0.86 amidships, rising to 1.36 at the stern and 1.16 at the bow.
 */
const rail = (s) => 0.86 + 0.5 * Math.max(0, 1 - s / 0.42) ** 1.3 + 0.3 * Math.max(0, (s - 0.62) / 0.38) ** 1.5;
/**
 * `v` goes from 0 at the water to 1 at the rail and must not be negative. Gives the side with
 * positive z; whoever needs the other flips the sign. Hull, decks, gilding and windows all take
 * their places from here, so they stay together when the shape changes.
 */
const side = (s, v) => {
  // It lies in the water, which hides the keel: the sides begin nearly upright, and lean in again towards the rail.
  const full = (0.78 + 0.22 * Math.min(1, v / 0.5) ** 0.8) * (1 - 0.14 * Math.max(0, (v - 0.5) / 0.5) ** 1.5);
  // Near the bow the side leans forward as it rises, by up to 0.42, and near the stern it leans
  // back, by up to 0.2.
  const rake = 0.42 * v ** 0.8 * Math.max(0, (s - 0.6) / 0.4) ** 1.6 - 0.2 * v * Math.max(0, 1 - s / 0.2);
  return new Vector3(STERN + LENGTH * s + rake, rail(s) * v, beam(s) * full);
};

function hull() {
  const [along, up] = [34, 10];
  const places = [];
  const faces = [];
  // A row has 21 corners, from the rail on one side down to the water and up to the other rail.
  // The stern is closed with the first row alone, joining corner `j` to its opposite, 20 - `j`.
  const row = 2 * up + 1;
  for (let i = 0; i <= along; i++)
    for (let j = -up; j <= up; j++) {
      // Negative `j` is the mirrored side. The strip next to `j` = 0 crosses under the hull and
      // closes it.
      const { x, y, z } = side(i / along, Math.abs(j) / up);
      places.push(x, y, j < 0 ? -z : z);
    }
  for (let i = 0; i < along; i++)
    for (let j = 0; j < row - 1; j++) {
      const a = i * row + j;
      faces.push(a, a + row, a + 1, a + 1, a + row, a + row + 1);
    }
  // the flat stern
  for (let j = 0; j < up; j++) faces.push(j, j + 1, row - 1 - j, j + 1, row - 2 - j, row - 1 - j);
  return meshOf(places, faces);
}

/** A deck from `from` to `to` along the hull, `below` the rail. */
function plank(from, to, below) {
  const steps = 14;
  const places = [];
  const faces = [];
  for (let i = 0; i <= steps; i++) {
    const s = from + ((to - from) * i) / steps;
    // Turns a depth below the rail into a share of its height: amidships 0.14 below 0.86 is `v` =
    // 0.84, at height 0.72. The deck thus follows the sweep of the rail. `below` must be less than
    // the rail's height.
    const { x, y, z } = side(s, 1 - below / rail(s));
    places.push(x, y, -z, x, y, z);
    if (i < steps) faces.push(2 * i, 2 * i + 1, 2 * i + 2, 2 * i + 1, 2 * i + 3, 2 * i + 2);
  }
  return meshOf(places, faces);
}

/**
 * They meet at 0.3 and 0.76, with a small step between them, as each lies at its own depth.
 */
const decks = () => [plank(0, 0.3, 0.1), plank(0.3, 0.76, 0.14), plank(0.76, 1, 0.08)];

/**
 * From bow to stern; `SAILS` refers to the masts by their place here, and `trim` puts tops on the
 * first two.
 */
const MASTS = [
  { x: 0.72, top: 3.75, foot: 0.7, thick: 0.045 },
  { x: -0.2, top: 4.25, foot: 0.7, thick: 0.052 },
  { x: -1.12, top: 3.35, foot: 0.9, thick: 0.04 },
];
/** The yards are turned to the wind, so that the sails are seen from the side, too. */
const BRACED = -0.85;

/**
 * `low` and `high` are half widths at foot and head. The emblem is laid on the fourth sail by its
 * number, so a sail added before it would move the emblem.
 */
const SAILS = [
  { mast: 0, foot: 1.3, head: 2.15, low: 0.74, high: 0.64 },
  { mast: 0, foot: 2.22, head: 2.9, low: 0.62, high: 0.5 },
  { mast: 0, foot: 2.96, head: 3.45, low: 0.46, high: 0.34 },
  { mast: 1, foot: 1.3, head: 2.36, low: 0.9, high: 0.78 },
  { mast: 1, foot: 2.44, head: 3.24, low: 0.74, high: 0.58 },
  { mast: 1, foot: 3.3, head: 3.92, low: 0.54, high: 0.38 },
  { mast: 2, foot: 2.02, head: 2.62, low: 0.52, high: 0.44 },
  { mast: 2, foot: 2.68, head: 3.12, low: 0.4, high: 0.3 },
];

/** A point of a square sail: `u` from edge to edge in -1..1, `v` from foot to head, `out` in front of the cloth. */
function clothAt({ mast, foot, head, low, high }, u, v, out = 0) {
  // The belly is deepest in the middle and goes to 0 at both edges. It grows with the width of the
  // sail: about 0.4 for the great sail. `u` has to stay within -1..1.
  const belly = 0.3 * (low + high) * 0.8 * (1 - u * u) ** 0.8 * Math.sin(Math.PI * (0.12 + 0.8 * v)) ** 0.9;
  // The middle of the foot is drawn up by 0.1; head and edges stay where they are.
  const lifted = 0.1 * (1 - v) ** 2 * (1 - u * u);
  // Turned around its own mast first and then moved there; the other way round it would swing
  // about the middle of the ship.
  return new Vector3(0.05 + belly + out, foot + (head - foot) * v + lifted, u * (low + (high - low) * v))
    .applyAxisAngle(new Vector3(0, 1, 0), BRACED)
    .add(new Vector3(MASTS[mast].x, 0, 0));
}

const sail = (shape) => patch((i, j) => clothAt(shape, 2 * i - 1, j), 10, 7);

const JIBS = [
  { tack: [2.3, 1.72, 0], head: [0.8, 3.3, 0], clew: [1.02, 1.42, 0.16] },
  { tack: [1.92, 1.5, 0], head: [0.78, 2.6, 0], clew: [0.94, 1.2, 0.14] },
  { tack: [-1.1, 1.5, 0], head: [-1.1, 2.5, 0], clew: [-2.1, 1.62, 0.12] },
];
/**
 * A square patch folded into a triangle: with `j` the width shrinks by 1 - `j`, so the whole top
 * row falls together at the head.
 */
const jib = ({ tack, head, clew }) => {
  const [a, b, c] = [tack, head, clew].map((point) => new Vector3(...point));
  return patch(
    (i, j) => {
      // Cloned, because `lerp` changes its vector and `a` is needed for all points.
      const luff = a.clone().lerp(b, j);
      const place = luff.lerp(c, i * (1 - j));
      place.z += 0.14 * Math.sin(Math.PI * i) * (1 - j);
      return place;
    },
    6,
    6,
  );
};

/** Two strokes that lean across the great sail. */
function emblem() {
  // Lies 0.014 in front of the cloth, so that the two do not flicker through each other, and takes
  // on its belly. The lean moves the foot by 0.13 and the top by -0.13, which keeps the edge at
  // 0.77 or less, within the sail.
  const stroke = (left, right) =>
    patch((i, j) => clothAt(SAILS[3], left + (right - left) * i - 0.26 * (j - 0.5), 0.16 + 0.68 * j, 0.014), 4, 6);
  return [stroke(0.02, 0.4), stroke(0.5, 0.64)];
}

/**
 * Pennants 0.2 high at the mast, running to a point half a unit on, with a ripple.
 */
const flags = () =>
  MASTS.map(({ x, top }) =>
    patch(
      (i, j) =>
        new Vector3(
          x + 0.5 * i,
          top + 0.02 + 0.2 * (j - 0.5) * (1 - i) + 0.04 * Math.sin(6 * i),
          0.07 * Math.sin(5 * i),
        ),
      7,
      1,
    ),
  );

/**
 * A bar between two places, `thick` at `from` and `thin` at `to`. It is made standing at 0 and
 * laid along z, because `lookAt` turns the z axis of a group towards its target.
 */
const rod = (from, to, thick, thin = thick, sides = 8) => {
  const [a, b] = [new Vector3(...from), new Vector3(...to)];
  const length = a.distanceTo(b);
  const bar = new CylinderGeometry(thin, thick, length, sides).translate(0, length / 2, 0).rotateX(Math.PI / 2);
  const look = new Group();
  // Turned while the group is still at 0, so the target is the bare direction. `sub` changes `b`,
  // which is why the length is taken before.
  look.lookAt(b.sub(a));
  look.position.copy(a);
  look.updateMatrix();
  return bar.applyMatrix4(look.matrix);
};

function spars() {
  // Each yard hangs just above the head of its sail, is turned by the same angle and stands out
  // 0.07 beyond the cloth at both ends.
  const yards = SAILS.map(({ mast, head, high }) => {
    const reach = new Vector3(0.04, 0, high + 0.07).applyAxisAngle(new Vector3(0, 1, 0), BRACED);
    const { x } = MASTS[mast];
    return rod([x - reach.x, head + 0.02, -reach.z], [x + reach.x, head + 0.02, reach.z], 0.02);
  });
  // Three ropes to each side of every mast, from near the rail up to 0.74 of the mast's height.
  // With 18 of them, three sides each keep the file small.
  const shrouds = MASTS.flatMap(({ x, top }) =>
    [1, -1].flatMap((z) =>
      [-0.16, 0, 0.16].map((aft) => rod([x - 0.1 + aft, 0.95, 0.46 * z], [x, top * 0.74, 0.03 * z], 0.007, 0.007, 3)),
    ),
  );
  return [
    ...MASTS.map(({ x, top, foot, thick }) => rod([x, foot, 0], [x, top, 0], thick, thick * 0.45, 10)),
    rod([1.45, 1.12, 0], [2.42, 1.72, 0], 0.04, 0.016),
    rod([-1.12, 1.5, 0], [-2.12, 1.6, 0.1], 0.018),
    ...yards,
    ...shrouds,
  ];
}

function trim() {
  // A gilded line along the hull at height `v`. The 0.008 is added before the side is chosen, so
  // it goes outwards on both.
  const line = (z, v, thick) => {
    const points = Array.from({ length: 22 }, (_, i) => {
      const place = side(i / 21, v);
      return new Vector3(place.x, place.y, (place.z + 0.008) * z);
    });
    return new TubeGeometry(new CatmullRomCurve3(points), 40, thick, 5);
  };
  const parts = [1, -1].flatMap((z) => [line(z, 1, 0.026), line(z, 0.74, 0.016), line(z, 0.5, 0.013)]);
  for (const z of [1, -1])
    for (let k = 0; k < 6; k++) {
      // Six gilded panels from `s` 0.26 to 0.71, between the lines at 0.5 and 0.74.
      const place = side(0.26 + k * 0.09, 0.62);
      parts.push(new BoxGeometry(0.1, 0.085, 0.03).translate(place.x, place.y, place.z * z));
    }
  // the figure at the bow, the lantern's frame and the tops of the masts
  parts.push(
    new ConeGeometry(0.075, 0.42, 10).rotateZ(-1.0).translate(1.93, 1.14, 0),
    new SphereGeometry(0.075, 12, 8).translate(2.1, 1.26, 0),
    new ConeGeometry(0.085, 0.1, 8).translate(-1.98, 1.82, 0),
    new CylinderGeometry(0.02, 0.02, 0.3, 6).translate(-1.98, 1.45, 0),
    ...MASTS.map(({ x, top }) => new SphereGeometry(0.035, 8, 6).translate(x, top + 0.02, 0)),
    ...MASTS.slice(0, 2).map(({ x, top }) => new CylinderGeometry(0.13, 0.08, 0.07, 12).translate(x, top * 0.76, 0)),
  );
  return parts;
}

/** The lantern, and the windows of the captain's cabin. */
function lamps() {
  // Fits between the post and the cap made in `trim`, which end and begin at 1.6 and 1.77; these
  // three have to be moved together.
  const parts = [new SphereGeometry(0.07, 12, 8).translate(-1.98, 1.7, 0)];
  for (const z of [1, -1])
    for (const [s, v] of [
      [0.05, 0.84],
      [0.12, 0.84],
      [0.19, 0.84],
    ]) {
      // The windows are centred on the hull's side, so half of their 0.03 is sunk into it.
      const place = side(s, v);
      parts.push(new BoxGeometry(0.1, 0.13, 0.03).translate(place.x, place.y, place.z * z));
    }
  return parts;
}
