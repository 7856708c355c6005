/*
 * Builds a winged dragon from tubes, ellipsoids and cones on the royal stage, lets it rise and
 * turn, and beats its wings. The wings are groups inside the dragon, so they follow its body and
 * `tick` only has to turn them at the shoulder. Everything is posed from `t` alone.
 */
import { ConeGeometry, DoubleSide, Group, Shape, ShapeGeometry } from "three";
import { smooth } from "../motion";
import { type BuildEntrance, createParts, ENTRANCE_SECONDS } from "./design";
import { royalStage } from "./royalStage";

const { sin } = Math;

export const buildDragon: BuildEntrance = (context) => {
  const parts = createParts(context);
  const { gloss, mesh, ellipsoid, tube } = parts;
  const stage = royalStage(context, parts, 0xdd224c);
  const scales = gloss(0x770f2c, 0.75, 0.29);
  const gold = gloss(0xffbd64, 0.87, 0.2);
  const membrane = gloss(0x171421, 0.5, 0.32);
  membrane.side = DoubleSide;
  // The stage's light shines through the skin, which would be black on black.
  membrane.emissive.set(0xdd224c);
  membrane.emissiveIntensity = 0.22;
  // A flat sheet with a coat would mirror a whole lamp.
  membrane.clearcoat = 0;

  const dragon = new Group();
  // Runs from the tail at the left to the neck at the right; the two ellipsoids added after the
  // tube sit at its last point and form the head.
  const spine = [
    [-1.9, -0.6, 0],
    [-1.1, -0.35, -0.1],
    [-0.45, -0.6, 0],
    [0.25, -0.25, 0.2],
    [0.72, 0.2, 0.08],
    [0.65, 0.8, 0],
  ] as const;
  dragon.add(
    tube(
      scales,
      spine.map(([x, y, z]) => [x, y, z]),
      0.23,
    ),
    ellipsoid(scales, [0.72, 0.85, 0.12], [0.39, 0.31, 0.37]),
    ellipsoid(scales, [0.98, 0.68, 0.32], [0.33, 0.16, 0.28]),
  );
  // One cone serves all the spikes, as one horn serves both sides below; only the meshes differ.
  const spike = new ConeGeometry(0.12, 0.36, 12);
  for (let e = 0; e < 12; e++) {
    const u = e / 11;
    // Follows the back from tail to neck, with the sine imitating its bends. The last spike has u
    // = 1 and stands at x = 0.6, y ≈ 0.24.
    const part = mesh(spike, gold, [-1.85 + 2.45 * u, -0.25 + 0.44 * u + 0.11 * sin(9 * u), 0]);
    part.rotation.z = 0.32;
    dragon.add(part);
  }
  const horn = new ConeGeometry(0.1, 0.55, 20);
  for (const side of [1, -1]) {
    const part = mesh(horn, gold, [0.52, 1.18, 0.23 * side]);
    part.rotation.set(0.35 * side, 0, 0.6);
    dragon.add(part, ellipsoid(gold, [0.82, 0.9, 0.27 * side], [0.07, 0.07, 0.07]));
  }

  // Multiplying each x by `side` mirrors the outline and the bones, so one description gives both
  // wings.
  const wing = (side: 1 | -1) => {
    const outline = new Shape()
      .moveTo(0, 0)
      .quadraticCurveTo(0.5 * side, 1.8, 1.75 * side, 1.16)
      .lineTo(1.35 * side, 0.45)
      .quadraticCurveTo(1.06 * side, 0.7, 0.86 * side, -0.12)
      .quadraticCurveTo(0.55 * side, 0.2, 0.27 * side, -0.35);
    const group = new Group();
    // This is the shoulder: the outline and both bones begin at the group's origin, so turning the
    // group swings the wing about this point.
    group.position.set(0.05, -0.05, 0);
    // Both bones pass through the same elbow, which keeps them joined along the upper arm.
    const elbow = [0.55 * side, 1.2, 0.02] as const;
    group.add(
      mesh(new ShapeGeometry(outline, 24), membrane),
      tube(gold, [[0, 0, 0], [...elbow], [1.75 * side, 1.16, 0]], 0.045),
      tube(scales, [[0, 0, 0], [...elbow], [0.86 * side, -0.12, 0]], 0.035),
    );
    dragon.add(group);
    return group;
  };
  const right = wing(1);
  const left = wing(-1);
  stage.root.add(dragon);

  return {
    root: stage.root,
    tick(t, _, camera) {
      stage.tick(t);
      const risen = smooth(t / 1.3);
      const flap = 0.25 * sin(4.7 * t);
      // With `risen` at 1 the body hovers around -2 + 2.1 = 0.1, swaying by 0.11.
      dragon.position.set(-0.3, -2 + 2.1 * risen + 0.11 * sin(2.2 * t), 0);
      dragon.rotation.y = -0.7 + 1.35 * smooth(t / ENTRANCE_SECONDS);
      // The signs are opposite because the wings point in opposite directions along x. With
      // `risen` at 0 both are swept back by 1.1 radians; with it at 1 only the beat of 0.25 is
      // left, and both tips move forwards and back together.
      left.rotation.y = -(1 - risen) * 1.1 + flap;
      right.rotation.y = (1 - risen) * 1.1 - flap;
      camera.position.set(0, 0.5, 6.7 - 0.5 * risen);
      camera.lookAt(0, 0.1, 0);
    },
  };
};
