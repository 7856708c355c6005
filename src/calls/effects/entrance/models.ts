import { Box3, Group, type Material, Mesh, type Object3D, Texture, Vector3 } from "three";
import type { Track } from "../drawing";

/** Gives a loader of models below `base`. What reads them is itself loaded with the first one. */
export function modelLoader(base: string, track: Track) {
  return async (file: string): Promise<Object3D> => {
    const [{ GLTFLoader }, { MeshoptDecoder }] = await Promise.all([
      import("three/addons/loaders/GLTFLoader.js"),
      import("three/addons/libs/meshopt_decoder.module.js"),
    ]);
    const { scene } = await new GLTFLoader().setMeshoptDecoder(MeshoptDecoder).loadAsync(base + file);
    scene.traverse((part) => {
      if (!(part instanceof Mesh)) return;
      track(part.geometry);
      for (const material of [part.material].flat() as Material[]) {
        track(material);
        for (const value of Object.values(material)) if (value instanceof Texture) track(value);
      }
    });
    return scene;
  };
}

/** Makes the model's largest side `size` long and puts its middle, or with `grounded` its foot, on the origin. */
export function fitted(model: Object3D, size: number, { grounded = false } = {}): Group {
  const box = new Box3().setFromObject(model);
  const sides = box.getSize(new Vector3());
  const scale = size / Math.max(sides.x, sides.y, sides.z);
  model.position.sub(box.getCenter(new Vector3())).multiplyScalar(scale);
  model.scale.multiplyScalar(scale);
  if (grounded) model.position.y += (sides.y * scale) / 2;
  return new Group().add(model);
}
