/*
 * Sails a loaded ship across a rolling sea that is cut to a slanted opening in the page. The plane
 * of the sea stays a flat grid; its waves, ripples and cut edges are added to the material's
 * shaders. The tick passes the time to the shaders, then moves the ship and lets the camera follow
 * it at a distance. The size of the picture reaches the shaders separately, just before the sea is
 * drawn.
 */
import { Fog, Group, Mesh, type MeshPhysicalMaterial, Plane, PlaneGeometry, Vector3 } from "three";
import { inOut } from "../motion";
import { type BuildEntrance, createParts } from "./design";
import { fitted } from "./models";

const { sin } = Math;

export const buildShip: BuildEntrance = async (context) => {
  // Grounded puts the keel at height 0, so the clipping plane below cuts away the lowest 0.2 of
  // the hull.
  const ship = fitted(await context.model("ship.glb"), 4.6, { grounded: true });
  // Beyond the opening there is no sea to hide what lies under water.
  const waterline = new Plane(new Vector3(0, 1, 0), -0.2);
  ship.traverse((part) => {
    if (part instanceof Mesh) part.material.clippingPlanes = [waterline];
  });
  const { material, mesh } = createParts(context);
  const water = material({
    color: 0x0b3352,
    roughness: 0.15,
    metalness: 0.1,
    clearcoat: 1,
    clearcoatRoughness: 0.1,
  });
  const waves = makeWaves(water);
  const steps = context.lite ? 48 : 120;
  // The geometry itself is turned, not the mesh, because the shader reads x and z as the flat sea
  // and adds the waves to y.
  const sea = mesh(new PlaneGeometry(40, 40, steps, steps).rotateX(-Math.PI / 2), water, [0, 0.15, 0]);
  // Read again for each drawing, so a changed canvas size or pixel ratio takes effect at once.
  sea.onBeforeRender = (renderer) => {
    const ratio = renderer.getPixelRatio();
    const { width, height } = renderer.domElement;
    waves.view.value.set(width / 2, height / 2, ratio);
  };
  // The far edge of the sea lies 28.5 from the camera in depth, behind the fog's end at 26, so it
  // never shows as a line.
  context.scene.fog = new Fog(0x091826, 8, 26);

  return {
    root: new Group().add(ship, sea),
    tick(t, _, camera) {
      waves.time.value = t;
      ship.position.set(-7 + 7.5 * inOut(t / 4.8), 0.06 * sin(1.3 * t), 0);
      ship.rotation.set(0.03 * sin(0.9 * t), 0, 0.04 * sin(1.2 * t));
      camera.position.set(2.5, 2.2, 8.5);
      camera.lookAt(0.6 * ship.position.x, 1.4, 0);
    },
  };
};

/** Lets the water roll, and keeps it inside the opening that the page shows behind the scene. */
function makeWaves(water: MeshPhysicalMaterial) {
  const time = { value: 0 };
  /** the middle of the picture and its pixels for one of the page's */
  const view = { value: new Vector3() };
  water.onBeforeCompile = (shader) => {
    // The shader gets these very objects, so a value written to them later arrives without
    // compiling again.
    Object.assign(shader.uniforms, { time, view });
    // The normal comes from the slope of the same waves: 0.12 * 0.6 gives 0.072 and 0.1 * 0.8
    // gives 0.08. Whoever changes a wave's height, length or speed must change both places, or the
    // light won't fit the water.
    shader.vertexShader = shader.vertexShader
      .replace("#include <common>", "#include <common>\nuniform float time;\nvarying vec2 spot;")
      .replace(
        "#include <beginnormal_vertex>",
        `vec3 objectNormal = normalize(vec3(
          -0.072 * cos(0.6 * position.x + 1.3 * time),
          1.0,
          0.08 * sin(0.8 * position.z + 1.1 * time)));`,
      )
      .replace(
        "#include <begin_vertex>",
        `spot = position.xz;
        vec3 transformed = position;
        transformed.y += 0.12 * sin(0.6 * position.x + 1.3 * time) + 0.1 * cos(0.8 * position.z + 1.1 * time);`,
      );
    // The edges are measured in the page's pixels from the middle and lean with the height: 100
    // above it, the sea runs from -83 to 162.5 instead of -115.5 to 130.
    shader.fragmentShader = shader.fragmentShader
      .replace("#include <common>", "#include <common>\nuniform float time;\nuniform vec3 view;\nvarying vec2 spot;")
      .replace(
        "#include <normal_fragment_begin>",
        `#include <normal_fragment_begin>
        vec2 ripple = 0.1 * sin(vec2(3.1, 2.3) * spot + vec2(1.7, -1.3) * spot.yx + vec2(1.9, 2.3) * time)
          + 0.06 * sin(vec2(-5.3, 6.7) * spot + vec2(4.1, 3.7) * spot.yx + vec2(2.9, 2.1) * time);
        normal = normalize(normal + mat3(viewMatrix) * vec3(ripple.x, 0.0, ripple.y));
        nonPerturbedNormal = normal;`,
      )
      .replace(
        "#include <clipping_planes_fragment>",
        `#include <clipping_planes_fragment>
        vec2 fromMiddle = (gl_FragCoord.xy - view.xy) / view.z;
        float across = fromMiddle.x - 0.325 * fromMiddle.y;
        if (across < -115.5 || across > 130.0) discard;`,
      );
  };
  return { time, view };
}
