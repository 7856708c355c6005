/*
 * Drives the rooms endpoint as several people and checks the statuses and what each of them gets
 * to see. Every test begins with a fresh server and a room of Sara's, whose id lies in a variable
 * that the helpers share. Tests change the room with act and look at it with sync or seen, while
 * hear collects what is pushed to a person and pass lets time go by. Group call tests put a new id
 * into the shared variable, and from then on the helpers speak of that room.
 */
import { beforeEach, describe, expect, test } from "vitest";
import type { Room, RoomMember } from "../../src/calls/records";
import { openServer } from "./testServer";

/**
 * For someone who is out of the room the tests expect gone and reason alone, so the other fields
 * count only while gone is missing.
 */
interface Sync {
  gone?: true;
  reason?: string;
  rev: number;
  room?: Room;
  members?: RoomMember[];
  blockedIds?: string[];
  signals: object[];
  giftTop: number;
  gifts: object[];
  entries: object[];
}

let { ask, hear, pass } = openServer();
let id: string;

/**
 * The shared id is read at the moment of the call. The value type joins the answers of several
 * actions: create gives an id, sit a seat, gift the coins.
 */
const act = (who: string, action: string, fields = {}) =>
  ask<{ id: string; seat: number; coins: number }>(who, "/rooms", { action, id, ...fields });
/**
 * Rev 0 brings the whole room, a rev from an earlier answer what came after it.
 */
const sync = (who: string, rev = 0, since = 0) =>
  ask<Sync>(who, "/rooms", { action: "sync", id, rev, giftSince: since, entrySince: since }).value;
/**
 * Looks through Sara's eyes, so she has to be in the room herself.
 */
const seen = (who: string) => sync("sara").members?.find((member) => member.id === `user-${who}`);

/**
 * Four seats are numbered 0 to 3, and seat -1 means listening.
 */
const CHOICES = { title: "جلسة", topic: "", privacy: "public", micPolicy: "request", seats: 4 };

/** Sara's room, with Ahmad and Layla as listeners. */
beforeEach(() => {
  ({ ask, hear, pass } = openServer());
  id = act("sara", "create", CHOICES).value.id;
  act("ahmad", "join");
  act("layla", "join");
});

test("who is in hears only what has changed", () => {
  const { rev, room, members } = sync("ahmad");
  expect(room).toMatchObject({ id, title: "جلسة", seats: 4, locked: false });
  expect(members?.map(({ role, seat, muted }) => [role, seat, muted])).toEqual([
    ["owner", 0, true],
    ["member", -1, true],
    ["member", -1, true],
  ]);
  expect(sync("ahmad", rev)).toMatchObject({ rev, signals: [] });
  expect(sync("ahmad", rev).room).toBeUndefined();
  act("layla", "hand", { on: true });
  expect(sync("ahmad", rev).members?.[2]?.hand).toBe(1);
  // The block is made at another endpoint and still has to reach the room: Layla, who is the
  // blocked one, finds Ahmad's id in her list.
  ask("ahmad", "/social", { action: "block", target: "user-layla" });
  expect(sync("layla", rev + 1).blockedIds).toEqual(["user-ahmad"]);
});

test("a signal reaches its person in exactly one answer", () => {
  const heard = hear("layla");
  act("ahmad", "signal", { to: "user-layla", kind: "offer", data: { type: "offer", sdp: "v=0" } });
  // The push carries no content, it just makes Layla sync. Her first sync takes the signal out, so
  // the second finds none.
  expect(heard).toEqual([{ t: "rooms" }]);
  expect(sync("sara").signals).toEqual([]);
  expect(sync("layla").signals).toEqual([{ from: "user-ahmad", kind: "offer", data: { type: "offer", sdp: "v=0" } }]);
  expect(sync("layla").signals).toEqual([]);
});

