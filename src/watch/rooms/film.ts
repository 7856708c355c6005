import { itemFromLink, type WatchMediaItem } from "../items/item";
import { capsWith } from "../links/caps";
import { givenTitle } from "../links/providers";
import type { RoomMedia } from "./room";

interface Options {
  /** the file that somebody uploaded */
  load(fileId: string): Promise<Blob>;
  /** Links are told apart rightly once this is done. */
  detect(): Promise<unknown>;
}

export const linkOf = ({ canonicalUrl, url }: Pick<WatchMediaItem, "canonicalUrl" | "url">) => canonicalUrl || url;

/** Whether somebody here has put on just what the room plays. */
export function isRoomFilm(item: WatchMediaItem, { id, url }: RoomMedia): boolean {
  if (!url) return item.id === id;
  const link = linkOf(item);
  return link === url || link === linkOf(itemFromLink(url) ?? { canonicalUrl: "", url });
}

/** Makes what plays the room's medium on this phone; nothing where its link is refused. */
export async function fetchRoomFilm(media: RoomMedia, options: Options): Promise<WatchMediaItem | undefined> {
  const { id, fileId, url = "", title = "" } = media;
  if (fileId) return uploadedFilm(media, await options.load(fileId));
  await options.detect();
  const item = itemFromLink(url);
  return item ? { ...item, id, title: givenTitle(title) } : undefined;
}

const uploadedFilm = ({ id, title = "" }: RoomMedia, file: Blob): WatchMediaItem => ({
  id,
  url: "",
  canonicalUrl: "",
  providerId: "device",
  providerName: "فيديو الغرفة",
  kind: "video",
  mode: "native",
  sync: "full",
  caps: capsWith("play", "seek", "volume", "fullscreen", "gestures"),
  engine: "html5",
  playable: true,
  title,
  thumb: "",
  author: "",
  duration: 0,
  status: "فيديو رفعه صاحب الغرفة؛ يتزامن تشغيله مع الجميع.",
  local: { name: title || "video", size: 0, objectUrl: URL.createObjectURL(file) },
});
