/*
 * Lists the open rooms and lets people open, enter, leave and follow them. Opening or joining puts
 * a guest into a room of the shared openRooms map. After that the phone polls sync, which renews
 * the guest's syncedAt, empties their mailbox and sends the room itself only if its rev has grown.
 * Phones reach each other through signal, which fills the mailbox of another guest. Sync and
 * signal go through roomOf, which accepts only the phone that entered, so opening or joining has
 * to come first. The due function clears out guests who stopped polling and rooms that have been
 * open too long.
 */
import type { Room } from "../../../../src/calls/records";
import { searchText } from "../../../../src/core/searchText";
import { type Call, type Desk, type Endpoints, phoneOf, refuse, type Sentence } from "../../call";
import type { Town } from "../../families";
import { accountOf, areApart, areFriends, personCard } from "../../people";
import { idOf } from "../../seed/people";
import type { Account } from "../../state";
import { iceServers } from "../admin/services";
import { giftCatalog } from "./gifts";
import {
  askIn,
  blockedIn,
  changed,
  closeRoom,
  farewells,
  freeSeat,
  type Guest,
  isFull,
  MAX_PEOPLE,
  memberRow,
  type OpenRoom,
  openRooms,
  roomOf,
  roomWith,
  seeOut,
} from "./room";

const AWAY_MS = 60_000;
const LONGEST_MS = 12 * 3_600_000;
/**
 * With the caller this makes 8, which is both the seats and the maxPeople of a group call.
 */
const MAX_CALLED = 7;
const ENTRANCES = ["zorva-crown", "zorva-whale", "zorva-phoenix", "zorva-dragon", "meteor", "wings"];

/**
 * Seat -1 means no seat and hand 0 means no raised hand. The overrides are spread last, so they
 * win over every default.
 */
const newGuest = (now: number, more: Partial<Guest> = {}): Guest => ({
  role: "member",
  seat: -1,
  hand: 0,
  muted: true,
  forcedMute: false,
  received: 0,
  joinedAt: now,
  syncedAt: now,
  mailbox: [],
  blocked: "",
  phone: "",
  ...more,
});

/**
 * The picked fields have no default in newRoom and must be given; anything else of an open room
 * may be given to replace its default.
 */
type NewRoom = Pick<Room, "id" | "title" | "topic" | "privacy" | "micPolicy" | "seats"> & Partial<OpenRoom>;

/**
 * The owner is a guest from the start, on seat 0. Since rev starts at 1, a phone that syncs with
 * rev 0 gets the whole room.
 */
const newRoom = (owner: string, phone: string, now: number, room: NewRoom): OpenRoom => ({
  owner,
  openedAt: now,
  rev: 1,
  locked: false,
  maxPeople: MAX_PEOPLE,
  guests: new Map([[owner, newGuest(now, { role: "owner", seat: 0, phone })]]),
  left: new Map(),
  invited: new Set(),
  banned: new Set(),
  hands: 0,
  gifts: [],
  entries: [],
  ...room,
});

/**
 * One room is open. Nobody's phone stands behind its people; their ids come first, so that other phones wait for their
 * offer in place of failing at one of their own.
 */
export function seed({ state, now }: Town): void {
  const [abeer, adnan, adel] = ["abeer", "adnan", "adel"].map(idOf) as [string, string, string];
  const evening = { title: "سهرة عود وحكي", topic: "كل ليلة بعد التاسعة، أهلاً بالجميع", seats: 6 };
  const room = newRoom(abeer, "", now, { id: "room-evening", ...evening, privacy: "public", micPolicy: "request" });
  // The time since Infinity is minus infinity, so due never finds these guests away, and the
  // Math.max in sync keeps the value as it is.
  const always = { syncedAt: Number.POSITIVE_INFINITY };
  // This replaces the guest that newRoom made for the owner. The key keeps its first place in the
  // map.
  room.guests.set(abeer, newGuest(now, { ...always, role: "owner", seat: 0, muted: false, received: 1540 }));
  room.guests.set(adnan, newGuest(now, { ...always, role: "moderator", seat: 2, received: 60 }));
  room.guests.set(adel, newGuest(now, always));
  openRooms(state).set(room.id, room);
}

