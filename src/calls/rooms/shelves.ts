import type { RoomListItem } from "./view";

/** The shelves of the room list, in their order. */
export const ROOM_SHELVES = [
  ["active", "النشطة"],
  ["public", "العامة"],
  ["private", "الخاصة"],
] as const;
export type RoomShelf = (typeof ROOM_SHELVES)[number][0];

export function roomOnShelf({ privacy, count }: Pick<RoomListItem, "privacy" | "count">, shelf: RoomShelf): boolean {
  if (shelf === "active") return count > 0;
  return (privacy === "public") === (shelf === "public");
}
