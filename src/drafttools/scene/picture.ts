import { holdUrl } from "../../media/files/objectUrl";
import type { Source } from "./drawing";

const MAX_PIXELS = 16_000_000;

/**
 * Loads a picture. Its size is known then, but nothing is decoded yet: a small file can hold a picture that no phone
 * has room for.
 */
export async function loadPicture(file: Blob): Promise<HTMLImageElement> {
  const { url, letGo } = holdUrl(file);
  const picture = new Image();
  try {
    await new Promise((resolve, reject) => {
      picture.onload = resolve;
      picture.onerror = reject;
      picture.src = url;
    });
    return picture;
  } finally {
    letGo();
  }
}

/** Decodes a picture no larger than it is needed, so that it can be drawn at each move of a finger. */
export async function openPicture(file: Blob, mostWidth: number, mostHeight: number): Promise<Source> {
  const picture = await loadPicture(file);
  const { naturalWidth: width, naturalHeight: height } = picture;
  if (width * height > MAX_PIXELS) throw new Error("too-large");
  const scale = Math.min(1, mostWidth / width, mostHeight / height);
  const image = await createImageBitmap(picture, {
    resizeWidth: Math.max(1, Math.round(width * scale)),
    resizeHeight: Math.max(1, Math.round(height * scale)),
    resizeQuality: "high",
  });
  return { image, width: image.width, height: image.height };
}
