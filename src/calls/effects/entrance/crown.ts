/*
 * Builds a golden crown with ruby stones from simple shapes on the royal stage and poses it for
 * any moment of the entrance. The pose follows from `t` alone, so no state is carried from one
 * picture to the next.
 */
import { CylinderGeometry, DoubleSide, ExtrudeGeometry, Group, OctahedronGeometry, Shape } from "three";
import { toCreasedNormals } from "three/addons/utils/BufferGeometryUtils.js";
import { smooth } from "../motion";
import { type BuildEntrance, createParts, ENTRANCE_SECONDS } from "./design";
import { royalStage } from "./royalStage";

export const buildCrown: BuildEntrance = (context) => {
  const parts = createParts(context);
  const { gloss, mesh, ellipsoid, ring } = parts;
  const stage = royalStage(context, parts, 0xffc66a);
  const { gold } = stage;
  const ruby = gloss(0xa50932, 0.45, 0.14);
  const bandGold = gloss(0xffc66a);
  // The band is a cylinder without lids, so its inner wall is in view and needs drawing too.
  bandGold.side = DoubleSide;

  const crown = new Group();
  crown.add(
    mesh(new CylinderGeometry(1.14, 1.02, 0.42, 96, 1, true), bandGold, [0, -0.2, 0]),
    ring(gold, 1.04, 0.055, -0.39),
    ring(gold, 1.14, 0.055, 0.01),
    ellipsoid(gloss(0x160b16, 0.4, 0.26), [0, -0.21, 0], [0.96, 0.12, 0.96]),
  );
  // Two plates serve all eight points, four each. `mesh` registers the same geometry repeatedly,
  // which does no harm because the drawing keeps its parts in a set.
  const [tall, low] = [1.09, 0.93].map((height) => ({ height, leaf: leaf(height) }));
  for (let k = 0; k < 8; k++) {
    const point = k % 2 === 0 ? tall : low;
    if (!point) continue;
    const holder = new Group();
    // Turning the holder by 45° a step lets every point be laid out once, at the front: k = 2
    // stands a quarter turn round from k = 0.
    holder.rotation.y = (-k * Math.PI) / 4;
    holder.add(
      mesh(point.leaf, gold, [0, 0, 1.08]),
      ellipsoid(ruby, [0, 0.26, 1.18], [0.16, 0.23, 0.09]),
      ellipsoid(gold, [0, point.height + 0.02, 1.1], [0.09, 0.09, 0.09]),
    );
    crown.add(holder);
  }
  // Sits at z 1.24, just before the plate of the tall point k = 0.
  const gem = mesh(new OctahedronGeometry(0.31), ruby, [0, 0.45, 1.24]);
  gem.scale.y = 1.4;
  crown.add(gem);
  stage.root.add(crown);

  return {
    root: stage.root,
    tick(t, _, camera) {
      stage.tick(t);
      const risen = smooth(t / 1.35);
      const along = smooth(t / ENTRANCE_SECONDS);
      // Once `risen` is 1 the crown rests at -1.7 + 1.95 = 0.25 and only bobs by 0.07 around that.
      crown.position.y = -1.7 + 1.95 * risen + 0.07 * Math.sin(2 * t);
      crown.rotation.y = -0.7 + 1.5 * along;
      crown.scale.setScalar(0.72 + 0.32 * risen);
      gem.rotation.z = 0.06 * Math.sin(3 * t);
      camera.position.set(0.45 * Math.sin(0.6 * t), 0.55, 5.7 - 0.8 * along);
      camera.lookAt(0, 0.1, 0);
    },
  };
};

function leaf(height: number) {
  const outline = new Shape()
    .moveTo(-0.35, 0)
    .quadraticCurveTo(-0.24, 0.28, 0, height)
    .quadraticCurveTo(0.24, 0.28, 0.35, 0);
  const plate = new ExtrudeGeometry(outline, {
    depth: 0.065,
    bevelThickness: 0.035,
    bevelSize: 0.035,
    bevelSegments: 3,
    curveSegments: 16,
  });
  // Smooths the normals where faces meet at less than 0.7 radians, about 40°, so the curved rim
  // looks round while sharper edges stay crisp.
  return toCreasedNormals(plate, 0.7);
}
