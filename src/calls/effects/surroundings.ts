import {
  BackSide,
  BoxGeometry,
  Color,
  Mesh,
  MeshBasicMaterial,
  PMREMGenerator,
  Scene,
  type Vector3Tuple,
  type WebGLRenderer,
  type WebGLRenderTarget,
} from "three";

/** The lamps of a dark studio. Few and bright, so that gold shows hard planes of light and colours stay deep. */
const LAMPS: readonly { color: number; strength: number; at: Vector3Tuple; size: Vector3Tuple }[] = [
  { color: 0xfff3e0, strength: 16, at: [-5, 5, 7], size: [3.4, 4.5, 0.2] },
  { color: 0xffffff, strength: 11, at: [7.5, 2.5, 3], size: [0.2, 7, 1.6] },
  { color: 0xffe2c0, strength: 9, at: [-8.5, 1, -1], size: [0.2, 8, 1.4] },
  { color: 0xffffff, strength: 7, at: [1, 9, 0], size: [6, 0.2, 4] },
  { color: 0xffd0b0, strength: 2.5, at: [5, 4, -9], size: [3, 4, 0.2] },
  { color: 0xffc890, strength: 1.6, at: [0, -6, 5], size: [10, 0.2, 3] },
];

/** What metal and glass mirror, made ready for the scene's materials. The caller disposes of it. */
export function lightSurroundings(renderer: WebGLRenderer): WebGLRenderTarget {
  const room = new Scene();
  const box = new BoxGeometry();
  const walls = new Mesh(box, new MeshBasicMaterial({ color: 0x2e2826, side: BackSide }));
  walls.scale.setScalar(20);
  room.add(walls);
  for (const { color, strength, at, size } of LAMPS) {
    const lamp = new Mesh(box, new MeshBasicMaterial({ color: new Color(color).multiplyScalar(strength) }));
    lamp.position.set(...at);
    lamp.scale.set(...size);
    room.add(lamp);
  }
  const generator = new PMREMGenerator(renderer);
  const target = generator.fromScene(room, 0.04);
  generator.dispose();
  box.dispose();
  for (const part of room.children) if (part instanceof Mesh) part.material.dispose();
  return target;
}
