// The gate of a palace: two towers of pale stone, a golden dome between them and two great doors on a lit hall.
import {
  BoxGeometry,
  ConeGeometry,
  CylinderGeometry,
  ExtrudeGeometry,
  Group,
  LatheGeometry,
  Mesh,
  MeshBasicMaterial,
  MeshStandardMaterial,
  Path,
  Shape,
  SphereGeometry,
  TorusGeometry,
  Vector2,
  Vector3,
} from "three";
import { merged, patch, tinted } from "./forms.mjs";

/** The opening: half its width, and where its arch begins. */
const DOOR = { half: 0.72, spring: 1.45, rise: 0.82, depth: 0.1 };
/**
 * The towers stand at 1.3 with a radius of about 0.36, so they hide the wall's side edges at 1.2.
 */
const WALL = { half: 1.2, height: 2.75 };

/**
 * Builds the gate around the middle of its floor, with the front towards positive z. Forms of one
 * material are merged into one mesh, while each door is a group of its own that can be moved apart
 * from the rest.
 */
export function makeCastle() {
  const stone = new MeshStandardMaterial({ color: 0xcdbfa9, metalness: 0, roughness: 0.55, vertexColors: true });
  const gold = new MeshStandardMaterial({ color: 0xe6ac42, metalness: 1, roughness: 0.28, vertexColors: true });
  const wood = new MeshStandardMaterial({ color: 0x86202c, metalness: 0.15, roughness: 0.45, vertexColors: true });
  const ruby = new MeshStandardMaterial({ color: 0xc00f32, metalness: 0.3, roughness: 0.12, vertexColors: true });
  // A basic material takes no shading and is white by default, so the panes show the colours that
  // `lamps` gives them and seem to glow.
  const light = new MeshBasicMaterial({ vertexColors: true });
  const carpet = new MeshStandardMaterial({ color: 0xa00f28, metalness: 0, roughness: 0.8, vertexColors: true });
  const castle = new Group();
  castle.add(
    new Mesh(new SphereGeometry(0.085, 16, 10).scale(1, 1, 0.6).translate(0, 2.56, 0.37), ruby),
    new Mesh(merged(walls()), stone),
    new Mesh(
      merged([
        box(0.62, 0.02, 1.6, 0, 0.08, -0.4),
        box(0.62, 0.02, 0.36, 0, 0.15, 0.5),
        box(0.62, 0.02, 0.13, 0, 0.08, 0.74),
      ]),
      carpet,
    ),
    new Mesh(merged(trim()), gold),
    new Mesh(merged(lamps()), light),
  );
  for (const side of [1, -1]) {
    const door = new Group();
    // The group stays at the castle's origin, as the place of the leaf lies in its geometry.
    // Turning the group therefore turns the leaf about the middle of the gate, not about its outer
    // edge.
    door.name = side > 0 ? "large_castle_door_right" : "large_castle_door_left";
    door.add(new Mesh(merged(planks(side)), wood), new Mesh(merged(fittings(side)), gold));
    castle.add(door);
  }
  return castle;
}

/**
 * Here x, y and z are the middle of the box. Edges are divided so that no piece is longer than
 * 0.3, which gives vertex colours more points to sit on: a width of 0.62 gets 3 pieces.
 */
const box = (w, h, d, x, y, z) =>
  new BoxGeometry(w, h, d, Math.ceil(w / 0.3), Math.ceil(h / 0.3), Math.ceil(d / 0.3)).translate(x, y, z);
/**
 * Unlike in `box`, y is the foot: a drum of height 2.75 set at 0.3 ends at 3.05, where the next
 * one can stand.
 */
const drum = (top, bottom, height, x, y, z, sides = 20) =>
  new CylinderGeometry(top, bottom, height, sides, Math.ceil(height / 0.35)).translate(x, y + height / 2, z);

/** The outline of a pointed arch, from its left foot round to its right one. */
function arch(path, half, foot, spring, rise) {
  path.moveTo(-half, foot);
  path.lineTo(-half, spring);
  // The control point lies straight above the leg, so the curve leaves it without a kink. It is
  // lower than the top, so the two halves meet in a point.
  path.quadraticCurveTo(-half, spring + rise * 0.72, 0, spring + rise);
  path.quadraticCurveTo(half, spring + rise * 0.72, half, spring);
  path.lineTo(half, foot);
  path.closePath();
  return path;
}

/** Once round the opening, from its left foot to its right one. */
const ROUND = arch(new Path(), DOOR.half, 0, DOOR.spring, DOOR.rise);
function archAt(i) {
  // The last stretch closes the outline along the floor.
  const open = 1 - (2 * DOOR.half) / ROUND.getLength();
  const { x, y } = ROUND.getPointAt(Math.min(i * open, 1));
  return new Vector3(x, y, 0.35);
}

