// A rearing horse of white marble with golden hair and hooves.
import { CatmullRomCurve3, Group, Mesh, MeshStandardMaterial, SphereGeometry, Vector3 } from "three";
import { mergeGeometries } from "three/addons/utils/BufferGeometryUtils.js";
import { lock, seeded } from "./forms.mjs";
import { carve, ellipsoid, limb, limbs, melt, sculpt } from "./sculpt.mjs";

/**
 * The materials ask for colours at the corners, which the geometries do not carry yet; `shade`
 * adds them. Each box given to `sculpt` has to hold its form with room to spare, or the mesh stays
 * open where the form meets the box.
 */
export function makeHorse() {
  const marble = new MeshStandardMaterial({ color: 0xc9bcab, metalness: 0, roughness: 0.3, vertexColors: true });
  const gold = new MeshStandardMaterial({ color: 0xe2a63c, metalness: 1, roughness: 0.3, vertexColors: true });
  const dark = new MeshStandardMaterial({ color: 0x2a1a12, metalness: 0.2, roughness: 0.15, vertexColors: true });
  const horse = new Group();
  horse.add(
    new Mesh(sculpt(body, [-0.95, 0, -0.6], [1.3, 3.25, 0.6], 0.04), marble),
    new Mesh(sculpt(hooves, [-0.5, -0.02, -0.4], [1.3, 1.9, 0.4], 0.034), gold),
    new Mesh(hair(), gold),
    new Mesh(eyes(), dark),
  );
  return horse;
}

/** One leg of each pair is ahead of the other. */
const LEGS = {
  hind: [
    [
      [-0.4, 1.2, 0.14, 0.27],
      [-0.12, 0.9, 0.2, 0.145],
      [-0.42, 0.5, 0.2, 0.07],
      [-0.27, 0.16, 0.2, 0.052],
      [-0.21, 0.08, 0.2, 0.06],
    ],
    [
      [-0.4, 1.2, -0.14, 0.27],
      [0.04, 0.94, -0.2, 0.145],
      [-0.2, 0.5, -0.2, 0.07],
      [-0.03, 0.16, -0.2, 0.052],
      [0.03, 0.08, -0.2, 0.06],
    ],
  ],
  fore: [
    [
      [0.28, 1.92, 0.15, 0.19],
      [0.5, 1.72, 0.19, 0.11],
      [0.93, 1.95, 0.17, 0.07],
      [0.98, 1.57, 0.16, 0.046],
      [1.06, 1.5, 0.16, 0.055],
    ],
    [
      [0.28, 1.92, -0.15, 0.19],
      [0.5, 1.62, -0.19, 0.11],
      [0.86, 1.6, -0.17, 0.07],
      [0.72, 1.25, -0.16, 0.046],
      [0.78, 1.16, -0.16, 0.055],
    ],
  ],
};
/**
 * Hind legs first: `hooves` tells the pairs apart by `i < 2`. A leg is five balls `[x, y, z,
 * radius]` from the top down; the third and fourth get the swellings in `body`, and the last two
 * give the hoof its place, so the order and number of balls matter.
 */
const legs = [...LEGS.hind, ...LEGS.fore];

/**
 * Everything solid is melted first and the hollows are cut from the whole, so a hollow runs across
 * the seams between forms. `mirrored` would not do here, since the legs differ from side to side;
 * what is alike on both sides is made with `side` instead.
 */
