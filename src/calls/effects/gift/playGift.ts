import { Group, MeshPhysicalMaterial } from "three";
import { openDrawing, type Track } from "../drawing";
import { clamp, pop } from "../motion";
import { PointCloud } from "../points";
import { buildGift } from "./designs";

/** How long every gift is shown. */
export const GIFT_SECONDS = 3.6;
const LEAVES_AFTER = 3;

interface GiftOptions {
  /** for a phone that is short of strength */
  lite?: boolean;
  /** called once, when the gift was shown to its end or stopped */
  done(): void;
}

/** Shows a gift of this look on the canvas, which can't be drawn on again afterwards. Returns how to stop it. */
export function playGift(canvas: HTMLCanvasElement, look: string, { lite = false, done }: GiftOptions): () => void {
  const drawing = openDrawing(canvas, {
    lite,
    sharpness: 2,
    size: [360, 360],
    exposure: 1.1,
    camera: { fov: 36, near: 0.1, far: 100 },
    lights: {
      sun: { color: 0xffffff, intensity: 2.2, position: [3, 4, 5] },
      rim: { color: 0xff3b5c, intensity: 2, position: [-4, 1, -3] },
      ambient: 0.25,
    },
  });
  const { scene, camera, track } = drawing;
  const gold = new MeshPhysicalMaterial({
    color: 0xf2c14e,
    metalness: 1,
    roughness: 0.18,
    clearcoat: 0.5,
    clearcoatRoughness: 0.1,
  });
  const gift = buildGift(look, { lite, gold: track(gold), track });
  // Turned away while it is small, it faces the room when it is full size.
  gift.object.rotation.y = -1.1;
  const sparkles = sparkleRing(track, lite);
  const group = new Group().add(gift.object, sparkles.points);
  scene.add(group);

  const draw = (t: number, dt: number) => {
    const come = clamp(t / 0.7);
    const leave = clamp((t - LEAVES_AFTER) / 0.6);
    group.scale.setScalar(Math.max(0.001, pop(come) * (gift.flies ? 1 : 1 - leave)));
    gift.object.rotation.y += dt * (gift.spin ?? 1.3);
    group.position.y = 0.12 * Math.sin(2.2 * t);
    if (gift.flies) {
      group.position.x = 3 * leave ** 2 - 2 * (1 - come) ** 2;
      group.position.y += 6 * leave ** 2 - 5 * (1 - come) ** 2;
    }
    camera.position.set(0, 0.2, 7.2 - 0.7 * Math.sin(Math.PI * clamp(t / GIFT_SECONDS)));
    gift.tick?.(t, dt);
    sparkles.tick(t);
    sparkles.points.material.opacity = 0.95 * (1 - leave);
    drawing.render();
  };

  let ended = false;
  let pending = 0;
  const end = () => {
    if (ended) return;
    ended = true;
    cancelAnimationFrame(pending);
    drawing.close();
    done();
  };

  // The first picture makes the phone translate the shaders; the clock starts after it.
  draw(0, 0);
  const start = performance.now();
  let last = start;
  const frame = (now: number) => {
    const t = (now - start) / 1000;
    if (t >= GIFT_SECONDS) return end();
    draw(t, Math.min(0.05, (now - last) / 1000));
    last = now;
    pending = requestAnimationFrame(frame);
  };
  pending = requestAnimationFrame(frame);
  return end;
}

function sparkleRing(track: Track, lite: boolean) {
  const points = new PointCloud(track, { count: lite ? 70 : 180, size: 0.07, color: 0xffe7a8, opacity: 0.95 });
  const shares = Array.from({ length: points.total }, Math.random);
  const tick = (t: number) =>
    points.place((i) => {
      const share = shares[i] ?? 0;
      const angle = 2 * Math.PI * share + t * (0.4 + share);
      const distance = 1.6 + 0.25 * Math.sin(2 * t + i) + 0.6 * share;
      return [distance * Math.cos(angle), 1.2 * Math.sin(1.3 * t + 9 * share), 0.6 * distance * Math.sin(angle)];
    });
  return { points, tick };
}
