/*
 * Limits for what is chosen when a room is opened, with helpers that bring a title and a seat
 * count within them.
 */
import type { Room } from "../records";

/** What the person who opens a room decides about it. */
export type RoomWishes = Pick<Room, "title" | "topic" | "privacy" | "micPolicy" | "seats">;

export const ROOM_TITLE_MAX = 60;
export const ROOM_TOPIC_MAX = 140;
export const ROOM_SEATS_MIN = 2;
export const ROOM_SEATS_MAX = 8;

export const cleanRoomTitle = (title: string): string => title.replace(/\s+/g, " ").trim().slice(0, ROOM_TITLE_MAX);

export const isRoomTitleValid = (title: string): boolean => cleanRoomTitle(title).length >= 2;

/**
 * Zero and NaN become 8, not 2, while 1 becomes 2 and 5.9 becomes 5.
 */
export const clampSeats = (seats: number): number =>
  Math.min(ROOM_SEATS_MAX, Math.max(ROOM_SEATS_MIN, Math.trunc(seats) || ROOM_SEATS_MAX));
