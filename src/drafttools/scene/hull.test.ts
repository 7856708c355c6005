/*
 * Checks silhouetteHull by counting its cells and the face and vertex lines in its OBJ text, then
 * by following a single cell through to its exact output.
 */
import { expect, test } from "vitest";
import { silhouetteHull } from "./hull";

const mask = (n: number, isDark: (row: number, column: number) => boolean): number[] =>
  Array.from({ length: n * n }, (_, cell) => Number(isDark(Math.floor(cell / n), cell % n)));
const all = mask(20, () => true);

// Full shadows fill 20³ = 8,000 cells with a skin of 6 × 20² = 2,400 faces. A single dark cell in
// front leaves a bar of 20 cells: 4 × 20 sides and 2 ends make 82.
test.each([
  ["three full shadows", all, 8_000, 2_400],
  ["none in front", mask(20, () => false), 0, 0],
  ["one line in front", mask(20, (row, column) => row === 3 && column === 5), 20, 82],
])("%s give a body of so many cells, and only its skin", (_, front, voxels, faces) => {
  const hull = silhouetteHull(front, all, all, 20);
  const lines = hull.obj.split("\n");
  expect(hull.voxels).toBe(voxels);
  expect(lines.filter((line) => line.startsWith("f "))).toHaveLength(faces);
  // Faces share no vertices; each writes its own four.
  expect(lines.filter((line) => line.startsWith("v "))).toHaveLength(faces * 4);
});

test("a cell lies where its three shadows cross, and its faces look outwards", () => {
  // From the front it is seen at the right above, from above at the front, from the side at the front above.
  const hull = silhouetteHull(
    mask(2, (y, x) => y === 0 && x === 1),
    mask(2, (z, x) => z === 1 && x === 1),
    mask(2, (z, y) => z === 1 && y === 0),
    2,
  );
  const lines = hull.obj.split("\n");
  expect(hull.voxels).toBe(1);
  expect(lines.slice(0, 6)).toEqual([
    "# ZORVA local approximate silhouette reconstruction",
    "v 1 0 1",
    "v 1 0 2",
    "v 1 1 2",
    "v 1 1 1",
    "f 1 2 3 4",
  ]);
  // Six faces of four vertices end at 24. The empty string comes from the final line break.
  expect(lines.slice(-2)).toEqual(["f 21 22 23 24", ""]);
  expect(() => silhouetteHull([1], [1], [1, 1], 1)).toThrow("invalid mask");
});
