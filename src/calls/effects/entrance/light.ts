/*
 * Provides two pieces of light for entrances: rising dust and a beam. Each comes as an object for
 * the caller to add to its scene and a function that drives it, and what each needs on the
 * graphics card goes through the `track` of the context. The dust remembers its positions between
 * pictures, while the beam only knows its current strength.
 */
import {
  AdditiveBlending,
  Color,
  type ColorRepresentation,
  ConeGeometry,
  DoubleSide,
  Mesh,
  ShaderMaterial,
} from "three";
import { PointCloud } from "../points";
import type { EntranceBuildContext } from "./design";

interface DustOptions {
  color?: ColorRepresentation;
  /**
   * The full width along x; height and depth follow from it. At 5 the motes fill ±2.5 across and
   * ±1.5 up and deep.
   */
  spread?: number;
  count?: number;
}

/** Motes that rise slowly through the light. */
export function dustMotes(
  { lite, track }: EntranceBuildContext,
  { color = 0xffd27a, spread = 5, count = 260 }: DustOptions = {},
) {
  // A weak phone gets a third of the motes: 87 instead of 260.
  const points = new PointCloud(track, {
    count: lite ? Math.round(count / 3) : count,
    size: 0.05,
    color,
    opacity: 0.9,
  });
  const reach = 0.3 * spread;
  const between = (half: number) => (Math.random() * 2 - 1) * half;
  const motes = Array.from({ length: points.total }, () => ({
    x: between(spread / 2),
    y: between(reach),
    z: between(reach),
    speed: 0.15 + 0.35 * Math.random(),
  }));
  // Advances the motes by `dt`, so it should run once for each picture; a second call would move
  // them again.
  const tick = (dt: number) =>
    points.place((i) => {
      const mote = motes[i];
      if (!mote) return [0, 0, 0];
      mote.y += dt * mote.speed;
      // A mote that leaves at the top starts again at the bottom with its x and z unchanged, so
      // the number in the air stays the same.
      if (mote.y > reach) mote.y = -reach;
      return [mote.x, mote.y, mote.z];
    });
  return { points, tick };
}

/** A beam that widens upwards behind what enters. Dark until `shine` is called. */
export function lightCone({ track }: EntranceBuildContext, color: ColorRepresentation = 0xffe2a0) {
  // This very object is among the uniforms below, so `shine` reaches the shader by changing its
  // value.
  const opacity = { value: 0 };
  const material = new ShaderMaterial({
    uniforms: { color: { value: new Color(color) }, opacity },
    vertexShader: `
      varying float along;
      varying vec3 facing;
      varying vec3 toEye;
      varying float height;
      void main() {
        vec4 place = modelViewMatrix * vec4(position, 1.0);
        along = uv.y;
        facing = normalMatrix * normal;
        toEye = -place.xyz;
        gl_Position = projectionMatrix * place;
        height = gl_Position.y / gl_Position.w;
      }`,
    fragmentShader: `
      uniform vec3 color;
      uniform float opacity;
      varying float along;
      varying vec3 facing;
      varying vec3 toEye;
      varying float height;
      void main() {
        float front = abs(dot(normalize(facing), normalize(toEye)));
        // The tip fades, or a point of light would hang under what enters; so does what the canvas would cut off.
        float ends = smoothstep(1.0, 0.7, along) * smoothstep(1.0, 0.3, height);
        gl_FragColor = vec4(color, opacity * pow(along, 1.6) * front * front * ends);
        #include <tonemapping_fragment>
        #include <colorspace_fragment>
      }`,
    transparent: true,
    depthWrite: false,
    side: DoubleSide,
    blending: AdditiveBlending,
  });
  // Open at the wide end, so no disc of light closes the beam.
  const cone = new Mesh(track(new ConeGeometry(2.4, 7, 48, 1, true)), track(material));
  cone.position.set(0, 1.6, -2.4);
  // Turns the tip downwards. With height 7 around y = 1.6 the tip lies at -1.9 and the wide end at
  // 5.1. The shader's `along` is 1 at the tip and 0 at the wide end, so the beam is strongest low
  // down and fades upwards.
  cone.rotation.x = Math.PI;
  const shine = (next: number) => {
    opacity.value = next;
  };
  return { cone, shine };
}
