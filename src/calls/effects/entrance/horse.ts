/*
 * Sets a loaded horse on a stone drum among drifting dust, raises them together and leads the
 * camera round them in an arc.
 */
import { Group } from "three";
import { inOut } from "../motion";
import { type BuildEntrance, createParts, ENTRANCE_SECONDS } from "./design";
import { dustMotes } from "./light";
import { fitted } from "./models";

export const buildHorse: BuildEntrance = async (context) => {
  const horse = fitted(await context.model("horse.glb"), 3.2);
  const { material, drum } = createParts(context);
  const stone = material({ color: 0x15151b, metalness: 0.6, roughness: 0.25, clearcoat: 1 });
  const dust = dustMotes(context);
  const root = new Group().add(horse, drum(stone, 1.7, 1.85, 0.18, context.lite ? 32 : 72, -1.7), dust.points);

  return {
    root,
    tick(t, dt, camera) {
      // Horse, drum and dust share this root, so they climb as one from 4 below.
      root.position.y = (1 - inOut(t / 1.2)) * -4;
      // Swings from -0.9 to 0.9 radians, passing the front halfway; sine and cosine keep the level
      // distance at 6.
      const orbit = -0.9 + 1.8 * inOut(t / ENTRANCE_SECONDS);
      camera.position.set(6 * Math.sin(orbit), 0.6 + 0.2 * Math.sin(0.6 * t), 6 * Math.cos(orbit));
      camera.lookAt(0, -0.2, 0);
      dust.tick(dt);
    },
  };
};
