import { Suspense } from "react";
import { lazyScreen } from "../../ui/lazy";
import { LoadingIndicator } from "../../ui/states";
import type { RoomPlayerProps } from "../rooms/room";

const YouTube = lazyScreen(async () => (await import("./YouTubeRoomPlayer")).YouTubeRoomPlayer);
const TikTok = lazyScreen(async () => (await import("./TikTokRoomPlayer")).TikTokRoomPlayer);
const Instagram = lazyScreen(async () => (await import("./InstagramEmbed")).InstagramEmbed);

/** The official player of the service that the medium comes from. */
export function RoomPlayer(props: RoomPlayerProps) {
  const { platform, id } = props.room.currentMedia ?? {};
  return (
    <Suspense fallback={<LoadingIndicator label="جارٍ تحميل المشغّل…" />}>
      {platform === "youtube" && <YouTube {...props} />}
      {platform === "tiktok" && <TikTok key={id} {...props} />}
      {platform === "instagram" && <Instagram {...props} />}
    </Suspense>
  );
}
