/*
 * Checks the rules of rooms without a server: places, speaking, what hosts may do, links, the
 * queues of gifts and entrances, and invitations to group calls. Most tests hand plain members or
 * events to a function and compare what comes back. The last one drives an invitation by events
 * and passing time, with a small store in place of the session.
 */
import { expect, test, vi } from "vitest";
import { createStore } from "../../core/store";
import { createTestDevice } from "../../core/testDevice";
import type { GiftEvent } from "../effects/room";
import { createInvitation } from "./invitation";
import { wantedLinks } from "./links";
import { micState, micWay, raisedHands, roomActionsFor, roomListeners, roomSeatGrid } from "./seats";
import { mergeEntryEvents, mergeGiftEvents } from "./shows";
import { testMember as member } from "./testMember";
import { initialRoomView, type RoomView } from "./view";

// Seats count from 0, so a grid of three ends at seat 2. Whoever holds seat 3 is then in no place
// of the grid, and no listener either. Hands go by the number in `hand`: "late" comes before
// "early".
test("everybody has a place: on a seat, or among the listeners behind the hosts", () => {
  const room = [
    member("late", { joinedAt: 9, hand: 1 }),
    member("early", { joinedAt: 2, hand: 2 }),
    member("moderator", { role: "moderator", joinedAt: 5 }),
    member("seated", { seat: 2, hand: 3 }),
    member("outside the grid", { seat: 3 }),
  ];
  expect(roomSeatGrid({ seats: 3 }, room).map(({ member }) => member?.id)).toEqual([undefined, undefined, "seated"]);
  expect(roomListeners(room).map(({ id }) => id)).toEqual(["moderator", "early", "late"]);
  expect(raisedHands(room).map(({ id }) => id)).toEqual(["late", "early"]);
});

// All rows use the policy "request", so the second shows that a host's role is looked at before
// the policy. In the last, a forced mute is told rather than the ordinary one.
test.each([
  ["a listener", member("me"), "request", "listener"],
  ["a host without a seat", member("me", { role: "moderator" }), "host", "listener"],
  ["on a seat", member("me", { seat: 1 }), "seated", "muted"],
  ["speaking", member("me", { seat: 1, muted: false }), "seated", "live"],
  ["muted by a host", member("me", { seat: 1, forcedMute: true }), "seated", "forced"],
])("how one comes to speak: %s", (_, me, way, state) => {
  expect([micWay(me, { micPolicy: "request" }), micState(me)]).toEqual([way, state]);
});

/**
 * Seated under a forced mute, so that the table below expects "bench" and "unmute" for this
 * moderator, but "approve" for the listener, who has no seat.
 */
const owner = member("owner", { role: "owner", seat: 0 });
const moderator = member("moderator", { role: "moderator", seat: 1, forcedMute: true });
const listener = member("listener");

test.each([
  [owner, moderator, ["bench", "unmute", "member", "kick", "ban"]],
  [owner, listener, ["approve", "moderator", "kick", "ban"]],
  [moderator, listener, ["approve", "kick", "ban"]],
  [moderator, owner, []],
  [moderator, member("other", { role: "moderator" }), []],
  [listener, moderator, []],
  [owner, owner, []],
])("$0.role may do to $1.role: $2", (actor, target, actions) => {
  expect(roomActionsFor(actor, target)).toEqual(actions);
});

test("two who only listen need no link, and blocked people get none", () => {
  const room = [owner, listener, member("other"), member("blocked", { seat: 2 })];
  expect(wantedLinks("listener", room, ["blocked"])).toEqual(["owner"]);
  expect(wantedLinks("owner", room, [])).toEqual(["listener", "other", "blocked"]);
  expect(wantedLinks("nobody", room, [])).toEqual([]);
});

const gift = (id: number, from = "sara"): GiftEvent => ({
  id,
  from: { id: from, name: from },
  to: { name: "ahmad" },
  gift: "star",
  count: 1,
});
const gifts = (from: number, to: number) => Array.from({ length: to - from + 1 }, (_, index) => gift(from + index));

