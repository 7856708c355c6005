import { cdp } from "vitest/browser";
import type { Point } from "./layers";

// What the tests of the photo editor share: pictures, and a finger.

/** A picture of coloured stripes and dots, which looks different everywhere. */
export function pattern(width: number, height: number): HTMLCanvasElement {
  const canvas = Object.assign(document.createElement("canvas"), { width, height });
  const context = canvas.getContext("2d");
  for (let index = 0; context && index < 400; index++) {
    context.fillStyle = `hsl(${index * 47} 80% ${20 + (index % 60)}%)`;
    if (index < 20) context.fillRect(0, (index * height) / 20, width, height / 20);
    else context.fillRect(((index * 37) % 100) * (width / 100), ((index * 61) % 100) * (height / 100), 40, 30);
  }
  return canvas;
}

export function encoded(canvas: HTMLCanvasElement, type = "image/png", quality = 1): Promise<Blob> {
  return new Promise((done, fail) =>
    canvas.toBlob((blob) => (blob ? done(blob) : fail(new Error("not encoded"))), type, quality),
  );
}

/** The pixels of a picture, drawn to a size of its own or a given one. */
export async function pixelsOf(picture: HTMLCanvasElement | Blob, width?: number, height?: number): Promise<ImageData> {
  const source = picture instanceof Blob ? await createImageBitmap(picture) : picture;
  const [w, h] = [width ?? source.width, height ?? source.height];
  const context = new OffscreenCanvas(w, h).getContext("2d", { willReadFrequently: true });
  if (!context) throw new Error("no canvas");
  context.imageSmoothingQuality = "high";
  context.drawImage(source, 0, 0, w, h);
  return context.getImageData(0, 0, w, h);
}

export async function digestOf(data: BufferSource): Promise<string> {
  const digest = new Uint8Array(await crypto.subtle.digest("SHA-256", data));
  return Array.from(digest, (byte) => byte.toString(16).padStart(2, "0")).join("");
}

/** The next frame has been drawn. */
export const frame = () => new Promise((done) => requestAnimationFrame(() => requestAnimationFrame(done)));

/** A finger on the screen itself, which the browser may take for scrolling too. */
export async function touch(element: Element, ...[first, ...others]: Point[]): Promise<void> {
  // The page of a test is drawn to fit into another.
  const scale = (frameElement?.getBoundingClientRect().width ?? innerWidth) / innerWidth;
  const { left, top, width, height } = element.getBoundingClientRect();
  const send = (type: "touchStart" | "touchMove" | "touchEnd", at?: Point) => {
    const touchPoints = at ? [{ x: (left + at[0] * width) * scale, y: (top + at[1] * height) * scale }] : [];
    return cdp().send("Input.dispatchTouchEvent", { type, touchPoints });
  };
  await send("touchStart", first);
  for (const point of others) await send("touchMove", point);
  await send("touchEnd");
  await frame();
}
