// Draws the wallpapers of the library and their thumbnails into public/walls:
//   node scripts/walls/draw.mjs [--sheet] [id…]
// --sheet puts all thumbnails on one picture, shots/walls.png.
import { mkdirSync, readdirSync, readFileSync, writeFileSync } from "node:fs";
import { chromium } from "playwright";
import { findBrowser } from "../browser.mjs";
import { createPen } from "./pen.mjs";

const FOLDER = "public/walls";
/**
 * Upper bounds in bytes for the packed files. A picture has to come out below them, not just reach
 * them.
 */
const LARGEST = { wall: 60_000, thumbnail: 4_000 };

const drawings = {};
// Each module in the folder has to export walls. Ids must differ between the modules, since a
// later one would replace an earlier one here.
for (const file of readdirSync(new URL("./drawings", import.meta.url)))
  Object.assign(drawings, (await import(`./drawings/${file}`)).walls);

const wishes = process.argv.slice(2).filter((word) => word !== "--sheet");
const wanted = wishes.length > 0 ? wishes : Object.keys(drawings);

const browser = await chromium.launch({ executablePath: findBrowser() });
try {
  mkdirSync(`${FOLDER}/t`, { recursive: true });
  // Four pages share the wanted list. pop takes an id out before the page waits for anything, so
  // no two pages draw the same wall.
  await Promise.all([0, 1, 2, 3].map(drawSome));
  // The sheet reads the thumbnail of every known id from disk, also of those not wished for in
  // this run. So it comes after the drawing, and it fails if one of them is not there yet.
  if (process.argv.includes("--sheet")) await drawSheet();
} finally {
  await browser.close();
}

async function drawSome() {
  const page = await browser.newPage();
  for (let id = wanted.pop(); id; id = wanted.pop()) {
    const { draw, closer = 1, grain = 2 } = drawings[id];
    const pen = createPen(id);
    const svg = pen.finish(draw(pen));
    // Playwright sends encode to the page as source text, so it can't reach anything in this
    // module. What it needs goes in through its one argument.
    const files = await page.evaluate(encode, { svg, closer, grain, largest: LARGEST });
    writeFileSync(`${FOLDER}/${id}.webp`, files.wall.data, "base64");
    writeFileSync(`${FOLDER}/t/${id}.webp`, files.thumbnail.data, "base64");
    console.log(id, files.wall.size, files.wall.quality, files.thumbnail.size, files.thumbnail.quality);
  }
  await page.close();
}

/** Runs in the page. Of a fine pattern the thumbnail shows a part, so many times closer. */
async function encode({ svg, closer, grain, largest }) {
  const image = new Image();
  image.src = URL.createObjectURL(new Blob([svg], { type: "image/svg+xml" }));
  await image.decode();
  const { width, height } = image;
  const wall = canvasOf(width, height, (context) => {
    context.drawImage(image, 0, 0);
    if (grain) addGrain(context, width, height);
  });
  // The part has the 9 to 16 shape of the thumbnail, so nothing is stretched. Of an image 1080
  // wide, closer 2.7 shows the middle 400 by 711.
  const [shownWidth, shownHeight] = [width / closer, ((width / closer) * 16) / 9];
  const thumbnail = canvasOf(108, 192, (context) => {
    context.imageSmoothingQuality = "high";
    context.drawImage(
      wall,
      (width - shownWidth) / 2,
      (height - shownHeight) / 2,
      shownWidth,
      shownHeight,
      0,
      0,
      108,
      192,
    );
  });
  return { wall: await pack(wall, largest.wall), thumbnail: await pack(thumbnail, largest.thumbnail) };

  function canvasOf(width, height, paint) {
    const canvas = new OffscreenCanvas(width, height);
    paint(canvas.getContext("2d"));
    return canvas;
  }
  /** Slow gradients show steps; a little grain hides them. */
  function addGrain(context, width, height) {
    const picture = context.getImageData(0, 0, width, height);
    let state = 1;
    const chance = () => {
      state = (Math.imul(state, 1664525) + 1013904223) | 0;
      // The shift turns the signed state into a whole number of 24 bits, so the division gives 0
      // up to just under 1.
      return (state >>> 8) / 16777216;
    };
    for (let at = 0; at < picture.data.length; at += 4) {
      // The difference of two chances lies between -grain and grain, more often near zero than far
      // from it. The three colour channels get the same noise, so the brightness changes and the
      // tint hardly does.
      const noise = (chance() - chance()) * grain;
      for (const channel of [0, 1, 2]) picture.data[at + channel] += noise;
    }
    context.putImageData(picture, 0, 0);
  }
  async function pack(canvas, limit) {
    // Tries 0.94, 0.90, 0.86 and so on. The first quality that fits is also the best one that
    // fits.
    for (let quality = 0.94; quality > 0.05; quality -= 0.04) {
      const blob = await canvas.convertToBlob({ type: "image/webp", quality });
      if (blob.size >= limit) continue;
      const bytes = new Uint8Array(await blob.arrayBuffer());
      // btoa wants one character per byte. As text, the bytes can be handed from the page back to
      // Node.
      const data = btoa(Array.from(bytes, (byte) => String.fromCharCode(byte)).join(""));
      return { data, size: blob.size, quality: quality.toFixed(2) };
    }
    throw new Error("too large");
  }
}

async function drawSheet() {
  const page = await browser.newPage({ viewport: { width: 1500, height: 900 } });
  const tiles = Object.keys(drawings).map((id) => {
    const data = readFileSync(`${FOLDER}/t/${id}.webp`, "base64");
    return `<figure><img src="data:image/webp;base64,${data}"><figcaption>${id}</figcaption></figure>`;
  });
  await page.setContent(
    `<style>body { display: grid; align-content: start; grid-template-columns: repeat(13, 108px); gap: 6px; background: #777; font: 12px sans-serif } figure { margin: 0 } img { display: block; border-radius: 8px }</style>${tiles.join("")}`,
  );
  await page.screenshot({ path: "shots/walls.png", fullPage: true });
}
