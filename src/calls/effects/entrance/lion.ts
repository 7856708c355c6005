/*
 * Turns a loaded lion towards the camera as it rises into a cone of light among dust, each
 * movement being worked out from the time alone except the dust, which advances by the step.
 */
import { Group } from "three";
import { clamp, inOut } from "../motion";
import type { BuildEntrance } from "./design";
import { dustMotes, lightCone } from "./light";
import { fitted } from "./models";

export const buildLion: BuildEntrance = async (context) => {
  const lion = fitted(await context.model("lion.glb"), 2.6);
  const { cone, shine } = lightCone(context, 0xffb84a);
  const dust = dustMotes(context, { color: 0xffcf6b, count: 320 });

  return {
    root: new Group().add(lion, cone, dust.points),
    tick(t, dt, camera) {
      const risen = inOut(t / 1.6);
      // The roar swells from 1.9 to 2.15 seconds, holds until 2.6 and is gone at 3.4.
      const roar = clamp((t - 1.9) / 0.25) * (1 - clamp((t - 2.6) / 0.8));
      lion.position.y = -3 + 3 * risen;
      lion.rotation.y = (1 - inOut((t - 0.6) / 1.6)) * 1.1;
      lion.scale.setScalar(1 + 0.08 * roar);
      shine(0.45 * risen);
      camera.position.set(0.6 * Math.sin(0.25 * t), 0.2, 5.2 - 0.5 * roar);
      camera.lookAt(0, 0, 0);
      dust.tick(dt);
    },
  };
};
