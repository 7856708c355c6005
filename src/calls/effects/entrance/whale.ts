/*
 * Lets a whale swim in from the left over the shared royal stage, growing as it comes and beating
 * its tail. The body is a mesh computed by loft, and the other parts are simple shapes joined to
 * it in one group. The tick moves the stage, then the whale, then the tail within the whale, all
 * from the time alone.
 */
import { BufferAttribute, BufferGeometry, ConeGeometry, Group } from "three";
import { smooth } from "../motion";
import { type BuildEntrance, createParts } from "./design";
import { royalStage } from "./royalStage";

const { PI, sin, cos } = Math;

export const buildWhale: BuildEntrance = (context) => {
  const parts = createParts(context);
  const { gloss, mesh, ellipsoid } = parts;
  const stage = royalStage(context, parts, 0x59d9ff);
  const fins = gloss(0x246b9e, 0.4, 0.27);
  const eyes = gloss(0x080c16, 0.1, 0.1);

  const whale = new Group();
  whale.add(
    mesh(context.lite ? loft(32, 24) : loft(64, 48), gloss(0x164f83, 0.37, 0.25)),
    ellipsoid(gloss(0xa5e7ed, 0.25, 0.32), [0.68, -0.37, 0], [1.16, 0.27, 0.45]),
  );
  // A group of its own at the body's thin end, so that turning it swings both flukes from their
  // root.
  const tail = new Group();
  tail.position.x = -1.94;
  for (const side of [1, -1]) {
    const flipper = ellipsoid(fins, [0.3, -0.26, 0.62 * side], [0.75, 0.075, 0.28]);
    flipper.rotation.set(0.35 * side, -0.6 * side, 0);
    const fluke = ellipsoid(fins, [-0.16, 0, 0.46 * side], [0.43, 0.085, 0.63]);
    fluke.rotation.y = 0.4 * side;
    tail.add(fluke);
    whale.add(flipper, ellipsoid(eyes, [1.35, 0.12, 0.38 * side], [0.055, 0.055, 0.055]));
  }
  const dorsal = mesh(new ConeGeometry(0.23, 0.52, 32), fins, [-0.63, 0.62, 0]);
  dorsal.scale.z = 0.24;
  dorsal.rotation.z = 0.45;
  whale.add(tail, dorsal);
  stage.root.add(whale);

  return {
    root: stage.root,
    tick(t, _, camera) {
      stage.tick(t);
      // Swims from -3.6 to 0.5 within 3.2 seconds and then only bobs and sways.
      whale.position.set(-3.6 + 4.1 * smooth(t / 3.2), -0.5 + 0.8 * sin(0.58 * t), 0);
      whale.rotation.set(0.13 * sin(1.8 * t), -0.28 + 0.3 * sin(0.7 * t), 0.09 * sin(2 * t));
      whale.scale.setScalar(0.65 + 0.35 * smooth(t / 1.2));
      tail.rotation.z = 0.43 * sin(4 * t);
      camera.position.set(0, 0.7, 7.3);
      camera.lookAt(0, 0.05, 0);
    },
  };
};

/** The body: rings along x, thin at the tail and full at the head. */
function loft(rings: number, around: number): BufferGeometry {
  const places: number[] = [];
  const faces: number[] = [];
  // Each ring repeats its first point at the end, so a step to the next ring is one more than the
  // sides.
  const row = around + 1;
  for (let j = 0; j <= rings; j++) {
    const p = j / rings;
    // Rounding takes the sine a hair below nothing at the head.
    const girth = Math.max(0, sin(PI * p));
    // The body closes to a point at both ends and is 0.665 in the middle. A girth below nothing
    // would make this power NaN and spoil the mesh.
    const radius = girth ** 0.6 * (0.34 + 0.65 * p);
    for (let k = 0; k <= around; k++) {
      const angle = (2 * PI * k) / around;
      places.push(-2.05 + 4.1 * p, 0.9 * radius * cos(angle) + 0.08 * girth, 0.72 * radius * sin(angle));
      // The last ring and the last point of a ring have no neighbour to span a face to.
      if (j === rings || k === around) continue;
      const corner = j * row + k;
      // Two triangles for each cell, with their corners ordered so that the front faces outwards.
      faces.push(corner, corner + 1, corner + row, corner + 1, corner + row + 1, corner + row);
    }
  }
  const geometry = new BufferGeometry();
  geometry.setAttribute("position", new BufferAttribute(new Float32Array(places), 3));
  geometry.setIndex(faces);
  // Needs the places and the index set before, as it averages the faces that meet in a point.
  geometry.computeVertexNormals();
  return geometry;
}
