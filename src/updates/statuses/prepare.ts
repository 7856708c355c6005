import { shrinkImageToJpeg } from "../../media/files/prepare/image";
import { stripFileMetadata } from "../../media/files/prepare/metadata";
import { STATUS_FILM_MAX_S } from "./status";

export const STATUS_FILE_MAX = 16 * 1024 * 1024;
const PICTURE_EDGE = 1_440;
/** Cameras end a film of thirty seconds a little late. */
const STATUS_VIDEO_MAX_S = STATUS_FILM_MAX_S + 1;

/** A chosen photo or film as it will be posted. Fails in words for the person. */
export async function prepareStatusFile(file: File): Promise<File> {
  if (file.type.startsWith("image/")) {
    const picture = await shrinkStatusImage(file);
    if (picture.size > STATUS_FILE_MAX) throw new Error("الصورة كبيرة جداً.");
    return picture;
  }
  if (!file.type.startsWith("video/")) throw new Error("اختر صورة أو فيديو.");
  if (file.size > STATUS_FILE_MAX) throw new Error("الفيديو كبير. اختر فيديو أقل من ١٦ ميغابايت.");
  if ((await videoDuration(file)) > STATUS_VIDEO_MAX_S)
    throw new Error(`الفيديو أطول من ${STATUS_FILM_MAX_S} ثانية. اقصّه ثم أعد المحاولة.`);
  return file;
}

/** The picture small, and without the place and the camera that it was taken with. A GIF would lose its motion. */
export async function shrinkStatusImage(file: File): Promise<File> {
  if (!file.type.startsWith("image/") || file.type === "image/gif") return file;
  const jpeg = await shrinkImageToJpeg(file, PICTURE_EDGE).catch(() => undefined);
  const shrunk = jpeg && new File([jpeg], `${file.name.replace(/\.[^.]*$/, "")}.jpg`, { type: "image/jpeg" });
  if (shrunk && shrunk.size < file.size) return shrunk;
  const clean = (await stripFileMetadata(file)) ?? shrunk;
  if (!clean) throw new Error("تعذر فتح هذه الصورة. اختر صورة أخرى.");
  return clean;
}

/** In seconds; 0 where the file doesn't tell. */
export function videoDuration(file: File): Promise<number> {
  const film = document.createElement("video");
  const url = URL.createObjectURL(file);
  return new Promise<number>((resolve) => {
    film.preload = "metadata";
    film.onloadedmetadata = () => resolve(Number.isFinite(film.duration) ? film.duration : 0);
    film.onerror = () => resolve(0);
    film.src = url;
  }).finally(() => {
    film.removeAttribute("src");
    URL.revokeObjectURL(url);
  });
}
