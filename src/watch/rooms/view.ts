import type { WatchMediaItem } from "../items/item";
import type { RoomPlayback, TogetherView, WatchRoomView } from "./room";

const LONGEST = 14_400;

/** Where the room stands now, in seconds. */
export function roomPosition({ state, position, updatedAt }: RoomPlayback, now: number): number {
  const from = position > 0 ? position : 0;
  return state === "playing" ? Math.min(LONGEST, from + Math.max(0, now - updatedAt) / 1_000) : from;
}

/** The same for an outside player; 0 where it follows no room. */
export const estimateRoomPosition = ({ playback }: WatchRoomView, now: number): number =>
  playback ? roomPosition(playback, now) : 0;

/** What an outside player is told of the item that it plays. */
export function roomViewOf(item: WatchMediaItem, { filmId, playback }: TogetherView): WatchRoomView {
  const { id, providerId, mediaId = "", canonicalUrl, url, kind } = item;
  const currentMedia = { id, platform: providerId, mediaId, canonicalUrl: canonicalUrl || url, kind };
  return id === filmId ? { currentMedia, playback } : { currentMedia };
}
