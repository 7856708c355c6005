/*
 * Stands in for a phone's camera and its code reader. `showToCamera` replaces `getUserMedia` with
 * a stream from a canvas that shows the given picture. `readCode` turns a picture into pixels for
 * `window.readCode`, whose script is loaded at first use, and `PhoneBarcodeDetector` wraps the
 * answer as a detector would.
 */
import type { BarcodeDetector } from "../../src/core/people/scan";

const SIZE = { width: 640, height: 480 };
const FRAME_MS = 200;

declare global {
  interface Window {
    /** of `codes.ts`, once it is there */
    readCode?(picture: ImageData): string | undefined;
  }
}

/** Holds a picture in front of the camera, which sees the browser's own test pattern until then. */
export async function showToCamera(address: string): Promise<void> {
  const picture = new Image();
  picture.src = address;
  // A picture that can't be loaded rejects here, before the camera is changed.
  await picture.decode();
  // The picture becomes a square of 384, placed 128 from the left and 48 from the top.
  const side = SIZE.height * 0.8;
  navigator.mediaDevices.getUserMedia = async () => {
    const canvas = Object.assign(document.createElement("canvas"), SIZE);
    const context = canvas.getContext("2d") as CanvasRenderingContext2D;
    const film = canvas.captureStream();
    // The stream takes a new frame when the canvas is painted, so painting goes on until its
    // tracks have ended.
    const timer = setInterval(() => {
      if (!film.active) return clearInterval(timer);
      context.fillStyle = "#4a3423";
      context.fillRect(0, 0, SIZE.width, SIZE.height);
      context.drawImage(picture, (SIZE.width - side) / 2, (SIZE.height - side) / 2, side, side);
    }, FRAME_MS);
    return film;
  };
}

/** What the code in a picture says. */
export async function readCode(source: ImageBitmapSource): Promise<string | undefined> {
  if (!window.readCode) await loadReader();
  const picture = await createImageBitmap(source);
  const canvas = new OffscreenCanvas(picture.width, picture.height);
  const context = canvas.getContext("2d") as OffscreenCanvasRenderingContext2D;
  context.drawImage(picture, 0, 0);
  return window.readCode?.(context.getImageData(0, 0, canvas.width, canvas.height));
}

/** Web views have it, browsers on a computer don't. */
export class PhoneBarcodeDetector implements BarcodeDetector {
  async detect(source: ImageBitmapSource): Promise<{ rawValue: string }[]> {
    const rawValue = await readCode(source);
    return rawValue ? [{ rawValue }] : [];
  }
}

const loadReader = () =>
  new Promise((resolve, reject) => {
    const script = Object.assign(document.createElement("script"), { src: "/dev/codes.js" });
    // A script's load event comes after it has run, so `window.readCode` can be used then.
    script.onload = resolve;
    script.onerror = reject;
    document.head.append(script);
  });