/** The wall between the opening and its own straight edge. */
function frontAt(i, j) {
  // With j at 0 the point lies on the arch, with j at 1 on the outer edge.
  const inner = archAt(i);
  // `side` is -1 on the left and 1 on the right; `up` rises from 0 at either foot to 1 at the top,
  // so i = 0.25 gives 0.5.
  const [side, up] = [Math.sign(i - 0.5), 1 - Math.abs(2 * i - 1)];
  // The share of half the outline that is straight leg, about 0.55. Up to there the outer point
  // keeps the height of the inner one.
  const legs = DOOR.spring / (ROUND.getLength() / 2 - DOOR.half);
  // Beyond the leg, the outer point has 1.3 to climb and then 1.2 to go inwards, 2.5 in all. At
  // 1.25 it is still on the side, at a height of 2.7; at 2.5 it has reached the middle of the top
  // edge.
  const rest = Math.max(0, (up - legs) / (1 - legs)) * (WALL.height - DOOR.spring + WALL.half);
  const climbed = Math.min(rest, WALL.height - DOOR.spring);
  const outer = new Vector3(side * (WALL.half - (rest - climbed)), Math.min(inner.y, DOOR.spring) + climbed, 0.35);
  return inner.lerp(outer, j);
}

function walls() {
  // The first patch is the front; the second leads from its opening back to z = 0.05, and the
  // doors stand within that depth, from 0.14 to 0.24.
  const parts = [
    patch((i, j) => frontAt(1 - i, j), 44, 7),
    patch((i, j) => archAt(i).setZ(0.35 - 0.3 * j), 44, 2),
    // the hall behind the doors
    box(0.1, 2.6, 1.3, -0.95, 1.3, -0.6),
    box(0.1, 2.6, 1.3, 0.95, 1.3, -0.6),
    box(2, 0.1, 1.4, 0, 2.6, -0.6),
    box(1.9, 0.04, 1.5, 0, 0.05, -0.5),
    // steps
    box(2.1, 0.07, 0.5, 0, 0.035, 0.55),
    box(1.8, 0.07, 0.34, 0, 0.105, 0.5),
  ];
  for (const side of [1, -1]) {
    const x = 1.3 * side;
    // Foot, shaft and crown, each beginning where the one below ends: 0, 0.3 and 3.05.
    parts.push(
      drum(0.4, 0.46, 0.3, x, 0, 0.15),
      drum(0.36, 0.38, 2.75, x, 0.3, 0.15),
      drum(0.47, 0.37, 0.2, x, 3.05, 0.15),
    );
    // Eight battlements on a circle of 0.42. The turn by the negative angle keeps their thin side
    // pointing outwards, because rotateY turns x towards negative z.
    for (let k = 0; k < 8; k++) {
      const angle = (k / 8) * 2 * Math.PI;
      parts.push(
        new BoxGeometry(0.1, 0.17, 0.17)
          .rotateY(-angle)
          .translate(x + 0.42 * Math.cos(angle), 3.33, 0.15 + 0.42 * Math.sin(angle)),
      );
    }
  }
  // Nine battlements between the towers; the outermost stand at 0.94, where the shafts begin.
  for (let k = -4; k <= 4; k++) parts.push(box(0.15, 0.17, 0.2, k * 0.235, 2.95, 0.2));
  // The beam rests on the wall's top at 2.75. The drum ends at 3.15, just above the foot of the
  // dome, so no gap shows.
  parts.push(box(2.2, 0.12, 0.42, 0, 2.81, 0.2), drum(0.5, 0.56, 0.3, 0, 2.85, -0.25, 24));
  return parts;
}

