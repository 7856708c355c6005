import { ATTACHMENT_SIZE_LIMIT, normalizeFileType } from "../../media/files/kinds";
import type { PrepareOptions } from "../../media/files/prepare/options";
import { formatBytes } from "../../settings/language/format";
import type { UploadQuality } from "../../settings/media/choices";

/** Pictures that can be changed on the way: made smaller, rid of their metadata, edited. */
export const EDITABLE_IMAGE_TYPES = new Set(["image/jpeg", "image/png", "image/webp"]);

export interface SendWishes {
  caption: string;
  quality: UploadQuality;
  stripLocation: boolean;
}

/** Why a file can't be sent; empty when it can. */
export function refusalOf({ size }: File): string {
  if (size > ATTACHMENT_SIZE_LIMIT)
    return `الحد الأعلى للمرفق ${formatBytes(ATTACHMENT_SIZE_LIMIT)}، وهذا الملف ${formatBytes(size)}.`;
  return size === 0 ? "الملف فارغ." : "";
}

export function withKnownType(file: File): File {
  const named = normalizeFileType(file);
  // Some apps call a photo so. Unknown, it would go out with its place, and nobody would have been asked.
  const type = named === "image/jpg" ? "image/jpeg" : named;
  return type === file.type ? file : new File([file], file.name, { type, lastModified: file.lastModified });
}

export function prepareOptionsFor({ type }: File, wishes: SendWishes): PrepareOptions | undefined {
  if (!EDITABLE_IMAGE_TYPES.has(type)) return undefined;
  const { quality, stripLocation } = wishes;
  return { quality: type === "image/jpeg" ? quality : "original", stripLocation };
}
