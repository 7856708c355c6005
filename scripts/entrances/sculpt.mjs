// Sculpting with distances: a form is a function that tells how far a place is from its surface, negative inside.
// Soft unions melt forms into each other like clay; `sculpt` covers the result with a mesh.
import { BufferAttribute, BufferGeometry } from "three";

const { sqrt, hypot, max, min, abs } = Math;

/**
 * A close guess at the distance, exact when the three radii are equal: with radius 2 and a place 3
 * away, 1.5 * 0.5 / 0.75 = 1. In the very middle the division would be 0 / 0, so the smallest
 * radius is given instead.
 */
export const ellipsoid = ([cx, cy, cz], [rx, ry, rz]) => {
  return (x, y, z) => {
    const px = (x - cx) / rx;
    const py = (y - cy) / ry;
    const pz = (z - cz) / rz;
    const near = hypot(px, py, pz);
    const slope = hypot(px / rx, py / ry, pz / rz);
    return slope < 1e-9 ? -min(rx, ry, rz) : (near * (near - 1)) / slope;
  };
};

/** A limb from one ball to another. */
export const limb = ([ax, ay, az], ra, [bx, by, bz], rb) => {
  // The two middles must differ, or `il2` becomes infinite. What does not depend on the place is
  // worked out once here, since `sculpt` asks for very many places.
  const [dx, dy, dz] = [bx - ax, by - ay, bz - az];
  const length2 = dx * dx + dy * dy + dz * dz;
  const rr = ra - rb;
  const a2 = length2 - rr * rr;
  const il2 = 1 / length2;
  return (x, y, z) => {
    // `x2`, `y2` and `z2` are squares of the distance from the axis and along it from either ball,
    // all multiplied by `length2` squared; one `il2` after the root takes that out again.
    const [px, py, pz] = [x - ax, y - ay, z - az];
    const along = px * dx + py * dy + pz * dz;
    const zz = along - length2;
    const qx = px * length2 - dx * along;
    const qy = py * length2 - dy * along;
    const qz = pz * length2 - dz * along;
    const x2 = qx * qx + qy * qy + qz * qz;
    const y2 = along * along * length2;
    const z2 = zz * zz * length2;
    const k = Math.sign(rr) * rr * rr * x2;
    // Beyond the far ball, then before the near one, the nearest surface is that ball; in between
    // it is the side of the cone. For radius 0.5 from 0 to 2 along x, a place at 1, 1, 0 gives 4 *
    // 0.25 - 0.5 = 0.5.
    if (Math.sign(zz) * a2 * z2 > k) return sqrt(x2 + z2) * il2 - rb;
    if (Math.sign(along) * a2 * y2 < k) return sqrt(x2 + y2) * il2 - ra;
    return (sqrt(x2 * a2 * il2) + along * rr) * il2 - ra;
  };
};

/** A chain of limbs through balls `[x, y, z, radius]`. */
export const limbs = (...balls) =>
  balls.slice(1).map((ball, i) => limb(balls[i].slice(0, 3), balls[i][3], ball.slice(0, 3), ball[3]));

/**
 * The smaller of two distances, lowered where they are within `k` of each other: by `k` / 4 when
 * equal, by nothing once they differ by `k`. `k` must be above 0.
 */
const soft = (a, b, k) => {
  const h = max(k - abs(a - b), 0) / k;
  return min(a, b) - (h * h * k) / 4;
};

/**
 * Starting at infinity passes the first form through unchanged. Where more than two forms are
 * within `k`, their order changes the result slightly.
 */
export const melt =
  (k, ...forms) =>
  (x, y, z) =>
    forms.reduce((near, form) => soft(near, form(x, y, z), k), Number.POSITIVE_INFINITY);

/**
 * Cutting is melting turned inside out: with the sign of the form flipped, the tool is added to
 * the outside. Tools are given as solid forms, and what lies within them goes.
 */
export const carve =
  (k, form, ...tools) =>
  (x, y, z) =>
    tools.reduce((near, tool) => -soft(-near, tool(x, y, z), k), form(x, y, z));

/** The same on both sides of x = 0. */
export const mirrored = (form) => (x, y, z) => form(abs(x), y, z);

