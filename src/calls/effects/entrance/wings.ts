/*
 * Builds a pair of feathered wings under a halo, with a light cone and dust, as one group that a
 * player can draw. One bent feather geometry is shared by both wings; each feather is a mesh of it
 * that is stretched, leaned and shifted by its place in its layer. After that, tick derives the
 * wings, the light, the height and the camera from the time t alone, while the halo and the dust
 * advance by dt.
 */
import { Color, DoubleSide, Group, Shape, ShapeGeometry, TorusGeometry } from "three";
import { clamp, inOut } from "../motion";
import { type BuildEntrance, createParts } from "./design";
import { dustMotes, lightCone } from "./light";

const { PI, sin } = Math;

const LAYERS = [
  { count: 16, length: 1.8, z: 0 },
  { count: 13, length: 1.15, z: 0.02 },
  { count: 10, length: 0.7, z: 0.04 },
];
const LITE_LAYERS = [{ count: 14, length: 1.7, z: 0 }];

export const buildWings: BuildEntrance = (context) => {
  const { lite } = context;
  const { material, mesh } = createParts(context);
  const white = material({
    color: 0xfff6ea,
    roughness: 0.55,
    sheen: 1,
    sheenRoughness: 0.4,
    sheenColor: new Color(0xffe3b0),
    side: DoubleSide,
  });
  const gold = material({ color: 0xf2c14e, metalness: 1, roughness: 0.22, side: DoubleSide });
  const quill = feather(lite ? 6 : 12);

  const angel = new Group();
  angel.scale.setScalar(0.7);
  const wing = (side: 1 | -1) => {
    const group = new Group();
    group.position.set(0.25 * side, 0.1, 0);
    for (const { count, length, z } of lite ? LITE_LAYERS : LAYERS)
      for (let m = 0; m < count; m++) {
        // Runs from 0 at the shoulder to 1 at the outermost feather, so a layer needs at least
        // two. With 16 feathers, m = 15 gives u = 1 and a lean of 1.6 radians.
        const u = m / (count - 1);
        // The small step in z keeps neighbours out of one plane, and each layer ends before the
        // next begins: 16 feathers reach 0.015, below 0.02.
        const part = mesh(quill, z === 0 && m % 4 === 0 ? gold : white, [0.16 * side * u, -0.08 * u, z + 0.001 * m]);
        part.scale.y = length * (0.72 + 0.28 * sin(0.9 * PI * u));
        // Each lies over the next and leans a little, so that the light parts them.
        part.rotation.set(0, 0.3 * side, -side * (0.15 + 1.45 * u), "ZYX");
        group.add(part);
      }
    angel.add(group);
    return group;
  };
  const right = wing(1);
  const left = wing(-1);
  const halo = mesh(new TorusGeometry(0.42, 0.03, 12, 64), gold, [0, 1.15, 0]);
  halo.rotation.x = PI / 2.3;
  const { cone, shine } = lightCone(context, 0xfff0c8);
  const dust = dustMotes(context, { color: 0xfff1c8, count: 280 });
  angel.add(halo, cone, dust.points);

  return {
    root: angel,
    tick(t, dt, camera) {
      const open = inOut(t / 1.4);
      // Flapping fades in from 1.2 to 1.6 seconds, while the opening ends at 1.4, and fades out
      // from 3.8 to 4.6.
      const beat = 0.28 * sin(6 * t) * clamp((t - 1.2) / 0.4) * (1 - clamp((t - 3.8) / 0.8));
      left.rotation.set(0, -(1 - open) * 1.4 + beat, -0.3 * beat);
      right.rotation.set(0, (1 - open) * 1.4 - beat, 0.3 * beat);
      shine(0.4 * open);
      angel.position.y = 0.06 * sin(2 * t) - 0.25;
      halo.rotation.z += dt;
      camera.position.set(0, 0.3, 5.2);
      camera.lookAt(0, 0.2, 0);
      dust.tick(dt);
    },
  };
};

/** One long and bent a little forwards; the others are it, scaled. */
function feather(curveSegments: number) {
  const outline = new Shape()
    .moveTo(0, 0)
    .bezierCurveTo(0.09, 0.25, 0.1, 0.75, 0.035, 1)
    .quadraticCurveTo(0, 1.06, -0.035, 1)
    .bezierCurveTo(-0.08, 0.7, -0.06, 0.25, 0, 0);
  const geometry = new ShapeGeometry(outline, curveSegments);
  const places = geometry.getAttribute("position");
  // The bend has to come before the normals are computed, or the light would fall as on a flat
  // feather.
  for (let i = 0; i < places.count; i++) places.setZ(i, 0.06 * sin(2.6 * places.getY(i)));
  geometry.computeVertexNormals();
  return geometry;
}
