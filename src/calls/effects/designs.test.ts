/*
 * Builds gifts and entrances without drawing them, poses them through `tick`, and inspects the
 * resulting trees. `forgotten` compares what hangs in a tree with what was registered through
 * `track`, skipping the models that `model` read from disk and noted in a shared set.
 * `expectDrawable` then looks for broken numbers in the transforms. The palace tests go further
 * and measure its doors and its dome in world space at chosen moments.
 */
import { readFileSync } from "node:fs";
import {
  Box3,
  Group,
  type Material,
  Mesh,
  MeshPhysicalMaterial,
  type Object3D,
  PerspectiveCamera,
  Points,
  Scene,
  Vector3,
} from "three";
import { GLTFLoader } from "three/addons/loaders/GLTFLoader.js";
import { describe, expect, it } from "vitest";
import type { Releasable, Track } from "./drawing";
import { ENTRANCE_SECONDS } from "./entrance/design";
import { SCENES } from "./entrance/scenes";
import { buildGift } from "./gift/designs";
import { GIFT_GLYPHS } from "./gifts";

/**
 * Filled by `model` and read by `forgotten`, which stops at these roots and so checks nothing
 * below them.
 */
const models = new Set<Object3D>();
async function model(file: string): Promise<Object3D> {
  const { buffer, byteOffset, byteLength } = readFileSync(`public/entrances/${file}`);
  // A Buffer from Node may be a window into a larger shared ArrayBuffer, so only the file's own
  // stretch is copied out; passing `buffer` whole could hand the loader foreign bytes.
  const { scene } = await new GLTFLoader().parseAsync(buffer.slice(byteOffset, byteOffset + byteLength), "");
  models.add(scene);
  return scene;
}

/**
 * Registers like the `track` of a real drawing but never disposes, so the set can still be
 * compared afterwards.
 */
function tracker() {
  const parts = new Set<Releasable>();
  const track: Track = (part) => {
    parts.add(part);
    return part;
  };
  return { parts, track };
}

/** What a design left behind that nobody would let go. A loaded model is its loader's. */
function forgotten(root: Object3D, parts: ReadonlySet<Releasable>): string[] {
  const found: string[] = [];
  const look = (part: Object3D) => {
    if (models.has(part)) return;
    if (part instanceof Mesh || part instanceof Points) {
      // A part carries one material or a list of them; `flat` makes both a list. A material
      // without a `map` yields null or undefined, which the check below passes over.
      const materials = [part.material].flat() as (Material & { map?: Releasable | null })[];
      for (const held of [part.geometry, ...materials, ...materials.map(({ map }) => map)])
        if (held && !parts.has(held)) found.push(`${part.type}: ${held.constructor.name}`);
    }
    part.children.forEach(look);
  };
  look(root);
  return found;
}

function expectDrawable(root: Object3D, camera: PerspectiveCamera) {
  // Ticking changes only local positions and rotations. Without this the world matrices would be
  // those from before the pose, and a NaN could go unnoticed.
  root.updateWorldMatrix(true, true);
  root.traverse((part) => expect(part.matrixWorld.elements.every(Number.isFinite), part.type).toBe(true));
  expect(camera.position.toArray().every(Number.isFinite)).toBe(true);
}

describe.each([false, true])("lite %s", (lite) => {
  it.each([...Object.keys(GIFT_GLYPHS), "a look from tomorrow"])("a gift lets go of all it made: %s", (look) => {
    const { parts, track } = tracker();
    // The gold is handed in by the caller, so it is registered here; otherwise the gift would be
    // blamed for it.
    const { object, tick } = buildGift(look, { lite, gold: track(new MeshPhysicalMaterial()), track });
    tick?.(0.5, 0.02);
    expect(forgotten(object, parts)).toEqual([]);
    expectDrawable(object, new PerspectiveCamera());
  });

  it.each(Object.keys(SCENES))("an entrance moves from start to end and lets go of all it made: %s", async (name) => {
    const { parts, track } = tracker();
    const camera = new PerspectiveCamera();
    const built = await SCENES[name]?.build({ lite, scene: new Scene(), track, model });
    // The clock jumps by 0.4 s a step while `dt` says 0.04, so what is posed from `t` covers the
    // whole entrance and what drifts by `dt` moves only a tenth as far.
    for (let t = 0; t < ENTRANCE_SECONDS; t += 0.4) built?.tick(t, 0.04, camera);
    // A scene that is missing becomes an empty group, which then fails on its number of children.
    const root = built?.root ?? new Group();
    expect(root.children.length).toBeGreaterThan(1);
    expect(forgotten(root, parts)).toEqual([]);
    expectDrawable(root, camera);
  });
});

describe("the palace", () => {
  // Takes the loader as a parameter so that a test can hand in an altered palace.
  const build = async (load: typeof model) => {
    const { track } = tracker();
    const built = await SCENES.palace?.build({ lite: true, scene: new Scene(), track, model: load });
    if (!built) throw new Error("no palace");
    return built;
  };

  it("opens its doors inwards, each on its outer edge", async () => {
    const { root, tick } = await build(model);
    // Measures a door as it stands now, so it must be called again after each `tick`. A door that
    // isn't found gives an empty box with infinite bounds, and the gap between the shut doors then
    // comes out infinite and fails.
    const leaf = (side: string) => {
      root.updateWorldMatrix(true, true);
      return new Box3().setFromObject(root.getObjectByName(`large_castle_door_${side}`) ?? new Group());
    };
    tick(0, 0, new PerspectiveCamera());
    const shut = { right: leaf("right"), left: leaf("left") };
    expect(shut.right.min.x - shut.left.max.x).toBeLessThan(0.05);
    tick(3, 0, new PerspectiveCamera());
    const open = { right: leaf("right"), left: leaf("left") };
    // With 0 digits `toBeCloseTo` allows a difference below 0.5: the outer edge may shift by the
    // thickness of the turned leaf, but the door can't slide away.
    expect(open.right.max.x).toBeCloseTo(shut.right.max.x, 0);
    expect(open.left.min.x).toBeCloseTo(shut.left.min.x, 0);
    // There is room to come in between them, and they stand inside.
    expect(open.right.min.x - open.left.max.x).toBeGreaterThan(0.6);
    // Inwards is towards negative z, so an opened leaf has to reach further back than a shut one.
    expect(open.right.min.z).toBeLessThan(shut.right.min.z - 0.3);
    expect(open.left.min.z).toBeLessThan(shut.left.min.z - 0.3);
  });

  it("keeps its dome in the picture to the end", async () => {
    const { root, tick } = await build(model);
    const camera = new PerspectiveCamera(40, 1);
    tick(ENTRANCE_SECONDS, 0, camera);
    // `project` uses the inverse of the camera's world matrix, which a renderer would refresh
    // before drawing; nothing draws here.
    camera.updateMatrixWorld();
    const { max } = new Box3().setFromObject(root.children[0] ?? new Group());
    // Projected heights run from -1 at the bottom to 1 at the top, so 0.95 leaves 2.5% of the
    // picture's height free above the dome.
    expect(new Vector3(0, max.y, 0).project(camera).y).toBeLessThan(0.95);
  });

  it("stands as it is when it has no such doors", async () => {
    const { root, tick } = await build(async (file) => {
      const palace = await model(file);
      for (const side of ["right", "left"]) palace.getObjectByName(`large_castle_door_${side}`)?.removeFromParent();
      return palace;
    });
    tick(3, 0, new PerspectiveCamera());
    expectDrawable(root, new PerspectiveCamera());
  });
});