describe("seats", () => {
  test("where speaking is on request, a host gives the seats", () => {
    expect(act("ahmad", "sit").status).toBe(403);
    // Without a seat there is no microphone to open, hence 409 and not 403.
    expect(act("ahmad", "mic", { muted: false }).status).toBe(409);
    act("ahmad", "hand", { on: true });
    expect(act("layla", "approve", { userId: "user-ahmad" }).status).toBe(403);
    act("sara", "approve", { userId: "user-ahmad" });
    // Approval gives seat 1, the first after the owner's, and lowers the hand, but leaves the
    // microphone closed.
    expect(seen("ahmad")).toMatchObject({ seat: 1, hand: 0, muted: true });
    act("ahmad", "mic", { muted: false });
    act("sara", "mute", { userId: "user-ahmad" });
    expect(seen("ahmad")).toMatchObject({ muted: true, forcedMute: true });
    expect(act("ahmad", "mic", { muted: false }).status).toBe(403);
  });

  test("free seats are taken by whoever comes first, but the owner's is the owner's", () => {
    act("sara", "update", { ...CHOICES, micPolicy: "free" });
    expect(act("ahmad", "sit", { seat: 0 }).status).toBe(409);
    expect(act("ahmad", "sit", { seat: 3 }).value).toEqual({ seat: 3 });
    expect(act("layla", "sit", { seat: 3 }).status).toBe(409);
    // Three seats are 0 to 2, so seat 3 disappears and Ahmad is a listener again.
    act("sara", "update", { ...CHOICES, seats: 3 });
    expect(seen("ahmad")?.seat).toBe(-1);
  });

  test("a moderator acts on members, never on the owner or another moderator", () => {
    for (const who of ["ahmad", "layla"]) act("sara", "role", { userId: `user-${who}`, role: "moderator" });
    expect(act("ahmad", "kick", { userId: "user-layla" }).status).toBe(403);
    expect(act("ahmad", "bench", { userId: "user-sara" }).status).toBe(403);
    // Back as a member, Layla can be kicked by the same call that was refused while both were
    // moderators.
    act("sara", "role", { userId: "user-layla", role: "member" });
    expect(act("ahmad", "kick", { userId: "user-layla" }).status).toBe(200);
    expect(sync("layla")).toEqual({ gone: true, reason: "kicked" });
  });
});

