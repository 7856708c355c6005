/*
 * Plays both sides of a session in which one person lets another see and control a phone, from the
 * code or call that begins it to its end. The helpers `ask` and `see` send a request as a person
 * on a phone, "one" unless another is named, and `join` and `share` bring a session to a given
 * stage. They work on the shared `town`, which is replaced before each test. The clock is moved by
 * hand.
 */
import { beforeEach, expect, test } from "vitest";
import type { AssistSessionRecord } from "../../src/assist/session/record";
import { MINUTE_MS } from "./spans";
import { openServer } from "./testServer";

type Answer = { id: string; code: string; history: object[]; session: AssistSessionRecord | null };

let town = openServer();
beforeEach(() => {
  town = openServer();
});

/**
 * Without a body the request only reads. The variable `town` is looked up at each call, so the
 * newest server is the one asked.
 */
const ask = (who: string, body?: object, phone = "one", path = "/assist") =>
  town.ask<Answer>(who, path, body && { ...body }, { "x-zorva-device": phone });
/**
 * Without an id this gives the session the person is in now, or null; with one, also a session
 * that has ended.
 */
const see = (who: string, id = "", phone?: string) =>
  ask(who, undefined, phone, id ? `/assist?id=${id}` : "/assist").value.session;

/** Sara's phone is about to be seen by Ahmad, who has come with her code. */
function join(): string {
  const { id, code } = ask("sara", { action: "create", origin: "code" }).value;
  expect(ask("ahmad", { action: "join", code }).value.id).toBe(id);
  return id;
}
const perms = { control: true, voice: false };

test("a code, a consent, a link, control and the end, and both hear of every step", () => {
  const { id, code } = ask("sara", { action: "create", origin: "code" }).value;
  expect(code).toMatch(/^[1-9]\d{5}$/);
  // The owner can't join her own session. Once Ahmad has come, the code is used up, and Layla gets
  // 404 for it.
  expect(ask("sara", { action: "join", code }).status).toBe(409);
  const heard = town.hear("ahmad");
  ask("ahmad", { action: "join", code });
  expect(ask("layla", { action: "join", code }).status).toBe(404);
  expect(see("sara")).toMatchObject({ id, role: "owner", status: "joined", peer: { username: "ahmad" } });
  expect(see("ahmad")).toMatchObject({ id, role: "helper", status: "joined", peer: { username: "sara" } });

  const offer = { type: "offer", sdp: "v=0", gen: 2 };
  // Nothing can be offered before the consent, and the consent is the owner's to give, not the
  // helper's.
  expect(ask("sara", { action: "offer", id, sdp: offer }).status).toBe(409);
  expect(ask("ahmad", { action: "consent", id, scope: "device", perms }).status).toBe(403);
  ask("sara", { action: "consent", id, scope: "device", perms });
  ask("sara", { action: "offer", id, sdp: offer });
  // An offer of an older generation that arrives late is dropped: Ahmad still sees the one with
  // `gen` 2.
  ask("sara", { action: "offer", id, sdp: { ...offer, gen: 1 } });
  ask("sara", { action: "os-state", id, screen: true, control: false });
  // Granting control sets the mode, but `controlLive` stays false until the phone reports that its
  // system allows control too.
  ask("sara", { action: "grant-control", id });
  expect(see("ahmad")).toMatchObject({ status: "active", offer, screenOk: true, mode: "control", controlLive: false });
  ask("sara", { action: "os-state", id, screen: true, control: true });
  expect(see("ahmad")?.controlLive).toBe(true);
  ask("ahmad", { action: "stop-control", id });
  expect(see("sara")).toMatchObject({ mode: "view", controlLive: false });
  ask("ahmad", { action: "end", id, reason: "ended-by-user" });
  expect(see("sara")).toBeNull();
  expect(see("sara", id)).toMatchObject({ status: "ended", endReason: "ended-by-user", endedBy: "peer" });
  expect(ask("sara", { action: "end", id }).status).toBe(410);
  // As many frames as there were acts since `hear` began, without the refused ones: join, consent,
  // two offers, two system states, grant, stop and end.
  expect(heard.filter(({ t }) => t === "assist")).toHaveLength(9);
  expect(ask("sara", undefined, "one", "/assist?history=1").value.history[0]).toMatchObject({
    id,
    helper: { username: "ahmad" },
    perms,
  });
});