// With eleven waiting and three more arriving, the last twelve of fourteen stay: 3 to 14. With
// twelve waiting, 13 and 14 are left out for good, because `since` moves on to 14 even when
// nothing is queued.
test.each<[what: string, waiting: GiftEvent[], since: number | undefined, arrived: GiftEvent[], then: number[]]>([
  ["what was given before one came is not shown", [], undefined, gifts(1, 3), []],
  ["in their order, each once", gifts(4, 4), 4, [gift(6), gift(5), gift(4)], [4, 5, 6]],
  ["nothing from blocked people", [], 4, [gift(5, "blocked"), gift(6)], [6]],
  ["the newest twelve", gifts(1, 11), 11, gifts(12, 14), [3, 4, 5, 6, 7, 8, 9, 10, 11, 12, 13, 14]],
  ["none while twelve wait", gifts(1, 12), 12, gifts(13, 14), [1, 2, 3, 4, 5, 6, 7, 8, 9, 10, 11, 12]],
])("gifts: %s", (_, waiting, since, arrived, then) => {
  const top = Math.max(...arrived.map(({ id }) => id));
  const merged = mergeGiftEvents({ waiting, since }, { top, events: arrived }, ["blocked"]);
  expect([merged.waiting.map(({ id }) => id), merged.since]).toEqual([then, top]);
});

// Entrance 3 is one's own and drops out. That leaves 1, 2, 4, 5 and 6, of which the last three
// stay.
test("the newest three entrances are shown, never one's own", () => {
  const entry = (id: number, who = "sara") => ({ id, user: { id: who, name: who }, entrance: "wings" });
  const news = { top: 6, events: [entry(2), entry(3, "me"), entry(4), entry(5), entry(6)] };
  const { waiting } = mergeEntryEvents({ waiting: [entry(1)], since: 1 }, news, ["me"]);
  expect(waiting.map(({ id }) => id)).toEqual([4, 5, 6]);
});

test("an invitation to a group call lasts 45 seconds, or until one is in it on any phone", async () => {
  const { device, pass } = createTestDevice();
  const view = createStore<RoomView>(initialRoomView);
  const enter = (id: string) => view.set((now) => ({ ...now, room: { id } as RoomView["room"] }));
  const buzz = vi.fn();
  let onOtherPhone: string | null = null;
  const refreshList = async () => view.set((now) => ({ ...now, mine: onOtherPhone }));
  const invitation = createInvitation({ device, session: { ...view, refreshList }, buzz });
  const stop = invitation.start("me");
  // The id has to be set before the event goes out, because `refreshList` copies it into `mine` at
  // the moment it is called.
  const follow = (mine: string) => {
    onOtherPhone = mine;
    device.events.emit("live", { t: "rooms" });
  };
  const call = (id: string, name = "سارة") => device.events.emit("live", { t: "groupcall", id, name });

  call("one", "  ");
  expect(invitation.get()).toEqual({ id: "one", name: "صديقك" });
  await pass(30_000);
  // A new call brings its own 45 seconds. After 30 more "two" still stands, though 60 have passed
  // since "one"; another 15 end it.
  call("two");
  await pass(30_000);
  expect(invitation.get()?.id).toBe("two");
  await pass(15_000);
  expect(invitation.get()).toBeUndefined();

  call("three");
  enter("three");
  // This repeated call finds the person already in that room, so it must not buzz: the three
  // buzzes belong to "one", "two" and the first "three".
  call("three");
  expect([invitation.get(), buzz.mock.calls.length]).toEqual([undefined, 3]);
  view.set(initialRoomView);
  call("four");
  follow("another room");
  expect(invitation.get()?.id).toBe("four");
  follow("four");
  expect(invitation.get()).toBeUndefined();
  follow("none");
  call("five");
  await stop(false);
  call("six");
  expect(invitation.get()).toBeUndefined();
});
