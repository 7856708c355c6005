/*
 * Derives from a room's members who sits where, who listens, whose hand is up, how somebody may
 * speak and what a host may do to another. Nothing is stored here: each answer is worked out anew
 * from the members passed in. The seat number decides most of it, with 0 and above meaning a seat
 * and anything below meaning none.
 */
import type { Room, RoomMember } from "../records";

type Member = RoomMember;

export const isRoomHost = ({ role }: Pick<Member, "role">): boolean => role !== "member";

export const isSeated = ({ seat }: Pick<Member, "seat">): boolean => seat >= 0;

/** The others hear this person. */
export const isMicLive = (me: Pick<Member, "seat" | "muted"> | null | undefined): boolean =>
  me ? isSeated(me) && !me.muted : false;

export interface RoomSeatPlace {
  index: number;
  member: Member | null;
  /** the first is kept for the owner */
  ownerSeat: boolean;
}

/**
 * Members without a seat also land in the map, but under a negative key that no index asks for. If
 * two claim the same seat, the later one in the list is shown.
 */
export function roomSeatGrid({ seats }: Pick<Room, "seats">, members: readonly Member[]): RoomSeatPlace[] {
  const taken = new Map(members.map((member) => [member.seat, member]));
  return Array.from({ length: seats }, (_, index) => ({
    index,
    member: taken.get(index) ?? null,
    ownerSeat: index === 0,
  }));
}

const RANKS: readonly Member["role"][] = ["owner", "moderator", "member"];

/**
 * Filtering makes a new array, so sorting leaves the caller's list as it was. The time of joining
 * counts only between equal roles.
 */
export const roomListeners = (members: readonly Member[]): Member[] =>
  members
    .filter((member) => !isSeated(member))
    .sort((one, other) => RANKS.indexOf(one.role) - RANKS.indexOf(other.role) || one.joinedAt - other.joinedAt);

/** Whoever raised first is first. */
export const raisedHands = (members: readonly Member[]): Member[] =>
  members.filter((member) => !isSeated(member) && member.hand > 0).sort((one, other) => one.hand - other.hand);

/** How a person comes to speak. */
type MicWay = "seated" | "host" | "free" | "request";

export function micWay(me: Member | null, room: Pick<Room, "micPolicy">): MicWay {
  if (!me) return "request";
  if (isSeated(me)) return "seated";
  if (isRoomHost(me)) return "host";
  return room.micPolicy === "free" ? "free" : "request";
}

export type MicState = "listener" | "forced" | "muted" | "live";

export function micState(me: Member | null): MicState {
  if (!me || !isSeated(me)) return "listener";
  if (me.forcedMute) return "forced";
  return me.muted ? "muted" : "live";
}

/** What a host may do to somebody. */
export const ROOM_ACTION_LABELS = {
  approve: "إعطاؤه مقعداً",
  bench: "إنزاله من المقعد",
  mute: "كتم ميكروفونه",
  unmute: "السماح له بتشغيل ميكروفونه",
  moderator: "تعيينه مشرفاً",
  member: "إزالة الإشراف عنه",
  kick: "إخراجه من الغرفة",
  ban: "حظره من الغرفة",
} as const;
export type RoomAction = keyof typeof ROOM_ACTION_LABELS;

/** These ask twice. */
export const CONFIRMED_ROOM_ACTIONS: readonly RoomAction[] = ["kick", "ban"];

/**
 * Nobody acts on themselves or on an owner, and a moderator acts on plain members only. For an
 * owner and a seated moderator under a forced mute this gives bench, unmute, member, kick, ban.
 */
export function roomActionsFor(actor: Member | null, target: Member | null): RoomAction[] {
  if (!actor || !target || actor.id === target.id || target.role === "owner") return [];
  const isOwner = actor.role === "owner";
  if (!isOwner && !(actor.role === "moderator" && target.role === "member")) return [];
  const seat: RoomAction[] = isSeated(target) ? ["bench", target.forcedMute ? "unmute" : "mute"] : ["approve"];
  const role: RoomAction[] = isOwner ? [target.role === "moderator" ? "member" : "moderator"] : [];
  return [...seat, ...role, "kick", "ban"];
}
