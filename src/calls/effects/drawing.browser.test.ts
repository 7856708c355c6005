/*
 * Opens a real drawing, fills it with a gift and a loaded model, draws once and closes it, to see
 * that the renderer's own counters return to zero.
 */
import { MeshPhysicalMaterial } from "three";
import { expect, test } from "vitest";
import { openDrawing } from "./drawing";
import { modelLoader } from "./entrance/models";
import { buildGift } from "./gift/designs";

test("a closed drawing holds nothing on the graphics card", async () => {
  // The canvas is not in the page and has no laid out width, so the drawing falls back to `size`.
  const drawing = openDrawing(document.createElement("canvas"), {
    lite: true,
    sharpness: 1,
    size: [48, 48],
    exposure: 1,
    camera: { fov: 40, near: 0.1, far: 50 },
    lights: {
      sun: { color: 0xffffff, intensity: 1, position: [1, 1, 1] },
      rim: { color: 0xffffff, intensity: 1, position: [-1, 1, 1] },
      ambient: 1,
    },
  });
  const { renderer, scene, camera, track } = drawing;
  const gold = track(new MeshPhysicalMaterial());
  scene.add(
    buildGift("galaxy", { lite: true, gold, track }).object,
    await modelLoader("/entrances/", track)("ship.glb"),
  );
  camera.position.z = 9;
  // Geometries and textures reach the graphics card when they are first drawn.
  drawing.render();
  const { memory } = renderer.info;
  // These lower bounds show that there was something to let go; otherwise the zeros below would
  // prove nothing.
  expect(memory.geometries).toBeGreaterThan(6);
  expect(memory.textures).toBeGreaterThan(1);
  drawing.close();
  expect({ ...memory }).toMatchObject({ geometries: 0, textures: 0 });
  expect(renderer.getContext().isContextLost()).toBe(true);
  // Translating shaders without a graphics card takes its time.
}, 60_000);