function trim() {
  // The rim is 0.13 broader than the opening at the sides and also at the top, where the rise is
  // 0.95 instead of 0.82.
  const rim = arch(new Shape(), DOOR.half + 0.13, 0, DOOR.spring, 0.95);
  rim.holes.push(arch(new Path(), DOOR.half, 0, DOOR.spring, DOOR.rise));
  // Pairs of radius and height, from the foot up, which the lathe turns about the y axis. The last
  // radius of 0 closes the tip.
  const onion = [
    [0.42, 0],
    [0.55, 0.14],
    [0.57, 0.3],
    [0.47, 0.5],
    [0.26, 0.7],
    [0.09, 0.86],
    [0.03, 1.02],
    [0, 1.12],
  ].map(([x, y]) => new Vector2(x, y));
  const parts = [
    new ExtrudeGeometry(rim, {
      depth: 0.09,
      bevelSize: 0.015,
      bevelThickness: 0.015,
      bevelSegments: 1,
      curveSegments: 14,
    }).translate(0, 0, 0.33),
    new LatheGeometry(onion, 28).translate(0, 3.14, -0.25),
    new SphereGeometry(0.05, 10, 8).translate(0, 4.3, -0.25),
    new ConeGeometry(0.035, 0.3, 10).translate(0, 4.46, -0.25),
    new TorusGeometry(0.1, 0.03, 8, 24).translate(0, 2.56, 0.37),
  ];
  for (const side of [1, -1]) {
    const x = 1.3 * side;
    // Six petals, 60 degrees apart. Each is moved out from the centre before it is turned, and the
    // flower is put in its place last; another order would scatter them.
    for (let k = 0; k < 6; k++)
      parts.push(
        new SphereGeometry(0.045, 8, 6)
          .scale(1.7, 1, 0.6)
          .translate(0.075, 0, 0)
          .rotateZ((k * Math.PI) / 3)
          .translate(0.72 * side, 2.46, 0.36),
      );
    parts.push(
      new ConeGeometry(0.4, 0.95, 20, 3).translate(x, 3.72, 0.15),
      new SphereGeometry(0.05, 10, 8).translate(x, 4.22, 0.15),
      new TorusGeometry(0.37, 0.025, 6, 24).rotateX(Math.PI / 2).translate(x, 2.05, 0.15),
      new TorusGeometry(0.385, 0.03, 6, 24).rotateX(Math.PI / 2).translate(x, 0.62, 0.15),
    );
  }
  return parts;
}

/** Lit windows, and planes of light behind each other at the end of the hall. */
function lamps() {
  // The arch rises in proportion to its width, so broad panes and narrow windows have the same
  // form.
  const opening = (half, height) => arch(new Shape(), half, 0, height, half * 1.15);
  const pane = (color, half, height, x, y, z) =>
    tinted(
      new ExtrudeGeometry(opening(half, height), { depth: 0.02, bevelEnabled: false, curveSegments: 6 }).translate(
        x,
        y,
        z,
      ),
      color,
    );
  // Each brighter pane is smaller and stands 0.03 nearer. Being 0.02 deep, they leave gaps, so no
  // two faces share a plane and flicker. The lower tower windows stand further out because the
  // shaft widens downwards.
  return [
    tinted(box(1.8, 2.5, 0.04, 0, 1.25, -1.22), 0x9a4a12),
    pane(0xd98a2c, 0.66, 1.45, 0, 0, -1.18),
    pane(0xffc05a, 0.48, 1.25, 0, 0, -1.15),
    pane(0xfff0cc, 0.29, 1.0, 0, 0, -1.12),
    ...[1, -1].flatMap((side) => [
      pane(0xffc868, 0.07, 0.24, 1.3 * side, 2.35, 0.5),
      pane(0xffc868, 0.07, 0.24, 1.3 * side, 1.2, 0.515),
    ]),
  ];
}

/** Half of the arch, closed in the middle. */
function leafShape(side, inset) {
  // The inset keeps the leaf clear of the arch and of the other leaf: 0.006 on each side leaves
  // 0.012 between them. The 0.59 in the curve below is 0.72 of DOOR.rise, as in `arch`, and must
  // follow when either changes.
  const half = DOOR.half - inset;
  const top = DOOR.spring + DOOR.rise - inset * 1.4;
  return new Shape()
    .moveTo(inset * side, inset)
    .lineTo(half * side, inset)
    .lineTo(half * side, DOOR.spring)
    .quadraticCurveTo(half * side, DOOR.spring + 0.59 - inset, inset * side, top)
    .closePath();
}

function planks(side) {
  const leaf = new ExtrudeGeometry(leafShape(side, 0.006), {
    depth: DOOR.depth,
    bevelEnabled: false,
    curveSegments: 12,
  });
  // Centred on the front face, so half of each strip's thickness stands out of the wood.
  const seams = [1, 2, 3, 4].map((k) => box(0.014, 1.5, 0.012, side * k * 0.145, 0.78, DOOR.depth));
  return [leaf, ...seams].map((part) => part.translate(0, 0, 0.14));
}

function fittings(side) {
  // The front of the leaf. The 0.14 is the same shift as in `planks`; if only one changes, the
  // fittings float or sink into the wood.
  const z = 0.14 + DOOR.depth;
  const parts = [];
  for (const y of [0.3, 0.95, 1.55]) {
    // Reaches from 0.08 to 0.70, within the leaf's width of 0.714.
    parts.push(box(0.62, 0.06, 0.025, side * 0.39, y, z + 0.01));
    for (const x of [0.14, 0.38, 0.62]) parts.push(new SphereGeometry(0.03, 8, 5).translate(side * x, y, z + 0.025));
  }
  parts.push(new TorusGeometry(0.055, 0.015, 8, 18).translate(side * 0.1, 1.2, z + 0.03));
  return parts;
}
