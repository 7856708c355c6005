/*
 * Draws many soft, round lights as one three.js object. The constructor makes buffers of a fixed
 * size, a material that adds light and a small dot texture, and hands them to track. Owners then
 * move the points by calling place, which rewrites all positions at once.
 */
import {
  AdditiveBlending,
  BufferAttribute,
  BufferGeometry,
  type ColorRepresentation,
  DataTexture,
  LinearFilter,
  Points,
  PointsMaterial,
} from "three";
import type { Track } from "./drawing";

interface LightPoints {
  count: number;
  size: number;
  opacity: number;
  /** Without one each point has its own, with its strength as the fourth value, dark at first. */
  color?: ColorRepresentation;
}

/** Round points of light whose places are set with `place`. */
export class PointCloud extends Points<BufferGeometry, PointsMaterial> {
  readonly total: number;
  readonly places: BufferAttribute;
  readonly colors: BufferAttribute | undefined;

  constructor(track: Track, { count, size, opacity, color }: LightPoints) {
    const geometry = track(new BufferGeometry());
    const places = new BufferAttribute(new Float32Array(count * 3), 3);
    const colors = color === undefined ? new BufferAttribute(new Float32Array(count * 4), 4) : undefined;
    geometry.setAttribute("position", places);
    if (colors) geometry.setAttribute("color", colors);
    // Added light looks the same in any order, so the points need no sorting; writing no depth
    // keeps them from cutting square holes into each other.
    const material = new PointsMaterial({
      color: color ?? 0xffffff,
      vertexColors: colors !== undefined,
      size,
      opacity,
      map: track(roundDot()),
      transparent: true,
      depthWrite: false,
      blending: AdditiveBlending,
    });
    super(geometry, track(material));
    this.total = count;
    this.places = places;
    this.colors = colors;
    // The points move without telling the geometry how far.
    this.frustumCulled = false;
  }

  /** Puts every point where `at` says. */
  place(at: (index: number) => readonly [x: number, y: number, z: number]): void {
    for (let index = 0; index < this.total; index++) this.places.setXYZ(index, ...at(index));
    // Without this flag, changes after the first upload would never reach the graphics card.
    this.places.needsUpdate = true;
  }
}

const DOT = 16;

function roundDot(): DataTexture {
  const pixels = new Uint8Array(DOT * DOT * 4).fill(255);
  for (let index = 0; index < DOT * DOT; index++) {
    // Measured from the centre of the pixel, hence the 0.5, so that the dot is symmetric.
    const fromMiddle = Math.hypot((index % DOT) + 0.5 - DOT / 2, Math.floor(index / DOT) + 0.5 - DOT / 2);
    // Only alpha fades: full up to 6 pixels from the middle and 0 from 8 on. At a distance of 7 it
    // is 255 * 0.5, stored as 127.
    pixels[index * 4 + 3] = 255 * Math.min(1, Math.max(0, (DOT / 2 - fromMiddle) / 2));
  }
  const texture = new DataTexture(pixels, DOT, DOT);
  // A data texture samples the nearest pixel by default, which would show the 16 steps on a large
  // point.
  texture.magFilter = texture.minFilter = LinearFilter;
  texture.needsUpdate = true;
  return texture;
}
