/*
 * Checks the map's arithmetic with plain numbers: places to pixels and back, lengths, and which
 * pictures cover a box at the world's edges.
 */
import { expect, test } from "vitest";
import { clampLatitude, cornerOf, latLonToPixel, metresPerPixel, pixelToLatLon, placeIn, tilesIn } from "./mercator";

const BOX = { width: 320, height: 180 };

test.each([
  [0, 0, 0, 128, 128],
  [85.0511, -180, 1, 0, 0],
  // behind the map's edge lies nothing
  [89, 180, 1, 512, 0],
  [35.5196, 35.7787, 16, 10_056_016, 6_615_763],
])("%d, %d at zoom %d", (latitude, longitude, zoom, x, y) => {
  // At zoom 0 the world is one picture of 256 pixels, so its middle is at 128.
  const found = latLonToPixel(latitude, longitude, zoom);
  expect([Math.round(found.x), Math.round(found.y)]).toEqual([x, y]);
  const back = pixelToLatLon(found.x, found.y, zoom);
  // Latitude 89 comes back as 85.0511, where the map ends.
  expect(back.latitude).toBeCloseTo(clampLatitude(latitude), 6);
  expect(back.longitude).toBeCloseTo(longitude, 6);
});

test("a pixel's length shrinks towards the poles", () => {
  expect(metresPerPixel(0, 16)).toBeCloseTo(2.39, 2);
  expect(metresPerPixel(60, 16)).toBeCloseTo(1.19, 2);
});

test("the world comes again behind the date line, and with it the place", () => {
  const corner = cornerOf({ latitude: 0, longitude: 179.99 }, 10, BOX);
  const tiles = tilesIn(corner, 10, BOX);
  const columns = new Set(tiles.map(({ url }) => Number(url.split("/").at(-2))));
  // Zoom 10 has 1024 columns. The box reaches into column 1024, whose picture is that of column 0.
  expect([...columns]).toEqual([1023, 0]);
  for (const { x, y } of tiles) expect(x > -256 && x <= BOX.width && y > -256 && y <= BOX.height).toBe(true);
  expect(new Set(tiles.map(({ key }) => key)).size).toBe(tiles.length);

  const { x } = placeIn(corner, 10, BOX, { latitude: 0, longitude: -179.99 });
  // The 0.02° across the date line are about 14.6 pixels, not a whole world.
  expect(x).toBeCloseTo(BOX.width / 2 + (0.02 / 360) * 256 * 1024, 0);
});

test("there is nothing above the map's northern edge", () => {
  // The box begins some 87 pixels above the world; row -1 is left out.
  const tiles = tilesIn(cornerOf({ latitude: 85, longitude: 0 }, 3, BOX), 3, BOX);
  expect(tiles.map(({ key }) => key)).toEqual(["3/3/0", "3/4/0"]);
});