const body = carve(
  0.07,
  melt(
    0.065,
    // rump, barrel and chest
    ...limbs([-0.42, 1.26, 0, 0.33], [-0.1, 1.58, 0, 0.335], [0.2, 1.96, 0, 0.32]),
    ellipsoid([0.34, 1.92, 0], [0.22, 0.26, 0.24]),
    ellipsoid([-0.5, 1.2, 0.14], [0.22, 0.28, 0.2]),
    ellipsoid([-0.5, 1.2, -0.14], [0.22, 0.28, 0.2]),
    // neck, arched, with the chin drawn in
    ...limbs([0.16, 2.14, 0, 0.26], [0.29, 2.46, 0, 0.2], [0.4, 2.74, 0, 0.155], [0.54, 2.92, 0, 0.115]),
    ...limbs([0.58, 2.9, 0, 0.12], [0.78, 2.72, 0, 0.1], [0.93, 2.53, 0, 0.078], [0.99, 2.45, 0, 0.086]),
    ellipsoid([0.65, 2.76, 0.045], [0.12, 0.13, 0.07]),
    ellipsoid([0.65, 2.76, -0.045], [0.12, 0.13, 0.07]),
    ...legs.flatMap((balls) => limbs(...balls)),
    // hocks, knees and fetlocks stand out a little
    ...legs.flatMap((balls) => [ellipsoid(balls[2], [0.08, 0.09, 0.07]), ellipsoid(balls[3], [0.058, 0.06, 0.056])]),
    // shoulder blades, and the muscles of neck and thigh
    ...[1, -1].flatMap((side) => [
      limb([0.12, 2.2, 0.18 * side], 0.1, [0.42, 1.8, 0.2 * side], 0.12),
      limb([0.34, 2.56, 0.1 * side], 0.09, [0.24, 2.2, 0.16 * side], 0.12),
      limb([-0.5, 1.42, 0.16 * side], 0.16, [-0.34, 1.02, 0.22 * side], 0.15),
    ]),
    ...[1, -1].flatMap((side) => [
      limb([0.54, 2.97, 0.08 * side], 0.05, [0.54, 3.16, 0.11 * side], 0.02),
      ellipsoid([1.02, 2.49, 0.05 * side], [0.05, 0.055, 0.045]),
    ]),
    ellipsoid([0.92, 2.39, 0], [0.06, 0.05, 0.05]),
  ),
  // the hollows between the muscles
  ...[1, -1].flatMap((side) => [
    limb([0.02, 2.1, 0.36 * side], 0.04, [0.22, 1.66, 0.41 * side], 0.05),
    limb([-0.22, 1.66, 0.41 * side], 0.03, [-0.14, 1.24, 0.4 * side], 0.05),
    limb([0.45, 2.6, 0.2 * side], 0.03, [0.45, 2.14, 0.29 * side], 0.045),
  ]),
);

/** Cut flat where the horse would tread. */
const hooves = melt(
  0.01,
  ...legs.map((balls, i) => {
    // The last two balls of a leg: the hoof hangs on the lower one and can take its direction from
    // the pair.
    const [from, to] = balls.slice(-2);
    const z = to[2];
    // Both balls have the same z, so x and y are enough for the true length.
    const length = Math.hypot(to[0] - from[0], to[1] - from[1]);
    // The direction in which the hoof points. The hind hooves stand, so theirs is fixed and nearly
    // straight down; the fore hooves are in the air and follow the leg. For the first fore leg the
    // step is 0.08, -0.07 with length 0.106, which gives about 0.75, -0.66.
    const [dx, dy] = i < 2 ? [0.25, -0.97] : [(to[0] - from[0]) / length, (to[1] - from[1]) / length];
    // A flat cut as a form: negative more than 0.055 beyond the last ball along the hoof's
    // direction, so `carve` takes away all that lies there. It leaves out z, as the cut is level
    // from side to side.
    const sole = (x, y) => 0.055 - (x - to[0]) * dx - (y - to[1]) * dy;
    // Widens downwards and ends in a round ball that reaches 0.08 + 0.095 = 0.175 past the last
    // ball, well beyond the cut at 0.055, so the sole comes out flat.
    const cone = limb(
      [to[0] - 0.02 * dx, to[1] - 0.02 * dy, z],
      0.064,
      [to[0] + 0.08 * dx, to[1] + 0.08 * dy, z],
      0.095,
    );
    return carve(0.01, cone, sole);
  }),
);