/**
 * A room past its time closes for everyone, so its guests need no check of their own. Otherwise
 * each guest whose last sync is a minute old or more is seen out, and the room closes with the
 * last of them. Both maps lose entries while they are walked, which a Map allows: the walk goes on
 * with what remains.
 */
export function due(desk: Desk): void {
  for (const room of openRooms(desk.state).values()) {
    if (desk.now() - room.openedAt >= LONGEST_MS) closeRoom(desk, room, "max-duration");
    else
      for (const [id, { syncedAt }] of room.guests)
        if (desk.now() - syncedAt >= AWAY_MS) seeOut(desk, room, id, "left");
  }
}

/**
 * Rooms the account owns close for everybody, even if the owner isn't inside at the moment. From a
 * room of somebody else the account just leaves.
 */
export function forget(desk: Desk, account: string): void {
  for (const room of openRooms(desk.state).values()) {
    if (room.owner === account) closeRoom(desk, room, "closed-by-owner");
    else if (room.guests.has(account)) seeOut(desk, room, account, "left");
  }
}

/** Whether the room is there for a person at all. */
function isShownTo({ desk: { state }, me }: Call, { owner, guests, privacy, invited, banned }: OpenRoom): boolean {
  // The order decides. Whoever is inside keeps seeing the room; after that, a ban or a block
  // between the person and the owner outweighs an invitation and a public room.
  if (guests.has(me.id)) return true;
  if (banned.has(me.id) || areApart(state, owner, me.id)) return false;
  if (owner === me.id || invited.has(me.id) || privacy === "public") return true;
  // Friendship counts with the owner, not with the other guests. In an "invite" room this is false
  // for whoever wasn't invited.
  return privacy === "friends" && areFriends(state, me.id, owner);
}

function listItem({ desk, me }: Call, room: OpenRoom) {
  const { id, title, privacy, maxPeople, locked, guests, invited } = room;
  const { name, username, avatarUrl } = personCard(desk, accountOf(desk.state, room.owner));
  const onSeats = [...guests.values()].filter(({ seat }) => seat >= 0).length;
  // "full" is meant for the person who asks: with 11 of 12 inside and the owner away, the room is
  // full for others but not for the owner.
  const people = { count: guests.size, maxPeople, onSeats, full: isFull(room, me.id) };
  const forMe = { invited: invited.has(me.id), mine: guests.has(me.id) };
  return { id, title, owner: { name, username, avatarUrl }, privacy, locked, ...people, ...forMe };
}

/** A person is in one room at a time. */
function leaveOthers({ desk, me }: Call, next?: OpenRoom): void {
  const other = roomWith(desk.state, me.id);
  if (other && other !== next) seeOut(desk, other, me.id, "left");
}

function open(call: Call, room: OpenRoom): { id: string } {
  // Leaving comes before the new room enters the map. The other way round, a person with no other
  // room would be found in the new one, and as its only guest would close it at once.
  leaveOthers(call);
  openRooms(call.desk.state).set(room.id, room);
  return { id: room.id };
}

/** What the owner decides about a room, as it may be. */
export function wishesOf({ text, number }: Call): Pick<Room, "title" | "topic" | "privacy" | "micPolicy" | "seats"> {
  // Runs of white space become one space before the cut, so they don't use up the 60 characters.
  const title = text("title").replace(/\s+/g, " ").trim().slice(0, 60);
  if (title.length < 2) refuse(400, "اكتب اسماً للغرفة من حرفين على الأقل.", "bad-title");
  const privacy = text("privacy");
  // Unknown values fall back to a public room with speaking on request. Seats are cut to a whole
  // number from 2 to 8: 5.9 gives 5, 1 gives 2, 20 gives 8, and 0 or NaN gives 8.
  return {
    title,
    topic: text("topic").trim().slice(0, 140),
    privacy: privacy === "friends" || privacy === "invite" ? privacy : "public",
    micPolicy: text("micPolicy") === "free" ? "free" : "request",
    seats: Math.min(8, Math.max(2, Math.trunc(number("seats")) || 8)),
  };
}

