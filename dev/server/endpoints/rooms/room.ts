import type { Room, RoomMember } from "../../../../src/calls/records";
import { type Call, type Desk, phoneOf, refuse } from "../../call";
import { accountOf, areApart, personCard } from "../../people";
import { type Account, records, type State } from "../../state";
import { otherSide, placedCalls } from "../calls/placed";

export const MAX_PEOPLE = 12;

/** What the room knows of somebody in it. */
export interface Guest
  extends Pick<RoomMember, "role" | "seat" | "hand" | "muted" | "forcedMute" | "received" | "joinedAt"> {
  /** the last sign of life; Infinity for people who are always about */
  syncedAt: number;
  /** what other phones have sent to this one; each goes out once */
  mailbox: { from: string; kind: string; data: unknown }[];
  /** whom the guest was last told not to link with */
  blocked: string;
  /** A person is in a room with one phone: the one that came last. */
  phone: string;
}

export interface OpenRoom extends Room {
  owner: string;
  openedAt: number;
  /** counted up with every change of the room or its members */
  rev: number;
  guests: Map<string, Guest>;
  /** what stays true of whoever comes back */
  left: Map<string, Pick<Guest, "role" | "forcedMute" | "received">>;
  invited: Set<string>;
  banned: Set<string>;
  /** how many hands were ever raised */
  hands: number;
  gifts: { id: number; from: { id: string; name: string }; to: { name: string }; gift: string; count: number }[];
  entries: { id: number; user: { id: string; name: string }; entrance: string }[];
}

export const openRooms = records<State, Map<string, OpenRoom>>(() => new Map());

/** Why a person is no longer in a room, by its id. */
export const farewells = records<Account, Map<string, string>>(() => new Map());

export const roomWith = (state: State, account: string) =>
  [...openRooms(state).values()].find(({ guests }) => guests.has(account));

/** The room that a request names, and what it knows of who asks. */
export function roomOf(call: Call): { room: OpenRoom; mine: Guest } {
  const { desk, me, text } = call;
  const room = openRooms(desk.state).get(text("id")) ?? refuse(404, "هذه الغرفة لم تعد مفتوحة.", "not-found");
  const mine = room.guests.get(me.id);
  if (mine?.phone !== phoneOf(call)) return refuse(403, "لست في هذه الغرفة.", "not-inside");
  return { room, mine };
}

/** Lets everyone in the room ask for the news. */
export function changed(desk: Desk, room: OpenRoom): void {
  room.rev++;
  desk.tell(room.guests.keys(), { t: "rooms" });
}

export function closeRoom(desk: Desk, room: OpenRoom, reason: string): void {
  for (const id of room.guests.keys()) farewells(accountOf(desk.state, id)).set(room.id, reason);
  changed(desk, room);
  openRooms(desk.state).delete(room.id);
}

const JUST_NOW_MS = 30_000;

/** Whom the person talks to in a call, or did until just now: that call becomes a group call. */
const partnersOf = ({ desk, me }: Call) =>
  placedCalls(desk.state)
    .filter(({ acceptedAt, endedAt }) => acceptedAt && (!endedAt || desk.now() - endedAt < JUST_NOW_MS))
    .filter(({ caller, callee }) => caller === me.id || callee === me.id)
    .map((call) => otherSide(call, me.id));

/** Tells friends that somebody waits for them. Whoever wants no calls finds the room in the list. */
export function askIn(call: Call, { id, kind, title }: OpenRoom, friends: string[]): void {
  const { desk, me } = call;
  const partners = partnersOf(call);
  const rung = friends.filter((friend) => {
    const { callPolicy, busyUntil } = accountOf(desk.state, friend);
    return partners.includes(friend) || (callPolicy !== "nobody" && busyUntil <= desk.now());
  });
  desk.tell(rung, { t: "groupcall", id, name: me.name, ...(kind !== "call" && { room: title }) });
}

/** Takes somebody out of the room, which closes behind the last one. */
export function seeOut(desk: Desk, room: OpenRoom, id: string, reason: string): void {
  if (room.guests.size === 1) {
    closeRoom(desk, room, reason === "left" ? "empty" : reason);
    return;
  }
  const guest = room.guests.get(id);
  if (guest) {
    const { role, forcedMute, received } = guest;
    room.left.set(id, { role: reason === "kicked" ? "member" : role, forcedMute, received });
  }
  changed(desk, room);
  room.guests.delete(id);
  const account = desk.state.accounts.get(id);
  if (account) farewells(account).set(room.id, reason);
}

/** While its owner is away, their place is kept. */
export const isFull = ({ guests, maxPeople, owner }: OpenRoom, who: string): boolean =>
  guests.size + (who === owner || guests.has(owner) ? 0 : 1) >= maxPeople;

/** The seat that is asked for, or else the first free one; the first of all is the owner's. */
export function freeSeat({ seats, guests }: OpenRoom, { role }: Guest, wish?: unknown): number {
  const taken = new Set([...guests.values()].map(({ seat }) => seat));
  const open = Array.from({ length: seats }, (_, seat) => seat).filter((seat) => !taken.has(seat));
  const allowed = open.filter((seat) => seat > 0 || role === "owner");
  if (typeof wish !== "number") return allowed[0] ?? refuse(409, "لا يوجد مقعد فارغ.", "no-seat");
  return allowed.includes(wish) ? wish : refuse(409, "هذا المقعد غير متاح.", "no-seat");
}

/** The people of the room whom one of them has blocked, or is blocked by. */
export const blockedIn = (state: State, { guests }: OpenRoom, me: string) =>
  [...guests.keys()].filter((id) => areApart(state, me, id));

export function memberRow(desk: Desk, id: string, guest: Guest): RoomMember {
  const { name, username, avatarUrl, frame } = personCard(desk, accountOf(desk.state, id));
  const { role, seat, hand, muted, forcedMute, received, joinedAt } = guest;
  return { id, name, username, avatarUrl, frame, role, seat, hand, muted, forcedMute, received, joinedAt };
}
