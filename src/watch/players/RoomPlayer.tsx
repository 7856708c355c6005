import { type ComponentType, Suspense } from "react";
import { lazyScreen } from "../../ui/lazy";
import { LoadingIndicator } from "../../ui/states";
import { isRoomService, type RoomPlayerProps, type RoomService } from "../rooms/room";

const TikTok = lazyScreen(async () => (await import("./TikTokRoomPlayer")).TikTokRoomPlayer);

const PLAYERS: Record<RoomService, ComponentType<RoomPlayerProps>> = {
  youtube: lazyScreen(async () => (await import("./YouTubeRoomPlayer")).YouTubeRoomPlayer),
  // Each of its films has a player of its own.
  tiktok: (props) => <TikTok key={props.room.currentMedia?.id} {...props} />,
  instagram: lazyScreen(async () => (await import("./InstagramEmbed")).InstagramEmbed),
};

/** The official player of the service that the medium comes from. */
export function RoomPlayer(props: RoomPlayerProps) {
  const { platform } = props.room.currentMedia ?? {};
  const Player = isRoomService(platform) && PLAYERS[platform];
  return (
    <Suspense fallback={<LoadingIndicator label="جارٍ تحميل المشغّل…" />}>{Player && <Player {...props} />}</Suspense>
  );
}
