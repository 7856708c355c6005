/*
 * Handles seats, microphones, raised hands and the powers of owner and moderators inside a room.
 * Everything except inviting runs through own, which finds the room and the asking guest, applies
 * the change and then tells everyone in the room. The wrappers moderation and ofOwner add a check
 * of rank on top of it. The handlers themselves therefore only alter guests or the room and refuse
 * what isn't allowed.
 */
import { type Call, type Endpoints, refuse, type Sentence } from "../../call";
import { areApart, areFriends } from "../../people";
import { wishesOf } from "./entry";
import { askIn, changed, closeRoom, freeSeat, type Guest, type OpenRoom, roomOf, seeOut } from "./room";

const isHost = ({ role }: Guest) => role !== "member";

function sitDown(room: OpenRoom, guest: Guest, wish: unknown): number {
  // freeSeat refuses by throwing, so it runs before the guest is touched. It counts the guest's
  // own seat as taken.
  const seat = freeSeat(room, guest, wish);
  // Whoever comes from the audience starts muted with the hand down; whoever only changes seats
  // keeps the microphone as it was.
  if (guest.seat < 0) Object.assign(guest, { muted: true, hand: 0 });
  guest.seat = seat;
  return seat;
}

/**
 * Gives back the guest itself, mailbox and phone included, so a caller under own has to drop the
 * result, as "stand" does with void.
 */
const standUp = (guest: Guest) => Object.assign(guest, { seat: -1, muted: true, hand: 0 });

/** A change of the person's own place in the room. */
function own(change: (call: Call, room: OpenRoom, mine: Guest) => unknown) {
  return (call: Call) => {
    const { room, mine } = roomOf(call);
    // A refusal in here throws past the next line, so a change that was turned down isn't
    // announced.
    const answer = change(call, room, mine);
    changed(call.desk, room);
    return answer;
  };
}

/** What the owner may do to everyone, and a moderator to plain members. */
function moderation(change: (call: Call, room: OpenRoom, target: Guest, id: string) => unknown) {
  return own((call, room, mine) => {
    const id = call.text("userId");
    const target = room.guests.get(id) ?? refuse(409, "غادر هذا الشخص الغرفة.", "gone");
    // The owner may act on anyone but themselves. A moderator may act on plain members only, so
    // not on the owner, another moderator or themselves.
    const isBelow = mine.role === "owner" ? target !== mine : mine.role === "moderator" && !isHost(target);
    if (!isBelow) refuse(403, "هذا متاح لمشرفي الغرفة فقط.", "forbidden");
    // The result is dropped on purpose: several of the changes return the target guest, which
    // would otherwise go out as the answer.
    change(call, room, target, id);
  });
}

function ofOwner(change: (call: Call, room: OpenRoom) => unknown) {
  return own((call, room, mine) => {
    if (mine.role !== "owner") refuse(403, "هذا متاح لصاحب الغرفة فقط.", "forbidden");
    change(call, room);
  });
}

