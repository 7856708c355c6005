/*
 * Plays calls between two people from the ring to the row they leave in chat and history. The
 * helper `act` sends one action, `ring` starts a call and `current` reads it back, all through a
 * server that is opened anew before each test. Reading a call by its id also counts as a sign of
 * life from that phone, which the last test relies on. Minutes pass by moving the clock.
 */
import { beforeEach, describe, expect, test } from "vitest";
import type { CallRecord } from "../../src/calls/records";
import type { ChatSummary, MessagesAnswer } from "../../src/core/records";
import { openServer } from "./testServer";

const offer = { type: "offer", sdp: "v=0" };
const answer = { type: "answer", sdp: "v=0" };

let { ask, hear, pass } = openServer();
beforeEach(() => {
  // The parentheses are needed, as a line that begins with a brace would be read as a block. Since
  // `act` and `current` look up `ask` when they are called, they reach the new server.
  ({ ask, hear, pass } = openServer());
});

const act = (who: string, action: string, fields = {}) => ask<{ id: string }>(who, "/calls", { action, ...fields });
const ring = (who: string, target: string) => act(who, "start", { target: `user-${target}`, mode: "audio", offer });
/**
 * An empty id leaves the query out and gives the call going on now; with an id, a call that is
 * over can be read too.
 */
const current = (who: string, id = "") =>
  ask<{ call: CallRecord | null }>(who, `/calls${id && `?id=${id}`}`).value.call;

test("a call rings, is answered and ends, and both sides hear of every step", () => {
  const heard = hear("ahmad");
  const { id } = ring("sara", "ahmad").value;
  expect(current("sara")).toMatchObject({ id, incoming: false, status: "ringing", peer: { id: "user-ahmad" } });
  expect(current("ahmad")).toMatchObject({ id, incoming: true, offer, peer: { id: "user-sara" } });
  act("ahmad", "delivered", { id });
  // The caller can't accept her own call, and a call can be accepted only once.
  expect(act("sara", "accept", { id, answer }).status).toBe(403);
  act("ahmad", "accept", { id, answer });
  expect(current("sara", id)).toMatchObject({ status: "accepted", answer, delivered: true });
  expect(act("ahmad", "accept", { id, answer }).status).toBe(409);
  act("ahmad", "end", { id });
  expect(current("sara")).toBeNull();
  expect(act("sara", "end", { id }).status).toBe(410);
  // One frame each for the start, the delivery, the acceptance and the end; the refused requests
  // add none.
  expect(heard.filter(({ t }) => t === "call")).toHaveLength(4);
  expect(current("ahmad", id)).toMatchObject({ status: "ended" });
  expect(ask("layla", `/calls?id=${id}`).status).toBe(403);
});

describe("a call that is over leaves its row in the chat and in the history", () => {
  // The columns are the outcome in the call's own record, the outcome shown in chat and history,
  // the callee's unread count, and what ends the call. Where the record has no outcome, "missed"
  // or "completed" depends on whether the call was answered.
  test.each([
    ["the callee declines", "declined", "declined", 0, (id: string) => act("ahmad", "end", { id })],
    ["the caller gives up", undefined, "missed", 1, (id: string) => act("sara", "end", { id })],
    ["the callee is busy", "busy", "busy", 1, (id: string) => act("ahmad", "busy", { id })],
    ["nobody answers for a minute", undefined, "missed", 1, () => pass(60_000)],
    [
      "they talked",
      undefined,
      "completed",
      0,
      (id: string) => {
        act("ahmad", "accept", { id, answer });
        pass(90_000);
        act("sara", "end", { id });
      },
    ],
  ])("%s", (_, outcome, shown, unread, end) => {
    const { id } = ring("sara", "ahmad").value;
    end(id);
    expect(current("sara", id)?.outcome).toBe(outcome);
    // The clock moves 90,000 ms between acceptance and end, which gives 90 seconds. For the other
    // rows this stays undefined, and the spread below then adds no check.
    const duration = shown === "completed" ? 90 : undefined;
    const { messages } = ask<MessagesAnswer>("ahmad", "/messages?scope=dm&id=user-ahmad~user-sara").value;
    // The row is the caller's, whichever side ended the call.
    expect(messages.at(-1)).toMatchObject({ sender: "user-sara", payload: { type: "call", outcome: shown } });
    const { chats } = ask<{ chats: ChatSummary[] }>("ahmad", "/chats").value;
    // A call that Ahmad declined or took part in leaves nothing unread; one that he missed, or was
    // too busy for, counts as 1.
    expect(chats.find(({ id }) => id === "user-ahmad~user-sara")?.unread).toBe(unread);
    const past = (who: string) => ask<{ calls: object[] }>(who, "/calls", { action: "history" }).value.calls;
    expect(past("sara")[0]).toMatchObject({ id, direction: "out", outcome: shown, peer: { id: "user-ahmad" } });
    expect(past("ahmad")[0]).toEqual(expect.objectContaining({ id, direction: "in", ...(duration && { duration }) }));
    // Hiding works for one side only: Ahmad's history keeps the call.
    act("sara", "hide-calls", { ids: [id] });
    expect(past("sara")[0]).not.toMatchObject({ id });
    expect(past("ahmad")[0]).toMatchObject({ id });
  });
});