// The third column holds functions, so that a session is opened on the fresh server when its test
// runs, not when the table is built.
test.each([
  ["nobody comes", 10, () => ask("sara", { action: "create" }).value.id, "code-expired"],
  ["the owner doesn't answer", 5, join, "no-answer"],
  ["the helper has gone", 1, () => share(join()), "helper-silent"],
  ["it never ends", 120, () => share(join()), "max-duration"],
])("the server ends a session when %s", (_, minutes, open, reason) => {
  const id = open();
  // Goes in half minutes and checks before each that the session is still open. With a limit of 10
  // minutes the last such check is at 9.5, so an end that comes too early fails as well.
  for (let passed = 0; passed < minutes; passed += 0.5) {
    expect(see("sara", id)?.endReason).toBeUndefined();
    // Reading the session shows that the helper is still there. In the case of the silent helper
    // this is left out, and in the others it keeps that reason from coming first.
    if (reason !== "helper-silent") see("ahmad", id);
    town.pass(MINUTE_MS / 2);
  }
  expect(see("sara", id)?.endReason).toBe(reason);
});

/**
 * Brings a joined session to where the screen is shared, so it needs the id that `join` gives.
 */
function share(id: string): string {
  ask("sara", { action: "consent", id, scope: "device", perms });
  ask("sara", { action: "os-state", id, screen: true });
  return id;
}

test("a session belongs to the phone that acts first for its side", () => {
  const first = ask("sara", { action: "create" }).value;
  // The session was begun on phone "one", so "two" sees none, and beginning one there replaces the
  // first.
  expect(see("sara", "", "two")).toBeNull();
  const next = ask("sara", { action: "create" }, "two").value;
  expect(see("sara", first.id)?.endReason).toBe("replaced");
  ask("ahmad", { action: "join", code: next.code });
  // The new session belongs to phone "two", so a consent from "one" is refused.
  expect(ask("sara", { action: "consent", id: next.id, perms }).status).toBe(409);
  // A phone that has lost track of its session begins anew; another one doesn't end it.
  expect(ask("ahmad", { action: "create" }, "two").status).toBe(409);
  expect(ask("ahmad", { action: "create" }).status).toBe(200);
  expect(see("sara", next.id, "two")).toMatchObject({ status: "ended", endedBy: "peer" });
});

test("in a call either one begins it, and the other side's first phone takes it", () => {
  const call = (who: string, body: object) => town.ask<{ id: string }>(who, "/calls", { ...body }).value;
  const callId = call("sara", { action: "start", target: "user-ahmad", offer: { type: "offer", sdp: "v=0" } }).id;
  // A call that is still ringing can't carry a session, and Layla, who isn't in it, can't ask for
  // one later.
  expect(ask("sara", { action: "create", origin: "call", callId }).status).toBe(409);
  call("ahmad", { action: "accept", id: callId, answer: { type: "answer", sdp: "v=0" } });
  expect(ask("layla", { action: "request", callId }).status).toBe(409);
  const { id } = ask("ahmad", { action: "request", callId }).value;
  // Until Sara answers, both her phones see the request. The consent from "two" binds it there,
  // and "one" loses sight of it.
  for (const phone of ["one", "two"]) expect(see("sara", "", phone)).toMatchObject({ id, status: "requested" });
  ask("sara", { action: "consent", id, perms }, "two");
  expect(see("sara", id)).toBeNull();
  expect(see("sara", id, "two")).toMatchObject({ status: "active" });
});

test("nobody finds a code by trying: after ten wrong ones a right one doesn't help for ten minutes", () => {
  const { code } = ask("sara", { action: "create", origin: "code" }).value;
  const type = (typed: string) => ask("ahmad", { action: "join", code: typed }).status;
  // These are 000000 to 000009. A real code never begins with 0, so none of them can be right by
  // chance.
  const tries = Array.from({ length: 10 }, (_, last) => type(`00000${last}`));
  expect(new Set(tries)).toEqual(new Set([404]));
  expect(type(code)).toBe(429);
  town.pass(10 * MINUTE_MS);
  // The first code has run out in those ten minutes, so a new one is needed to show that the block
  // is over.
  const next = ask("sara", { action: "create", origin: "code" }).value;
  expect(type(next.code)).toBe(200);
});
