/*
 * Draws the picture with its edit and layers on a canvas of the output size, encodes that canvas
 * and wraps the bytes, after stripImageMetadata, in a new file.
 */
import { stripImageMetadata } from "../../media/files/prepare/metadata";
import { editOutputSize, type PhotoEdit } from "./edit";
import type { PhotoLayer } from "./layers";
import { contextOf } from "./preview";
import { renderPhotoEdit } from "./render";

const JPEG_QUALITY = 0.93;

/** The edited picture as a new file at its full size. */
export async function exportPhoto(
  file: File,
  picture: ImageBitmap,
  edit: PhotoEdit,
  layers: readonly PhotoLayer[],
): Promise<File> {
  const { w, h } = editOutputSize(picture.width, picture.height, edit);
  const canvas = Object.assign(document.createElement("canvas"), { width: w, height: h });
  renderPhotoEdit(contextOf(canvas), picture, edit, layers, w, h);

  // Whatever is not PNG leaves as JPEG, so "me.webp" becomes "me.jpg".
  const [type, extension] = file.type === "image/png" ? ["image/png", "png"] : ["image/jpeg", "jpg"];
  const encoded = await new Promise<Blob | null>((done) => canvas.toBlob(done, type, JPEG_QUALITY));
  // toBlob reports a failure as null and does not throw by itself.
  if (!encoded) throw new Error("not encoded");
  const bytes = new Uint8Array(await encoded.arrayBuffer());
  const name = `${file.name.replace(/\.[^.]*$/, "")}.${extension}`;
  return new File([stripImageMetadata(bytes) ?? bytes], name, { type });
}
