import type { WatchMediaItem } from "../items/item";
import type { RoomPlayback, TogetherView, WatchRoomView } from "./room";

/** No outside player goes further, in seconds. */
const LONGEST_OUTSIDE = 14_400;

/** Where the room stands now, in seconds. */
export function roomPosition({ state, position, updatedAt }: Omit<RoomPlayback, "sequence">, now: number): number {
  const from = position > 0 ? position : 0;
  return state === "playing" ? from + Math.max(0, now - updatedAt) / 1_000 : from;
}

/** The same for an outside player; 0 where it follows no room. */
export function estimateRoomPosition({ playback }: WatchRoomView, now: number): number {
  const at = playback ? roomPosition(playback, now) : 0;
  return playback?.state === "playing" ? Math.min(LONGEST_OUTSIDE, at) : at;
}

/** How far apart two records are, in seconds. */
export const playbackGap = (one: RoomPlayback, other: RoomPlayback, now: number): number =>
  one.state === other.state ? Math.abs(roomPosition(one, now) - roomPosition(other, now)) : Number.POSITIVE_INFINITY;

/** So much two records may differ that say the same, as far as two clocks can tell. */
export const SAME = 0.3;

/** Takes over what the room says. One's own words that come back, and a better knowledge of the clocks, are no news. */
export function nextPlayback(held: RoomPlayback, heard: RoomPlayback, now: number): RoomPlayback {
  const gap = playbackGap(held, heard, now);
  if (gap > SAME) return heard;
  return gap < 0.05 ? held : { ...heard, sequence: held.sequence };
}

/** What an outside player is told of the item that it plays. */
export function roomViewOf(item: WatchMediaItem, { filmId, playback, isAway }: TogetherView): WatchRoomView {
  const { id, providerId, mediaId = "", canonicalUrl, url, kind } = item;
  const currentMedia = { id, platform: providerId, mediaId, canonicalUrl: canonicalUrl || url, kind };
  return id === filmId ? { currentMedia, playback, isAway } : { currentMedia };
}
