/*
 * Makes the files that the walks pick in the tools, as objects of name, type and bytes named after
 * SECRET. Sound is computed here frame by frame, pictures are drawn on a canvas inside the given
 * page and come back as data URLs for pngFile to decode, and films are read from disk. The drawn
 * shapes and levels are fixed, so tests can count on exact results.
 */
import { readFile } from "node:fs/promises";
import type { Page } from "playwright";
import { writeWav } from "../../src/media/sound/wav";
import { type PickedFile, SECRET } from "./walk";

/** A recording of so many seconds. `level` says how loud it is at a second, from 0 to 1. */
export function recording(seconds: number, level: (second: number) => number = () => 0.3, rate = 8_000): PickedFile {
  // The frame number divided by 6 gives a tone of about 212 Hz at 8000 frames a second. The level
  // is asked per frame, in seconds, and 32,767 is the top of a signed 16-bit sample, so a level
  // above 1 asks for more than that range holds.
  const wave = (frame: number) => Math.sin(frame / 6) * level(frame / rate) * 32_767;
  return {
    name: `${SECRET}.wav`,
    mimeType: "audio/wav",
    buffer: Buffer.from(writeWav(rate, 1, seconds * rate, wave)),
  };
}

/** A dim evening. */
export async function photo(page: Page, width = 600, height = 400): Promise<PickedFile> {
  // The function runs in the browser and can't see this module's variables, so the size is passed
  // in as an argument and the picture comes back as a string.
  const address = await page.evaluate(
    ([width, height]) => {
      const canvas = Object.assign(document.createElement("canvas"), { width, height });
      const surface = canvas.getContext("2d") as CanvasRenderingContext2D;
      const sky = surface.createLinearGradient(0, 0, 0, height);
      for (const [place, color] of [
        [0, "#1c2a44"],
        [0.6, "#7a4a3a"],
        [1, "#14141c"],
      ] as const)
        sky.addColorStop(place, color);
      surface.fillStyle = sky;
      surface.fillRect(0, 0, width, height);
      surface.fillStyle = "#a08060";
      // 7 is more than 2π, so the arc closes into a full disc. At the default size it is centred
      // on 420, 200 with a radius of 40.
      surface.arc(width * 0.7, height * 0.5, height * 0.1, 0, 7);
      surface.fill();
      return canvas.toDataURL("image/png");
    },
    [width, height] as const,
  );
  return pngFile(address);
}

/** A note, printed in capitals with clear gaps. */
export async function print(page: Page, ...lines: string[]): Promise<PickedFile> {
  const address = await page.evaluate((lines) => {
    const canvas = Object.assign(document.createElement("canvas"), { width: 600, height: 400 });
    const surface = canvas.getContext("2d") as CanvasRenderingContext2D;
    surface.fillStyle = "#f2ead8";
    surface.fillRect(0, 0, 600, 400);
    surface.fillStyle = "#222";
    surface.font = "bold 64px sans-serif";
    surface.textAlign = "left";
    // Baselines lie at 120, 240 and 360, so three lines fit on the sheet and a fourth, at 480,
    // would fall below its edge. Doubled spaces widen the gaps between words.
    for (const [at, line] of lines.entries()) surface.fillText(line.replaceAll(" ", "  "), 50, 120 + at * 120);
    return canvas.toDataURL("image/png");
  }, lines);
  return pngFile(address);
}

/** A dark square of half the width in the middle of a white sheet. */
export async function shadow(page: Page): Promise<PickedFile> {
  const address = await page.evaluate(() => {
    const canvas = Object.assign(document.createElement("canvas"), { width: 400, height: 400 });
    const surface = canvas.getContext("2d") as CanvasRenderingContext2D;
    surface.fillStyle = "#fff";
    surface.fillRect(0, 0, 400, 400);
    surface.fillStyle = "#222";
    // Runs from 100 to 300 on both axes, so it is centred and covers a quarter of the sheet's
    // area.
    surface.fillRect(100, 100, 200, 200);
    return canvas.toDataURL("image/png");
  });
  return pngFile(address);
}

/** A minute of the town. */
export async function film(name: "harbour" | "rooftop" | "souk"): Promise<PickedFile> {
  // The path is relative to the working directory, so the tests have to be started from the folder
  // that holds dev.
  return { name: `${SECRET}.webm`, mimeType: "video/webm", buffer: await readFile(`dev/films/${name}.webm`) };
}

function pngFile(address: string): PickedFile {
  // A data URL has its header before the first comma and the base64 bytes after it.
  const buffer = Buffer.from(address.slice(address.indexOf(",") + 1), "base64");
  return { name: `${SECRET}.png`, mimeType: "image/png", buffer };
}
