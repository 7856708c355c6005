import { errorText } from "../../core/errors/text";
import type { GiftItem } from "../effects/gifts";
import type { EntryEvent, GiftEvent } from "../effects/room";
import type { Room, RoomMember } from "../records";
import type { RoomLinks } from "./voices";

/** A room as the list has it. */
export interface RoomListItem extends Pick<Room, "id" | "title" | "privacy" | "maxPeople" | "locked"> {
  owner: { name: string; username?: string; avatarUrl?: string };
  /** the people in it */
  count: number;
  onSeats: number;
  full: boolean;
  /** for the user */
  invited: boolean;
  /** the user is in it */
  mine: boolean;
}

export interface RoomView {
  rooms: readonly RoomListItem[];
  listLoaded: boolean;
  /** the id of the room that the server counts the user in */
  mine: string | null;
  maxPeople: number;

  /** the room that one is in, and all that belongs to it */
  room: Room | null;
  members: readonly RoomMember[];
  me: RoomMember | null;
  /** no sound, gift or entrance of theirs */
  blockedIds: readonly string[];
  links: RoomLinks;
  /** user ids, and "me" for the own microphone */
  speaking: readonly string[];
  micOpen: boolean;
  /** wait to be shown, the oldest first */
  gifts: readonly GiftEvent[];
  entries: readonly EntryEvent[];

  /** going into a room */
  busy: boolean;
  error: string;
  /** why one is no longer in the room */
  gone: { reason: string } | null;

  catalog: readonly GiftItem[];
  /** so many gifts can be sent at once */
  counts: readonly number[];
  coins: number | null;
}

export const NO_ROOM = {
  room: null,
  members: [],
  me: null,
  blockedIds: [],
  links: {},
  speaking: [],
  micOpen: false,
  gifts: [],
  entries: [],
} satisfies Partial<RoomView>;

export const initialRoomView: RoomView = {
  ...NO_ROOM,
  rooms: [],
  listLoaded: false,
  mine: null,
  maxPeople: 12,
  busy: false,
  error: "",
  gone: null,
  catalog: [],
  counts: [1],
  coins: null,
};

const GONE_TEXTS: Readonly<Record<string, string>> = {
  kicked: "أخرجك المشرف من الغرفة.",
  "closed-by-owner": "أغلق صاحب الغرفة الغرفة.",
  empty: "انتهت الغرفة لأن الجميع غادروا.",
  "max-duration": "انتهت الغرفة بعد أقصى مدة لها.",
  left: "لم تعد في الغرفة.",
};

export const roomGoneText = (reason: string): string =>
  (Object.hasOwn(GONE_TEXTS, reason) && GONE_TEXTS[reason]) || "أُغلقت الغرفة.";

export const roomErrorText = (error: unknown): string => errorText(error, "تعذر تنفيذ الطلب. حاول مرة أخرى.");