export const endpoints: Endpoints = {
  "POST /rooms mic": own(({ field }, _, mine) => {
    // Only an explicit false opens the microphone; a missing value mutes. The two checks below
    // concern opening, so muting is possible at any time.
    const isMuted = field("muted") !== false;
    if (!isMuted && mine.seat < 0) refuse(409, "اجلس على مقعد أولاً.", "no-seat");
    if (!isMuted && mine.forcedMute) refuse(403, "كتم المشرف ميكروفونك. اطلب منه السماح.", "muted");
    mine.muted = isMuted;
  }),

  "POST /rooms sit": own(({ field }, room, mine) => {
    // Whoever already sits may move to another seat even where speaking is on request.
    const mayChoose = mine.seat >= 0 || isHost(mine) || room.micPolicy === "free";
    if (!mayChoose) refuse(403, "الكلام في هذه الغرفة بطلب.", "on-request");
    return { seat: sitDown(room, mine, field("seat")) };
  }),

  "POST /rooms stand": own((_call, _room, mine) => void standUp(mine)),

  "POST /rooms hand": own(({ field }, room, mine) => {
    const isUp = field("on") === true && mine.seat < 0;
    // A hand gets the next number of the room, so lower numbers asked earlier: after three hands
    // the next is 4. Raising it again keeps the number and so the place in the queue.
    if (!isUp) mine.hand = 0;
    else if (!mine.hand) mine.hand = ++room.hands;
  }),

  "POST /rooms approve": moderation(({ field }, room, target) => {
    // Sitting down also lowers the hand. For somebody who already has a seat nothing happens.
    if (target.seat < 0) sitDown(room, target, field("seat"));
  }),
  "POST /rooms deny": moderation((_call, _room, target) => {
    target.hand = 0;
  }),
  "POST /rooms bench": moderation((_call, _room, target) => standUp(target)),
  "POST /rooms mute": moderation((_call, _room, target) => Object.assign(target, { muted: true, forcedMute: true })),
  "POST /rooms unmute": moderation((_call, _room, target) => {
    // This only lifts the ban on speaking; the microphone stays muted until the person opens it.
    target.forcedMute = false;
  }),
  "POST /rooms kick": moderation(({ desk }, room, _, id) => {
    // Without the invitation an "invite" room is hidden from them again, while a public one can
    // still be joined. Leaving as "kicked" also costs a moderator the role.
    room.invited.delete(id);
    seeOut(desk, room, id, "kicked");
  }),
  "POST /rooms ban": moderation(({ desk }, room, _, id) => {
    // The ban outweighs an invitation in isShownTo, so that one needn't be removed.
    room.banned.add(id);
    seeOut(desk, room, id, "kicked");
  }),
  "POST /rooms role": ofOwner(({ text }, { guests }) => {
    const target = guests.get(text("userId"));
    // The owner's role can't be changed here, not even by the owner.
    if (!target || target.role === "owner") return refuse(409, "غادر هذا الشخص الغرفة.", "gone");
    target.role = text("role") === "moderator" ? "moderator" : "member";
  }),

  "POST /rooms lock": ofOwner(({ field }, room) => {
    room.locked = field("locked") === true;
  }),
  "POST /rooms update": ofOwner((call, room) => {
    // wishesOf refuses a bad title before anything is assigned, so the room is never half updated.
    Object.assign(room, wishesOf(call));
    // Seats count from 0. When a room shrinks to 4, whoever sat on 4 or above goes back to the
    // audience and 0 to 3 stay.
    for (const guest of room.guests.values()) if (guest.seat >= room.seats) standUp(guest);
  }),
  "POST /rooms close": ofOwner(({ desk }, room) => closeRoom(desk, room, "closed-by-owner")),

  "POST /rooms invite": (call) => {
    const { room } = roomOf(call);
    const { state } = call.desk;
    const id = call.text("userId");
    // Any guest may invite, but only their own friends, and nobody who is banned or kept apart
    // from the owner.
    const mayCome = !room.banned.has(id) && !areApart(state, room.owner, id);
    if (!mayCome || !areFriends(state, call.me.id, id)) refuse(403, "لا يمكنك دعوة هذا الشخص.", "forbidden");
    room.invited.add(id);
    askIn(call, room, [id]);
  },
};

export const sentences: Sentence[] = [
  ["اجلس على مقعد أولاً.", "Take a seat first.", "Önce bir koltuğa otur."],
  ["الكلام في هذه الغرفة بطلب.", "In this room you ask to speak.", "Bu odada konuşmak için istek gerekir."],
  [
    "كتم المشرف ميكروفونك. اطلب منه السماح.",
    "A moderator has muted you. Ask them to let you speak.",
    "Bir moderatör seni susturdu. İzin iste.",
  ],
  ["لا يمكنك دعوة هذا الشخص.", "You can't invite this person.", "Bu kişiyi davet edemezsin."],
  ["هذا متاح لصاحب الغرفة فقط.", "Only the room's owner can do this.", "Bunu yalnızca odanın sahibi yapabilir."],
  ["هذا متاح لمشرفي الغرفة فقط.", "Only the room's hosts can do this.", "Bunu yalnızca oda yöneticileri yapabilir."],
];
