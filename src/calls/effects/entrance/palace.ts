import { Box3, Group, type Object3D, Vector3 } from "three";
import { inOut } from "../motion";
import { type BuildEntrance, ENTRANCE_SECONDS } from "./design";
import { dustMotes, lightCone } from "./light";
import { fitted } from "./models";

export const buildPalace: BuildEntrance = async (context) => {
  // As high as the camera sees at the end.
  const palace = fitted(await context.model("palace.glb"), 3.2, { grounded: true });
  const right = hinged(palace, "large_castle_door_right", "max");
  const left = hinged(palace, "large_castle_door_left", "min");
  const { cone, shine } = lightCone(context);
  const dust = dustMotes(context);

  return {
    root: new Group().add(palace, cone, dust.points),
    tick(t, dt, camera) {
      const open = inOut((t - 0.9) / 1.8);
      right.rotation.y = -1.35 * open;
      left.rotation.y = 1.35 * open;
      shine(0.55 * open);
      camera.position.set(0, 1.9 - 0.08 * t, 7.4 - 2.6 * inOut(t / ENTRANCE_SECONDS));
      camera.lookAt(0, 1.7, 0);
      dust.tick(dt);
    },
  };
};

/** Hangs the door on its outer edge and gives the hinge. A palace without that door keeps standing as it is. */
function hinged(palace: Object3D, name: string, edge: "min" | "max"): Object3D {
  const hinge = new Group();
  const door = palace.getObjectByName(name);
  if (!door?.parent) return hinge;
  palace.updateWorldMatrix(true, true);
  const box = new Box3().setFromObject(door);
  const place = new Vector3(box[edge].x, 0, (box.min.z + box.max.z) / 2);
  hinge.position.copy(door.parent.worldToLocal(place));
  door.parent.add(hinge);
  hinge.attach(door);
  return hinge;
}