describe("who may come in", () => {
  test("a locked room is for the invited, a banned person stays out", () => {
    act("sara", "lock", { locked: true });
    expect(act("omar", "join").status).toBe(403);
    act("sara", "invite", { userId: "user-omar" });
    expect(act("omar", "join").status).toBe(200);
    act("sara", "ban", { userId: "user-omar" });
    // The ban outweighs the earlier invitation, and answers 404 where the locked door answered
    // 403.
    expect(act("omar", "join").status).toBe(404);
  });

  test("whoever comes back is who they were: silenced, a moderator, and the owner also where it is full", () => {
    act("sara", "update", { ...CHOICES, micPolicy: "free" });
    act("ahmad", "sit");
    act("sara", "mute", { userId: "user-ahmad" });
    act("sara", "role", { userId: "user-layla", role: "moderator" });
    for (const who of ["ahmad", "layla"]) {
      act(who, "leave");
      act(who, "join");
    }
    // He takes a seat again first, since without one the next line would get 409 and prove nothing
    // about the mute.
    act("ahmad", "sit");
    expect(act("ahmad", "mic", { muted: false }).status).toBe(403);
    expect(seen("layla")).toMatchObject({ role: "moderator", seat: -1 });

    act("sara", "leave");
    // Ahmad and Layla are still in, so nine guests make eleven people and the tenth is refused.
    // Sara then comes in as the twelfth, because the limit for guests doesn't hold for the owner.
    const guests = ["omar", "souad", "yazan", "heba", "maher", "rana_q", "tariq", "zaid", "mazen", "layan"];
    expect(guests.map((who) => act(who, "join").status)).toEqual([...Array(9).fill(200), 409]);
    expect(act("sara", "join").status).toBe(200);
    expect(seen("sara")).toMatchObject({ role: "owner", seat: 0 });
  });

  test("whoever is invited is told by whom, and into which room", () => {
    const heard = hear("heba");
    act("sara", "invite", { userId: "user-heba" });
    expect(heard).toEqual([{ t: "groupcall", id, name: "سارة العلي", room: "جلسة" }]);
  });

  test("a group call rings its friends, and seats whoever answers", () => {
    const heard = hear("heba");
    // From here act and seen mean the room of the call, no longer the one from beforeEach.
    ({ id } = act("sara", "groupcall", { userIds: ["user-heba", "user-rana_q"] }).value);
    expect(heard).toEqual([{ t: "groupcall", id, name: "سارة العلي" }]);
    // Rana is no friend of Sara's, so naming her in the call didn't let her in.
    expect(act("rana_q", "join").status).toBe(404);
    act("heba", "join");
    expect(seen("heba")?.seat).toBe(1);
  });

  test("a group call rings nobody who wants no calls", () => {
    const [busy, closed] = [hear("heba"), hear("layla")];
    ask("heba", "/calls", { action: "availability", busy: true });
    ask("layla", "/call-policy", { policy: "nobody" });
    ({ id } = act("sara", "groupcall", { userIds: ["user-heba", "user-layla"] }).value);
    act("sara", "invite", { userId: "user-heba" });
    // Other pushes may arrive, so just the ringing is ruled out. Heba can still join, as the next
    // line shows.
    expect([busy, closed].flat()).not.toContainEqual(expect.objectContaining({ t: "groupcall" }));
    expect(act("heba", "join").status).toBe(200);
  });

  test("a call that becomes a group call goes on with both, also with who wants no other calls", () => {
    const phone = (who: string, action: string, fields: object) =>
      ask<{ id: string }>(who, "/calls", { action, ...fields }).value;
    const sdp = "v=0";
    ask("heba", "/calls", { action: "availability", busy: true });
    const call = phone("heba", "start", { target: "user-sara", offer: { type: "offer", sdp } });
    phone("sara", "accept", { ...call, answer: { type: "answer", sdp } });
    // The call is over before the group call starts, so it is the call just ended that lets the
    // ring through to Heba, who is still busy.
    phone("sara", "end", call);
    const heard = hear("heba");
    ({ id } = act("sara", "groupcall", { userIds: ["user-heba", "user-layla"] }).value);
    expect(heard).toEqual([{ t: "groupcall", id, name: "سارة العلي" }]);
  });

  test("nobody is asked into the room of somebody who has blocked them", () => {
    ask("sara", "/social", { action: "block", target: "user-heba" });
    const heard = hear("heba");
    // Ahmad asks, but the block is Sara's: the owner's blocks bind the invitations of her guests
    // too.
    expect(act("ahmad", "invite", { userId: "user-heba" }).status).toBe(403);
    expect(heard).toEqual([]);
  });
});

test("whoever falls silent is let go, and the room closes behind the last one", () => {
  pass(40_000);
  sync("ahmad");
  pass(40_000);
  // Sara has been silent for 80 seconds, Ahmad for 40 since his sync. After 30 more he has been
  // silent for 70, and he was the last one.
  expect(sync("sara")).toEqual({ gone: true, reason: "left" });
  pass(30_000);
  expect(sync("ahmad")).toEqual({ gone: true, reason: "empty" });
  expect(ask<{ mine: string | null }>("ahmad", "/rooms").value.mine).toBeNull();
});

test("a gift that is sent again with its key is paid and shown once", () => {
  const gift = { userId: "user-sara", gift: "star", count: 10 };
  const { coins } = act("ahmad", "gift", { ...gift, key: "one" }).value;
  expect(act("ahmad", "gift", { ...gift, key: "one" }).value.coins).toBe(coins);
  // Ten stars cost 50 coins. Keys "one" and "two" pay once each, which makes the 100 that Sara has
  // received.
  expect(act("ahmad", "gift", { ...gift, key: "two" }).value.coins).toBe(coins - 50);
  expect(seen("sara")?.received).toBe(100);
  // Asking for gifts after number 1 brings number 2 alone; the repeated key didn't use up a
  // number.
  expect(sync("layla", 0, 1)).toMatchObject({ giftTop: 2, gifts: [{ id: 2, gift: "star", count: 10 }] });
  expect(act("ahmad", "gift", { ...gift, gift: "galaxy", key: "three" }).status).toBe(409);
});