/**
 * A function, so that the geometry is made anew for each horse; `shade` and `writeModel` change
 * what they are given.
 */
const eyes = () =>
  mergeGeometries([1, -1].map((side) => new SphereGeometry(0.036, 10, 8).translate(0.735, 2.815, 0.086 * side)));

/**
 * All locks draw from one row of random numbers. One more or one fewer call in the mane changes
 * every lock after it, the tail included.
 */
function hair() {
  const random = seeded(11);
  const locks = [];
  // the mane blows back from the crest of the neck
  const crest = [
    [0.56, 3.03],
    [0.44, 2.95],
    [0.31, 2.82],
    [0.2, 2.68],
    [0.11, 2.53],
    [0.03, 2.38],
    [-0.03, 2.24],
  ];
  // The crest lies in the plane z = 0; the locks get their sideways offset below.
  const line = new CatmullRomCurve3(crest.map(([x, y]) => new Vector3(x, y, 0)));
  for (let i = 0; i < 15; i++)
    for (const side of [-1, 0, 1]) {
      // The three rows are staggered along the crest: at `i` = 0 they start at 0, 0.02 and 0.04.
      // The last one is at 14.6 / 15 = 0.97, so the curve is not asked for a point beyond its end.
      const { x, y } = line.getPoint((i + 0.3 * side + 0.3) / 15);
      // From 0.5 to 0.7, and a quarter shorter for the first two steps, at the top of the head.
      const long = (0.5 + 0.2 * random()) * (i < 2 ? 0.75 : 1);
      const z = side * 0.07;
      // Zero for the middle row, which therefore stays in the plane z = 0. The random number is
      // drawn all the same.
      const sway = side * (0.1 + 0.1 * random());
      const lift = 0.16 * random();
      locks.push(
        lock(
          [
            [x + 0.06, y - 0.06, z * 0.6],
            [x - 0.16 * long, y + (0.03 + lift) * long, z + sway * 0.5],
            [x - 0.46 * long, y + (0.02 + lift) * long, z + sway],
            [x - 0.78 * long, y - (0.16 - lift) * long, z + sway * 1.2],
            [x - 1.05 * long, y - (0.5 - lift) * long, z + sway],
          ],
          { width: 0.075, depth: 0.045, up: [0.3, 1, side], rings: 8 },
        ),
      );
    }
  // the forelock
  locks.push(
    lock(
      [
        [0.54, 3.02, 0],
        [0.66, 2.99, 0.02],
        [0.75, 2.88, 0.03],
        [0.8, 2.76, 0.02],
      ],
      {
        width: 0.045,
        depth: 0.03,
        up: [0.7, 0.7, 0],
        rings: 6,
      },
    ),
  );
  // the tail streams out and down
  for (let i = 0; i < 13; i++) {
    // The locks stand in a ring: their roots nearly meet at one place and they spread as they
    // fall, because `z` and `out` count for more from point to point.
    const turn = (i / 13) * 2 * Math.PI;
    const [out, z] = [0.1 * Math.cos(turn), 0.13 * Math.sin(turn)];
    // From 0.85 to 1.15. The tip is at 1.36 - 1.12 * `long`, so between 0.41 and 0.07: even the
    // longest lock ends above the ground at 0.
    const long = 0.85 + 0.3 * random();
    locks.push(
      lock(
        [
          [-0.66, 1.36, z * 0.3],
          [-0.9 + out * 0.6, 1.42 + out * 0.4, z * 0.8],
          [-1.08 + out, 1.1, z * 1.4],
          [-1.0 + out * 1.4, 1.36 - 0.75 * long, z * 1.8],
          [-1.16 + out * 1.6, 1.36 - 1.12 * long, z * 2.2],
        ],
        { width: 0.1, depth: 0.07, up: [-1, 0.4, Math.sin(turn)], rings: 10 },
      ),
    );
  }
  // Merging needs the same attributes on all parts; every lock comes out of `meshOf`, so they
  // agree.
  return mergeGeometries(locks);
}
