import { imageSendPlan, worthRecompressing } from "../../../settings/media/presets";
import { readPrefs } from "../../../settings/prefs/prefs";
import { stripFileMetadata } from "./metadata";
import type { PrepareOptions } from "./options";

const SHRUNK_MAX_BYTES = 1_400 * 1024;
const SHRUNK_QUALITIES = [0.82, 0.65, 0.5];

/** The file as it goes to the server: a photo smaller where that is worth it, and without its metadata where asked. */
export async function prepareImageForUpload(file: File, options: PrepareOptions = {}): Promise<File> {
  const quality = options.quality ?? readPrefs().uploadQuality;
  const isJpeg = file.type === "image/jpeg";
  const smaller = isJpeg && quality !== "original" ? await recompressed(file, quality) : undefined;
  const best = smaller ?? file;
  const canStrip = isJpeg || file.type === "image/png" || file.type === "image/webp";
  if (options.stripLocation !== true || !canStrip) return best;
  const stripped = await stripFileMetadata(best);
  if (!stripped)
    throw new Error(
      "تعذر إزالة بيانات الموقع من هذه الصورة، فلم تُرسل. أزل اختيار «إزالة بيانات الموقع» لإرسالها كما هي.",
    );
  return stripped;
}

/** Nothing when the original is the better one to send. */
async function recompressed(file: File, quality: NonNullable<PrepareOptions["quality"]>): Promise<File | undefined> {
  try {
    const bitmap = await createImageBitmap(file);
    const plan = imageSendPlan(quality, file.type, file.size, bitmap.width, bitmap.height);
    if (!plan.compress) {
      bitmap.close();
      return undefined;
    }
    const jpeg = await encodeJpeg(draw(bitmap, plan.width, plan.height), plan.quality);
    if (!worthRecompressing(file.size, jpeg.size)) return undefined;
    const name = `${file.name.replace(/\.jpe?g$/i, "")}.jpg`;
    return new File([jpeg], name, { type: "image/jpeg", lastModified: file.lastModified });
  } catch {
    // A photo that this phone can't decode goes out as it is.
    return undefined;
  }
}

/** Any picture, or what a film shows now, as a small JPEG. */
export async function shrinkImageToJpeg(image: ImageBitmapSource, maxEdge = 1280): Promise<Blob> {
  const bitmap = await createImageBitmap(image);
  const scale = Math.min(1, maxEdge / Math.max(bitmap.width, bitmap.height));
  const edge = (length: number) => Math.max(1, Math.round(length * scale));
  const canvas = draw(bitmap, edge(bitmap.width), edge(bitmap.height));
  for (const quality of SHRUNK_QUALITIES) {
    const jpeg = await encodeJpeg(canvas, quality);
    if (jpeg.size <= SHRUNK_MAX_BYTES) return jpeg;
  }
  throw new Error("الصورة كبيرة جداً.");
}

/** Lets the bitmap go: a decoded photo takes some fifty megabytes. */
function draw(bitmap: ImageBitmap, width: number, height: number): OffscreenCanvas {
  const canvas = new OffscreenCanvas(width, height);
  const context = canvas.getContext("2d");
  if (!context) throw new Error("no canvas");
  // JPEG knows no transparency: what was clear would turn black.
  context.fillStyle = "#fff";
  context.fillRect(0, 0, width, height);
  context.drawImage(bitmap, 0, 0, width, height);
  bitmap.close();
  return canvas;
}

const encodeJpeg = (canvas: OffscreenCanvas, quality: number) => canvas.convertToBlob({ type: "image/jpeg", quality });
