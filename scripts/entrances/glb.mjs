// Writes a model as a small glTF binary: places in 16 bits, normals and colours in 8.
import { writeFileSync } from "node:fs";
import { BufferAttribute, Vector3 } from "three";
import { GLTFExporter } from "three/addons/exporters/GLTFExporter.js";

// What the exporter expects of a browser.
globalThis.FileReader ??= class {
  /**
   * `result` is filled before `onloadend` runs, because the handler reads it from there.
   */
  async readAsArrayBuffer(blob) {
    this.result = await blob.arrayBuffer();
    this.onloadend();
  }
};

/**
 * Changes `root` as it goes: `pack` rewrites the geometry of each mesh in place, so a geometry
 * must not be shared by two meshes. Gives back the size in bytes.
 */
export async function writeModel(path, root) {
  root.traverse((part) => part.isMesh && pack(part));
  const binary = await new GLTFExporter().parseAsync(root, { binary: true });
  writeFileSync(path, Buffer.from(binary));
  return binary.byteLength;
}

/**
 * Moves the middle of the geometry to 0 and shrinks it to -1..1 by half its longest side; the mesh
 * takes over the difference. With a longest side of 3, a corner 1.5 from the middle becomes 1, is
 * stored as 32767, and the mesh's scale grows by 1.5.
 */
function pack(mesh) {
  const { geometry } = mesh;
  geometry.computeBoundingBox();
  const middle = geometry.boundingBox.getCenter(new Vector3());
  const sides = geometry.boundingBox.getSize(new Vector3());
  const half = Math.max(sides.x, sides.y, sides.z) / 2;
  geometry.translate(-middle.x, -middle.y, -middle.z).scale(1 / half, 1 / half, 1 / half);
  // Comes before the scale is changed: the middle is measured in the old units, so it needs the
  // old scale and turn.
  mesh.position.add(middle.multiply(mesh.scale).applyQuaternion(mesh.quaternion));
  mesh.scale.multiplyScalar(half);

  const { position, normal, color } = geometry.attributes;
  // The three attributes are already held above; others, such as `uv`, are dropped here.
  for (const name of Object.keys(geometry.attributes)) geometry.deleteAttribute(name);
  geometry.setAttribute("position", packed(position, Int16Array, 32767));
  geometry.setAttribute("normal", packed(normal, Int8Array, 127));
  if (color) geometry.setAttribute("color", packed(color, Uint8Array, 255));
  const index = geometry.index.array;
  // Below 65536 corners the highest index is at most 65534, which fits 16 bits.
  geometry.setIndex(new BufferAttribute(position.count < 65536 ? new Uint16Array(index) : new Uint32Array(index), 1));
}

/**
 * Held to -1..1 first, since a rounded value past the range of the array would wrap round. `true`
 * marks the numbers as fractions of the full range.
 */
function packed({ array, itemSize }, Numbers, most) {
  const numbers = Numbers.from(array, (value) => Math.round(Math.max(-1, Math.min(1, value)) * most));
  return new BufferAttribute(numbers, itemSize, true);
}
