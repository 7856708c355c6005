export const MASK_SIZE = 20;

/** Where a silhouette is filled, with 1 or 0 for each cell, row by row from the top. */
export type Mask = ArrayLike<number>;

export interface Hull {
  voxels: number;
  /** as a Wavefront OBJ file */
  obj: string;
}

type Place = readonly [x: number, y: number, z: number];

/** The neighbour that would hide a face, and the face's corners, counter-clockwise as one sees it from outside. */
const FACES: readonly (readonly [neighbour: Place, ...corners: Place[]])[] = [
  [
    [-1, 0, 0],
    [0, 0, 0],
    [0, 0, 1],
    [0, 1, 1],
    [0, 1, 0],
  ],
  [
    [1, 0, 0],
    [1, 0, 0],
    [1, 1, 0],
    [1, 1, 1],
    [1, 0, 1],
  ],
  [
    [0, -1, 0],
    [0, 0, 0],
    [1, 0, 0],
    [1, 0, 1],
    [0, 0, 1],
  ],
  [
    [0, 1, 0],
    [0, 1, 0],
    [0, 1, 1],
    [1, 1, 1],
    [1, 1, 0],
  ],
  [
    [0, 0, -1],
    [0, 0, 0],
    [0, 1, 0],
    [1, 1, 0],
    [1, 0, 0],
  ],
  [
    [0, 0, 1],
    [0, 0, 1],
    [1, 0, 1],
    [1, 1, 1],
    [0, 1, 1],
  ],
];

/** The largest body that throws these three shadows: seen from the front (x, y), from above (x, z) and from the side (y, z). */
export function silhouetteHull(front: Mask, top: Mask, side: Mask, n: number): Hull {
  if ([front, top, side].some(({ length }) => length !== n * n)) throw new Error("invalid mask");
  const isInside = (at: number) => at >= 0 && at < n;
  const isFilled = ([x, y, z]: Place): boolean =>
    [x, y, z].every(isInside) && Boolean(front[y * n + x] && top[z * n + x] && side[z * n + y]);

  const lines = ["# ZORVA local approximate silhouette reconstruction"];
  let voxels = 0;
  let vertex = 1;
  for (let cell = 0; cell < n ** 3; cell++) {
    const place: Place = [cell % n, Math.floor(cell / n) % n, Math.floor(cell / n ** 2)];
    const beside = ([x, y, z]: Place): Place => [place[0] + x, place[1] + y, place[2] + z];
    if (!isFilled(place)) continue;
    voxels++;
    for (const [neighbour, ...corners] of FACES) {
      if (isFilled(beside(neighbour))) continue;
      for (const corner of corners) lines.push(`v ${beside(corner).join(" ")}`);
      lines.push(`f ${vertex} ${vertex + 1} ${vertex + 2} ${vertex + 3}`);
      vertex += 4;
    }
  }
  return { voxels, obj: `${lines.join("\n")}\n` };
}
