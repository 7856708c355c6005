/*
 * Draws a picture, whatever its shape, onto a small square canvas and reads each canvas pixel as
 * one cell: 1 where it is dark and opaque enough, 0 elsewhere. Cells run row by row from the top
 * left.
 */
import { MASK_SIZE, type Mask } from "./hull";
import { loadPicture } from "./picture";

const MAX_SIDE = 4_096;

/** Where a picture is dark, in few cells. */
export async function readMask(file: Blob): Promise<Mask> {
  const picture = await loadPicture(file);
  // This has to come before drawImage, as drawing makes the browser decode the picture.
  if (Math.max(picture.naturalWidth, picture.naturalHeight) > MAX_SIDE) throw new Error("image dimensions");
  const canvas = Object.assign(document.createElement("canvas"), { width: MASK_SIZE, height: MASK_SIZE });
  const surface = canvas.getContext("2d", { willReadFrequently: true });
  if (!surface) throw new Error("canvas");
  surface.drawImage(picture, 0, 0, MASK_SIZE, MASK_SIZE);
  const { data } = surface.getImageData(0, 0, MASK_SIZE, MASK_SIZE);
  return Uint8Array.from({ length: MASK_SIZE ** 2 }, (_, cell) => {
    const [red = 0, green = 0, blue = 0, alpha = 0] = data.subarray(cell * 4, cell * 4 + 4);
    return Number(alpha > 96 && red + green + blue < 384);
  });
}
