// Forms that more than one model is put together from.
import { BufferAttribute, BufferGeometry, CatmullRomCurve3, Color, Vector3 } from "three";
import { mergeGeometries, mergeVertices } from "three/addons/utils/BufferGeometryUtils.js";

/** One mesh of many; only corners that look the same way are shared, so edges stay sharp. */
export function merged(parts) {
  const plain = parts.map((part) => {
    const faces = part.index ? part.toNonIndexed() : part;
    faces.deleteAttribute("uv");
    return faces;
  });
  return mergeVertices(mergeGeometries(plain), 1e-5);
}

/** Gives every corner of a part this colour, for parts that share a material. */
export function tinted(part, color) {
  const rgb = new Color(color).toArray();
  const colors = Float32Array.from({ length: part.attributes.position.count * 3 }, (_, i) => rgb[i % 3]);
  return part.setAttribute("color", new BufferAttribute(colors, 3));
}

/** A generator of the same numbers every time, so that a model made again is the same file. */
export function seeded(seed) {
  let state = seed;
  return () => {
    state = (Math.imul(state, 1664525) + 1013904223) >>> 0;
    return state / 2 ** 32;
  };
}

/**
 * A carved lock of hair or a leaf: swept along `path`, widest early on, ending in a point. `up` is where its ridge
 * looks.
 */
export function lock(path, { width, depth = width * 0.5, up = [0, 0, 1], rings = 9, blunt = 0.35 }) {
  const curve = new CatmullRomCurve3(path.map((point) => new Vector3(...point)));
  const section = [
    [1, 0],
    [0.5, 0.62],
    [0, 1],
    [-0.5, 0.62],
    [-1, 0],
    [0, -0.6],
  ];
  const places = [];
  const faces = [];
  const ridge = new Vector3(...up);
  for (let r = 0; r <= rings; r++) {
    const s = r / rings;
    const middle = curve.getPoint(s);
    const ahead = curve.getTangent(s);
    const side = new Vector3().crossVectors(ahead, ridge).normalize();
    const out = new Vector3().crossVectors(side, ahead).normalize();
    // full soon after the root, then narrowing to the point
    const full = Math.min(1, blunt + (1 - blunt) * Math.sin(Math.min(1, s / 0.4) * (Math.PI / 2))) * (1 - s ** 2.2);
    for (const [x, y] of section) {
      const place = middle
        .clone()
        .addScaledVector(side, x * width * full)
        .addScaledVector(out, y * depth * full);
      places.push(place.x, place.y, place.z);
    }
  }
  const n = section.length;
  for (let r = 0; r < rings; r++)
    for (let k = 0; k < n; k++) {
      const [a, b] = [r * n + k, r * n + ((k + 1) % n)];
      faces.push(a, a + n, b, b, a + n, b + n);
    }
  return meshOf(places, faces);
}

export function meshOf(places, faces) {
  const geometry = new BufferGeometry();
  geometry.setAttribute("position", new BufferAttribute(new Float32Array(places), 3));
  geometry.setIndex(faces);
  geometry.computeVertexNormals();
  return geometry;
}

/** A cloth of small faces through `at(i, j)`, both from 0 to 1. */
export function patch(at, across, up) {
  const places = [];
  const faces = [];
  for (let j = 0; j <= up; j++)
    for (let i = 0; i <= across; i++) {
      places.push(...at(i / across, j / up).toArray());
      const a = j * (across + 1) + i;
      if (i < across && j < up) faces.push(a, a + across + 1, a + 1, a + 1, a + across + 1, a + across + 2);
    }
  return meshOf(places, faces);
}