/** Covers the form with a mesh of about `step` wide faces. */
export function sculpt(form, from, to, step) {
  // Lays a grid over the box, sets one corner in each cell that the surface passes through, and
  // joins the corners of the four cells around each crossed grid line. The box is rounded up to
  // whole steps: 2.25 at 0.04 makes 57 steps and 58 places.
  const n = from.map((low, axis) => Math.ceil((to[axis] - low) / step) + 1);
  const [nx, ny, nz] = n;
  const at = (i, j, k) => i + nx * (j + ny * k);
  const field = new Float32Array(nx * ny * nz);
  for (let k = 0; k < nz; k++)
    for (let j = 0; j < ny; j++)
      for (let i = 0; i < nx; i++)
        field[at(i, j, k)] = form(from[0] + i * step, from[1] + j * step, from[2] + k * step);

  // -1 stands for a cell without surface. The faces below do not meet it, since they ask for cells
  // around a crossed line, and those have a corner.
  const corner = new Int32Array(nx * ny * nz).fill(-1);
  const places = [];
  for (let k = 0; k < nz - 1; k++)
    for (let j = 0; j < ny - 1; j++)
      for (let i = 0; i < nx - 1; i++) {
        let crossings = 0;
        const sum = [0, 0, 0];
        // The corners of a cell are numbered by bits, 1 for x, 2 for y, 4 for z: corner 5 is one
        // step on in x and z.
        for (const [a, b] of CELL_EDGES) {
          const one = field[at(i + (a & 1), j + ((a >> 1) & 1), k + (a >> 2))];
          const other = field[at(i + (b & 1), j + ((b >> 1) & 1), k + (b >> 2))];
          // Zero counts as outside, here and below, so the two ends differ in value wherever there
          // is a crossing and the division is sound.
          if (one < 0 === other < 0) continue;
          crossings++;
          // Where the distance passes zero: from -0.01 to 0.03 it is a quarter of the way.
          const share = one / (one - other);
          for (let axis = 0; axis < 3; axis++) {
            const start = (a >> axis) & 1;
            sum[axis] += start + (((b >> axis) & 1) - start) * share;
          }
        }
        if (crossings === 0) continue;
        // Taken before the push, so it is the number of the corner about to be added.
        corner[at(i, j, k)] = places.length / 3;
        places.push(
          from[0] + (i + sum[0] / crossings) * step,
          from[1] + (j + sum[1] / crossings) * step,
          from[2] + (k + sum[2] / crossings) * step,
        );
      }

  const faces = [];
  // Turns the face round by which end of the line is inside, so that it looks outwards.
  const quad = (inside, a, b, c, d) => {
    if (inside) faces.push(a, b, c, a, c, d);
    else faces.push(a, c, b, a, d, c);
  };
  // Starts at 1 and stops one early, because a line needs cells on all four sides. Surface on the
  // rim of the box gets no faces.
  for (let k = 1; k < nz - 1; k++)
    for (let j = 1; j < ny - 1; j++)
      for (let i = 1; i < nx - 1; i++) {
        const here = field[at(i, j, k)] < 0;
        const c = (di, dj, dk) => corner[at(i - di, j - dj, k - dk)];
        if (here !== field[at(i + 1, j, k)] < 0) quad(here, c(0, 1, 1), c(0, 0, 1), c(0, 0, 0), c(0, 1, 0));
        if (here !== field[at(i, j + 1, k)] < 0) quad(here, c(1, 0, 1), c(1, 0, 0), c(0, 0, 0), c(0, 0, 1));
        if (here !== field[at(i, j, k + 1)] < 0) quad(here, c(1, 1, 0), c(0, 1, 0), c(0, 0, 0), c(1, 0, 0));
      }

  const normals = [];
  // Two rounds pull the corner onto the form, and the third only takes the slope, so the normal
  // belongs to the final place.
  for (let i = 0; i < places.length; i += 3) {
    let slope = [0, 0, 1];
    for (let round = 0; round < 3; round++) {
      const [x, y, z] = places.slice(i, i + 3);
      slope = slopeOf(form, x, y, z, step / 4);
      if (round === 2) break;
      // At most one step at a time, and 0.8 of the way: where the distance is true, two rounds
      // leave 0.04 of the error.
      const away = max(-step, min(step, form(x, y, z)));
      for (let axis = 0; axis < 3; axis++) places[i + axis] -= 0.8 * away * slope[axis];
    }
    normals.push(...slope);
  }

  const geometry = new BufferGeometry();
  geometry.setAttribute("position", new BufferAttribute(new Float32Array(places), 3));
  geometry.setAttribute("normal", new BufferAttribute(new Float32Array(normals), 3));
  geometry.setIndex(faces);
  return geometry;
}

/**
 * The 12 edges of a cell, from the lower corner to the one with one more bit: corner 1 gives `[1,
 * 3]` and `[1, 5]`.
 */
const CELL_EDGES = [0, 1, 2, 3, 4, 5, 6, 7].flatMap((a) =>
  [1, 2, 4].filter((bit) => !(a & bit)).map((bit) => [a, a | bit]),
);

/**
 * Asks the form on both sides along each axis, six times in all. `|| 1` keeps a flat spot at zero
 * instead of dividing by it.
 */
function slopeOf(form, x, y, z, e) {
  const slope = [
    form(x + e, y, z) - form(x - e, y, z),
    form(x, y + e, z) - form(x, y - e, z),
    form(x, y, z + e) - form(x, y, z - e),
  ];
  const length = hypot(...slope) || 1;
  return slope.map((part) => part / length);
}
