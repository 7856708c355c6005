/*
 * Loads the library's pictures and thumbnails from the running server and compares size, weight
 * and brightness with what the library promises. Plain colours and live walls have no files and
 * are left out.
 */
import { expect, test } from "vitest";
import { DARK_BELOW, relativeLuminance } from "../themes/colors";
import { WALL_LIBRARY } from "./walls";

const pictures = WALL_LIBRARY.filter(({ color, live }) => !color && !live);

async function load(path: string) {
  const blob = await (await fetch(path)).blob();
  const { width, height } = await createImageBitmap(blob);
  return { blob, size: `${width} × ${height}` };
}

/**
 * Shrinks the picture to a single pixel, so its averaged colour can be held against the same limit
 * that plain colours use.
 */
async function isDark(picture: Blob): Promise<boolean> {
  const context = new OffscreenCanvas(1, 1).getContext("2d");
  if (!context) throw new Error("no canvas");
  context.drawImage(await createImageBitmap(picture, { resizeWidth: 1, resizeHeight: 1, resizeQuality: "high" }), 0, 0);
  const [red = 0, green = 0, blue = 0] = context.getImageData(0, 0, 1, 1).data;
  // A channel below 16 needs the leading zero: 5 must become "05", or the hex colour would be too
  // short.
  const hex = [red, green, blue].map((channel) => channel.toString(16).padStart(2, "0")).join("");
  return relativeLuminance(`#${hex}`) < DARK_BELOW;
}

test("every wallpaper has its picture, light to load and as dark as the library says", async () => {
  // Faults are collected as texts and passed checks as false, so one run names every bad picture
  // instead of stopping at the first.
  const wrong = await Promise.all(
    pictures.map(async ({ id, dark }) => {
      const [wall, thumbnail] = await Promise.all([load(`/walls/${id}.webp`), load(`/walls/t/${id}.webp`)]);
      return [
        wall.size !== "1080 × 2160" && `${id} is ${wall.size}`,
        thumbnail.size !== "108 × 192" && `the thumbnail of ${id} is ${thumbnail.size}`,
        wall.blob.size >= 60_000 && `${id} weighs ${wall.blob.size}`,
        thumbnail.blob.size >= 4_000 && `the thumbnail of ${id} weighs ${thumbnail.blob.size}`,
        (await isDark(thumbnail.blob)) !== dark && `${id} is ${dark ? "not dark" : "dark"}`,
      ];
    }),
  );
  expect(wrong.flat().filter(Boolean)).toEqual([]);
});