test("one call at a time, until the stuck one is ended", () => {
  const { id } = ring("sara", "ahmad").value;
  expect(ring("sara", "layla")).toMatchObject({ status: 409, value: { code: "self-busy" } });
  // Needs no id: it ends whatever call Sara is in.
  act("sara", "end-stuck");
  expect(current("ahmad", id)?.status).toBe("ended");
  expect(ring("sara", "layla").status).toBe(200);
});

test("only a phone that is in a call ends it; a stuck one is ended from anywhere", () => {
  const { id } = ring("sara", "ahmad").value;
  const from = (phone: string, action: string, fields = {}) =>
    ask("ahmad", "/calls", { action, ...fields }, { "x-zorva-device": phone }).status;
  // Accepting binds Ahmad's side to the tablet. His phone then gets 403 for "end" and the call
  // goes on, while "end-stuck" works from there.
  from("tablet", "accept", { id, answer });
  expect([from("phone", "end", { id }), current("sara", id)?.status]).toEqual([403, "accepted"]);
  from("phone", "end-stuck");
  expect(current("sara", id)?.status).toBe("ended");
});

test("nobody is rung by whom they don't want", () => {
  expect(ring("sara", "maher").status).toBe(403);
  expect(ring("rana_q", "ahmad").status).toBe(403);
  // The same caller is refused by one person and let through to another, so it depends on who is
  // rung.
  expect(ring("rana_q", "souad").status).toBe(200);
});

test("after a missed call two friends learn that both are free, and only then", () => {
  const { id } = ring("sara", "ahmad").value;
  act("sara", "end", { id });
  interface Callbacks {
    requests: { id: string; ready: boolean; shared: boolean }[];
    candidates: { id: string }[];
  }
  const list = (who: string) => ask<Callbacks>(who, "/calls", { action: "callback-list" }).value;
  expect(list("sara").candidates[0]).toMatchObject({ id });
  expect(act("ahmad", "callback-open", { callId: id }).status).toBe(409);
  act("sara", "callback-open", { callId: id });
  // Sara is free until minute 15. Ahmad's share at minute 10 runs until 40, so both are free from
  // 10 to 15, and at 15 `ready` turns false while his own share still stands.
  act("sara", "callback-share", { callId: id, minutes: 15 });
  // Ahmad learns that there is a request, but not that Sara is already sharing.
  expect(list("ahmad").requests).toEqual([{ id, peerName: "سارة العلي", ready: false, shared: false }]);
  pass(10 * 60_000);
  act("ahmad", "callback-share", { callId: id, minutes: 30 });
  expect(list("sara").requests).toMatchObject([{ ready: true, shared: true }]);
  pass(5 * 60_000);
  expect(list("ahmad").requests).toMatchObject([{ ready: false, shared: true }]);
  // Either side's withdrawal counts for both: Sara's list is empty too.
  act("ahmad", "callback-revoke", { callId: id });
  expect(list("sara").requests).toEqual([]);
});

test.each<[string, () => unknown]>([
  ["is busy", () => act("ahmad", "availability", { busy: true })],
  ["calls somebody on another phone", () => ring("ahmad", "layla")],
  ["talks on another phone", () => act("ahmad", "accept", { id: ring("layla", "ahmad").value.id, answer })],
])("who %s isn't rung, and the caller hears it at once", (_, begin) => {
  begin();
  const { id } = ring("sara", "ahmad").value;
  // The call is made all the same, already ended, so that the caller has an outcome to read.
  expect(current("sara", id)).toMatchObject({ status: "ended", outcome: "busy" });
  // Ahmad may be in another call or in none, but this one never shows up as his.
  expect(current("ahmad")?.id).not.toBe(id);
});

test("a call ends when the phone of one side has been silent for half a minute", () => {
  const { id } = ring("sara", "ahmad").value;
  act("ahmad", "accept", { id, answer });
  // Both ask at 29 seconds, which starts their half minutes anew. Sara asks again at 58, and Ahmad
  // only without the id, which doesn't count for this call. At 59 he has been silent for 30
  // seconds, and the call ends.
  pass(29_000);
  expect([current("sara", id), current("ahmad", id)]).toMatchObject([{ status: "accepted" }, { status: "accepted" }]);
  pass(29_000);
  current("sara", id);
  // Another page of the same browser only asks whether anybody calls.
  current("ahmad");
  pass(1_000);
  expect(current("sara", id)?.status).toBe("ended");
});
