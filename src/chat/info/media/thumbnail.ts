const WIDTH = 320;
const QUALITY = 0.74;
const BACKDROP = "#101014";

/** A photo small enough to lie among hundreds; the photo itself where this phone can't decode it. */
export async function mediaThumbnail(photo: Blob): Promise<Blob> {
  try {
    const bitmap = await createImageBitmap(photo, { resizeWidth: WIDTH, resizeQuality: "medium" });
    const canvas = new OffscreenCanvas(bitmap.width, bitmap.height);
    const context = canvas.getContext("2d");
    if (!context) return photo;
    context.fillStyle = BACKDROP;
    context.fillRect(0, 0, canvas.width, canvas.height);
    context.drawImage(bitmap, 0, 0);
    bitmap.close();
    return await canvas.convertToBlob({ type: "image/jpeg", quality: QUALITY });
  } catch {
    return photo;
  }
}
