// Folds lie in shadow: each corner of a model is darkened by how much of its sky other faces hide. The scenes cast no
// shadows, so this is what gives the models their depth.
import { BufferAttribute, Vector3 } from "three";

/**
 * The time needed grows with this: every corner sends out so many rays.
 */
const RAYS = 48;

/** Darkens every corner of the meshes below `root`, in its colour. `reach` is how far a face still throws its shadow. */
export function shade(root, { reach, depth = 0.85 }) {
  // The places below are taken through `matrixWorld`, which has to be up to date first.
  root.updateMatrixWorld(true);
  const meshes = [];
  root.traverse((part) => part.isMesh && meshes.push(part));
  // One tree for all meshes, so that parts of different materials shade each other.
  const tree = plant(meshes.flatMap(trianglesOf));
  const sky = Array.from({ length: RAYS }, (_, i) => {
    // evenly over the half sphere, denser where the light falls steeply
    const turn = i * 2.39996323;
    // The root spreads the rays evenly over the disc below the half sphere. The first leans out by
    // 0.1 and goes nearly straight up, the last by 0.995 and goes nearly flat.
    const out = Math.sqrt((i + 0.5) / RAYS);
    return [out * Math.cos(turn), out * Math.sin(turn), Math.sqrt(1 - out * out)];
  });

  for (const mesh of meshes) {
    const { position, normal, color } = mesh.geometry.attributes;
    // Existing colours are multiplied where they are, so a second run would darken them again;
    // without any, the corner starts at white.
    const colors = color?.array ?? new Float32Array(position.count * 3).fill(1);
    const place = new Vector3();
    const up = new Vector3();
    for (let i = 0; i < position.count; i++) {
      place.fromBufferAttribute(position, i).applyMatrix4(mesh.matrixWorld);
      up.fromBufferAttribute(normal, i).transformDirection(mesh.matrixWorld);
      // Any direction across `up` will do. Where `up` is close to the y axis, x is used instead,
      // as the cross product of parallel vectors is zero.
      const side = new Vector3(Math.abs(up.y) > 0.9 ? 1 : 0, Math.abs(up.y) > 0.9 ? 0 : 1, 0).cross(up).normalize();
      const other = new Vector3().crossVectors(up, side);
      // Lifts the start off the surface, 0.0072 for a reach of 0.6, so that the faces around the
      // corner do not hide its own sky.
      place.addScaledVector(up, reach * 0.012);
      let hidden = 0;
      for (const [x, y, z] of sky) {
        // Turns the ray from the sky's own axes, where z is straight up, to those around this
        // corner.
        const ray = [0, 1, 2].map((axis) => {
          const [s, o, u] = [side, other, up].map((vector) => vector.getComponent(axis));
          return x * s + y * o + z * u;
        });
        // A ray that meets nothing gives back `reach` and adds 0; a face at half the reach adds
        // 0.5, a very near one almost 1.
        const far = nearestHit(tree, [place.x, place.y, place.z], ray, reach);
        hidden += 1 - far / reach;
      }
      // With half the sky hidden, 24 of 48, this is 1 - 0.85 * 0.625 ** 0.8, about 0.42. From 38.4
      // on it stays at 1 - `depth`, so no corner turns quite black.
      const lit = 1 - depth * Math.min(1, (1.25 * hidden) / RAYS) ** 0.8;
      for (let channel = i * 3; channel < i * 3 + 3; channel++) colors[channel] *= lit;
    }
    mesh.geometry.setAttribute("color", new BufferAttribute(colors, 3));
  }
}

/**
 * Triangles in the space of the whole model, with their boxes; without an index the corners are
 * taken in order.
 */
function trianglesOf(mesh) {
  const { position } = mesh.geometry.attributes;
  const index = mesh.geometry.index?.array ?? Array.from({ length: position.count }, (_, i) => i);
  const corner = (i) => new Vector3().fromBufferAttribute(position, index[i]).applyMatrix4(mesh.matrixWorld).toArray();
  const triangles = [];
  for (let i = 0; i < index.length; i += 3) {
    const corners = [corner(i), corner(i + 1), corner(i + 2)];
    const low = [0, 1, 2].map((axis) => Math.min(...corners.map((place) => place[axis])));
    const high = [0, 1, 2].map((axis) => Math.max(...corners.map((place) => place[axis])));
    triangles.push({ corners, low, high });
  }
  return triangles;
}

/** A tree of boxes, so that a ray meets few triangles. */
function plant(triangles) {
  // The box around all triangles. More than six are sorted along its longest side and split in the
  // middle by number, not by place, so both halves get some and the splitting ends even if all lie
  // in one spot.
  const low = [0, 1, 2].map((axis) => triangles.reduce((least, { low }) => Math.min(least, low[axis]), Infinity));
  const high = [0, 1, 2].map((axis) => triangles.reduce((most, { high }) => Math.max(most, high[axis]), -Infinity));
  if (triangles.length <= 6) return { low, high, triangles };
  const axis = [0, 1, 2].reduce((best, next) => (high[next] - low[next] > high[best] - low[best] ? next : best));
  const sorted = triangles.toSorted((a, b) => a.low[axis] + a.high[axis] - b.low[axis] - b.high[axis]);
  const half = sorted.length >> 1;
  return { low, high, parts: [plant(sorted.slice(0, half)), plant(sorted.slice(half))] };
}

/**
 * Narrows the stretch of ray inside the box axis by axis; if nothing is left, the box is missed. A
 * ray that runs along an axis divides by zero, which gives infinity, or at worst a NaN that lets
 * the box be searched.
 */
function nearestHit(tree, from, ray, reach) {
  let near = 0;
  let far = reach;
  for (let axis = 0; axis < 3; axis++) {
    const a = (tree.low[axis] - from[axis]) / ray[axis];
    const b = (tree.high[axis] - from[axis]) / ray[axis];
    near = Math.max(near, Math.min(a, b));
    far = Math.min(far, Math.max(a, b));
  }
  if (near > far) return reach;
  // The best hit so far becomes the reach for the next part, so boxes behind it are skipped.
  if (tree.parts) return tree.parts.reduce((best, part) => nearestHit(part, from, ray, best), reach);
  return tree.triangles.reduce((best, { corners }) => Math.min(best, hit(corners, from, ray)), reach);
}

const minus = (a, b) => [a[0] - b[0], a[1] - b[1], a[2] - b[2]];
const dot = (a, b) => a[0] * b[0] + a[1] * b[1] + a[2] * b[2];
const cross = (a, b) => [a[1] * b[2] - a[2] * b[1], a[2] * b[0] - a[0] * b[2], a[0] * b[1] - a[1] * b[0]];

/**
 * Möller and Trumbore's test: `u` and `v` are the shares of `b` and `c` at the meeting point, and
 * outside 0..1 it is off the triangle. The sign of `area` is not used to refuse a face, so both of
 * its sides throw shadow. `away` is a true distance because the ray has length 1.
 */
function hit([a, b, c], from, ray) {
  const [ab, ac] = [minus(b, a), minus(c, a)];
  const p = cross(ray, ac);
  const area = dot(ab, p);
  if (Math.abs(area) < 1e-12) return Infinity;
  const s = minus(from, a);
  const u = dot(s, p) / area;
  if (u < 0 || u > 1) return Infinity;
  const q = cross(s, ab);
  const v = dot(ray, q) / area;
  if (v < 0 || u + v > 1) return Infinity;
  const away = dot(ac, q) / area;
  // Faces behind the start, or touching it, do not count.
  return away > 1e-6 ? away : Infinity;
}
