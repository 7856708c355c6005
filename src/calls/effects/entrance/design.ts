import {
  type BufferGeometry,
  CatmullRomCurve3,
  type ColorRepresentation,
  CylinderGeometry,
  type Material,
  Mesh,
  MeshPhysicalMaterial,
  type MeshPhysicalMaterialParameters,
  type Object3D,
  type PerspectiveCamera,
  type Scene,
  SphereGeometry,
  TorusGeometry,
  TubeGeometry,
  Vector3,
  type Vector3Tuple,
} from "three";
import type { Track } from "../drawing";

/** How long every entrance lasts. */
export const ENTRANCE_SECONDS = 5.2;

/** What the design of an entrance is built with. */
export interface EntranceBuildContext {
  /** fewer segments and particles, for a phone that is short of strength */
  lite: boolean;
  /** for fog */
  scene: Scene;
  track: Track;
  /** loads a model and gives its root */
  model(file: string): Promise<Object3D>;
}

export interface BuiltEntrance {
  root: Object3D;
  /** poses everything, the camera too, `t` seconds after the start and `dt` after the last picture */
  tick(t: number, dt: number, camera: PerspectiveCamera): void;
}

export type BuildEntrance = (context: EntranceBuildContext) => BuiltEntrance | Promise<BuiltEntrance>;

/** Makes the parts that most designs are put together from, each registered to be let go. */
export function createParts({ lite, track }: Pick<EntranceBuildContext, "lite" | "track">) {
  const material = (parameters: MeshPhysicalMaterialParameters) => track(new MeshPhysicalMaterial(parameters));
  const gloss = (color: ColorRepresentation, metalness = 0.8, roughness = 0.24) =>
    material({ color, metalness, roughness, clearcoat: 1, clearcoatRoughness: 0.18 });
  const mesh = (geometry: BufferGeometry, surface: Material, at: Vector3Tuple = [0, 0, 0]) => {
    const part = new Mesh(track(geometry), surface);
    part.position.set(...at);
    return part;
  };

  const ball = track(new SphereGeometry(1, lite ? 20 : 40, lite ? 12 : 28));
  const ellipsoid = (surface: Material, at: Vector3Tuple, size: Vector3Tuple) => {
    const part = mesh(ball, surface, at);
    part.scale.set(...size);
    return part;
  };
  const tube = (surface: Material, points: readonly Vector3Tuple[], radius: number) => {
    const curve = new CatmullRomCurve3(points.map((point) => new Vector3(...point)));
    return mesh(new TubeGeometry(curve, lite ? 24 : 64, radius, lite ? 8 : 14), surface);
  };
  /** lying flat */
  const ring = (surface: Material, radius: number, thickness: number, y: number) => {
    const part = mesh(new TorusGeometry(radius, thickness, 12, 96), surface, [0, y, 0]);
    part.rotation.x = Math.PI / 2;
    return part;
  };
  const drum = (surface: Material, top: number, bottom: number, height: number, segments: number, y: number) =>
    mesh(new CylinderGeometry(top, bottom, height, segments), surface, [0, y, 0]);

  return { material, gloss, mesh, ellipsoid, tube, ring, drum };
}

export type Parts = ReturnType<typeof createParts>;