/**
 * The same id gets the same entrance each time, with nothing stored. For the id "ab" the codes 97
 * and 98 add up to 195, and 195 % 6 is 3: "zorva-dragon".
 */
const entranceOf = ({ id }: Account) =>
  ENTRANCES[[...id].reduce((sum, sign) => sum + sign.charCodeAt(0), 0) % ENTRANCES.length] ?? "";

export const endpoints: Endpoints = {
  "GET /rooms": (call) => {
    if (call.text("gifts")) return giftCatalog(call.me);
    const query = searchText(call.text("q"));
    // Rooms are filtered for the person before they become list items, so a hidden room can't be
    // found by searching either.
    const shown = [...openRooms(call.desk.state).values()]
      .filter((room) => isShownTo(call, room))
      .map((room) => listItem(call, room))
      .filter(({ title, owner }) => searchText(`${title} ${owner.name} ${owner.username}`).includes(query));
    const mine = roomWith(call.desk.state, call.me.id)?.id ?? null;
    return { rooms: shown.sort((one, other) => other.count - one.count), mine, maxPeople: MAX_PEOPLE };
  },

  "POST /rooms ice": (call) => ({ iceServers: iceServers(call) }),

  "POST /rooms create": (call) =>
    open(call, newRoom(call.me.id, phoneOf(call), call.desk.now(), { id: call.desk.newId(), ...wishesOf(call) })),

  "POST /rooms groupcall": (call) => {
    const { desk, me } = call;
    // Wrapping and flattening takes a single id as well as a list: "a" and ["a"] both become
    // ["a"]. What isn't a string drops out.
    const ids = [call.field("userIds")].flat().filter((id): id is string => typeof id === "string");
    // Repeated ids and people who aren't friends go before the cut, so they take none of the seven
    // places.
    const friends = [...new Set(ids)].filter((id) => areFriends(desk.state, me.id, id)).slice(0, MAX_CALLED);
    if (friends.length === 0) refuse(400, "اختر صديقاً واحداً على الأقل.", "nobody");
    const about = { id: desk.newId(), title: "مكالمة جماعية", topic: "", kind: "call", seats: 8, maxPeople: 8 };
    // Only the invited find the room, and the free mic policy lets them change seats without
    // asking.
    const rules = { privacy: "invite", micPolicy: "free" } as const;
    const room = newRoom(me.id, phoneOf(call), desk.now(), { ...about, ...rules, invited: new Set(friends) });
    const opened = open(call, room);
    askIn(call, room, friends);
    return opened;
  },

  "POST /rooms join": (call) => {
    const { desk, me } = call;
    const room = openRooms(desk.state).get(call.text("id"));
    // A room the person may not see gets the same answer as one that doesn't exist.
    if (!room || !isShownTo(call, room)) return refuse(404, "هذه الغرفة لم تعد مفتوحة.", "not-found");
    const phone = phoneOf(call);
    const known = room.guests.get(me.id);
    // The person is already inside with another phone, and this one takes over. Role and seat
    // stay, but the microphone starts muted and the mailbox is emptied, as its signals were meant
    // for the old phone. From now on roomOf turns the old phone away.
    if (known && known.phone !== phone) {
      Object.assign(known, { phone, muted: true, mailbox: [] });
      return changed(desk, room);
    }
    if (known) return undefined;
    const isOwner = room.owner === me.id;
    if (room.locked && !isOwner && !room.invited.has(me.id)) refuse(403, "الغرفة مقفلة.", "locked");
    if (isFull(room, me.id)) refuse(409, "الغرفة ممتلئة.", "full");
    // This waits until the checks for lock and space are over, so whoever is refused there stays
    // in the room they were in.
    leaveOthers(call, room);
    // Whoever was here before gets back their role, forced mute and received coins; seat and hand
    // start anew.
    const guest = newGuest(desk.now(), { ...room.left.get(me.id), phone });
    if (isOwner || room.kind === "call") guest.seat = freeSeat(room, guest);
    room.guests.set(me.id, guest);
    // With the old farewell still there, the next sync would report the person as gone although
    // they have just come back.
    farewells(me).delete(room.id);
    const id = (room.entries.at(-1)?.id ?? 0) + 1;
    room.entries.push({ id, user: { id: me.id, name: me.name }, entrance: entranceOf(me) });
    return changed(desk, room);
  },

  "POST /rooms leave": (call) => seeOut(call.desk, roomOf(call).room, call.me.id, "left"),

  "POST /rooms sync": (call) => {
    const { desk, me, text, number } = call;
    // This has to come before roomOf, which would refuse somebody who was seen out without telling
    // them why.
    const reason = farewells(me).get(text("id"));
    if (reason) return { gone: true, reason };
    const { room, mine } = roomOf(call);
    mine.syncedAt = Math.max(mine.syncedAt, desk.now());
    const { id, title, topic, kind, seats, micPolicy, privacy, locked, maxPeople, gifts, entries } = room;
    const blockedIds = blockedIn(desk.state, room, me.id);
    // A block is made outside the room and doesn't raise rev by itself. Comparing with what this
    // guest was last told notices it, and raising rev makes the answer below carry the new list.
    if (mine.blocked !== blockedIds.join()) room.rev++;
    mine.blocked = blockedIds.join();
    // Read only now, after the possible raise above.
    const { rev } = room;
    // A phone that already has the current rev gets no room and no members. Signals are taken out
    // as they are sent. Gifts and entries are picked by id: with gifts 1 to 4 and giftSince 2,
    // gifts 3 and 4 go out and giftTop is 4.
    return {
      rev,
      ...(rev > number("rev") && {
        room: { id, title, topic, kind, seats, micPolicy, privacy, locked, maxPeople },
        members: [...room.guests].map(([member, guest]) => memberRow(desk, member, guest)),
        blockedIds,
      }),
      signals: mine.mailbox.splice(0),
      giftTop: gifts.at(-1)?.id ?? 0,
      gifts: gifts.filter((gift) => gift.id > number("giftSince")),
      entryTop: entries.at(-1)?.id ?? 0,
      entries: entries.filter((entry) => entry.id > number("entrySince")),
    };
  },

  "POST /rooms signal": (call) => {
    const to = call.text("to");
    const guest = roomOf(call).room.guests.get(to) ?? refuse(409, "غادر هذا الشخص الغرفة.", "gone");
    guest.mailbox.push({ from: call.me.id, kind: call.text("kind"), data: call.field("data") });
    // This only nudges the other phone; the signal itself waits in the mailbox for that phone's
    // next sync.
    call.desk.tell([to], { t: "rooms" });
  },
};

/**
 * Each row holds the Arabic text given to refuse, then English and Turkish. The refusals raised in
 * room.ts are listed here too.
 */
export const sentences: Sentence[] = [
  ["اختر صديقاً واحداً على الأقل.", "Choose at least one friend.", "En az bir arkadaş seç."],
  [
    "اكتب اسماً للغرفة من حرفين على الأقل.",
    "Give the room a name of at least two letters.",
    "Odaya en az iki harfli bir ad ver.",
  ],
  ["الغرفة مقفلة.", "The room is locked.", "Oda kilitli."],
  ["الغرفة ممتلئة.", "The room is full.", "Oda dolu."],
  ["غادر هذا الشخص الغرفة.", "This person has left the room.", "Bu kişi odadan ayrıldı."],
  ["لا يوجد مقعد فارغ.", "There's no free seat.", "Boş koltuk yok."],
  ["لست في هذه الغرفة.", "You're not in this room.", "Bu odada değilsin."],
  ["هذا المقعد غير متاح.", "This seat isn't available.", "Bu koltuk uygun değil."],
  ["هذه الغرفة لم تعد مفتوحة.", "This room is no longer open.", "Bu oda artık açık değil."],
];
