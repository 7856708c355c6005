/*
 * Raises a bird made of simple shapes above the shared royal stage and lets it beat its wings. The
 * build puts body, wings and tail feathers into one group, which is added to the stage's root. The
 * tick then moves the stage first and the bird over it, all from the time alone, so the step is
 * not used.
 */
import { ConeGeometry, Group } from "three";
import { smooth } from "../motion";
import { type BuildEntrance, createParts } from "./design";
import { royalStage } from "./royalStage";

const { sin } = Math;

export const buildPhoenix: BuildEntrance = (context) => {
  const parts = createParts(context);
  const { gloss, mesh, ellipsoid } = parts;
  const stage = royalStage(context, parts, 0xff683c);
  const { gold } = stage;
  const flame = gloss(0xd84a24, 0.65, 0.23);
  const plumage = [gold, flame, gloss(0x86223c, 0.6, 0.28)];

  const bird = new Group();
  const beak = mesh(new ConeGeometry(0.105, 0.32, 24), gold, [0, 0.63, 0.38]);
  // A cone points up when made; the quarter turn aims it forwards.
  beak.rotation.x = Math.PI / 2;
  bird.add(ellipsoid(flame, [0, 0, 0], [0.33, 0.7, 0.3]), ellipsoid(gold, [0, 0.66, 0.12], [0.28, 0.3, 0.26]), beak);

  const feathers = context.lite ? 11 : 20;
  // The group's origin is the shoulder, so turning the group swings the whole wing from there.
  // From the first feather to the last, the length falls from 1.8 to 1.15 and the tilt grows from
  // 0.45 to 1.8.
  const wing = (side: 1 | -1) => {
    const group = new Group();
    group.position.set(0.23 * side, 0.18, 0);
    for (let n = 0; n < feathers; n++) {
      const d = n / (feathers - 1);
      const length = 1.8 - 0.65 * d;
      const feather = ellipsoid(
        plumage[n % 3] ?? gold,
        [side * (0.35 + 0.52 * d), 0.15 - 0.5 * d, 0],
        [0.12, 0.53 * length, 0.045],
      );
      feather.rotation.z = -side * (0.45 + 1.35 * d);
      group.add(feather);
    }
    bird.add(group);
    return group;
  };
  const right = wing(1);
  const left = wing(-1);
  for (let e = 0; e < 7; e++) {
    const feather = ellipsoid(e % 2 === 1 ? gold : flame, [(e - 3) * 0.115, -0.95, 0.04], [0.09, 0.75, 0.045]);
    feather.rotation.z = (e - 3) * 0.16;
    bird.add(feather);
  }
  stage.root.add(bird);

  return {
    root: stage.root,
    tick(t, _, camera) {
      stage.tick(t);
      const risen = smooth(t / 1.25);
      const flap = 0.33 * sin(5.4 * t);
      bird.position.y = -2.3 + 2.65 * risen + 0.12 * sin(2 * t);
      bird.rotation.y = 0.32 * sin(0.8 * t);
      // The wings start swung 1.2 to the same side of depth and open as the bird rises. Their
      // signs are opposite because the wings mirror each other.
      left.rotation.y = -(1 - risen) * 1.2 + flap;
      right.rotation.y = (1 - risen) * 1.2 - flap;
      camera.position.set(0.35 * sin(0.7 * t), 0.4, 6.8 - 0.45 * risen);
      camera.lookAt(0, 0, 0);
    },
  };
};
