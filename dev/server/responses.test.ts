/*
 * Checks messages that can be answered or that change after they are sent: polls, live places and
 * events. openMessage has Sara send one payload to the group and returns act, which performs an
 * action on that message in anybody's name. What only the sender may do is therefore tested by
 * comparing Sara with the other members.
 */
import { expect, test } from "vitest";
import type { MessagePayload, MessagesAnswer } from "../../src/core/records";
import { openServer } from "./testServer";

const GROUP = { scope: "group", scopeId: "group-work" };

interface Answer {
  payload: MessagePayload;
  responses: { counts: number[]; mine: number | null; total: number };
}

function openMessage(payload: MessagePayload) {
  const { ask, pass } = openServer();
  const { id } = ask<{ id: string }>("sara", "/messages", { ...GROUP, payload }).value;
  const act = (who: string, action: string, fields = {}) =>
    ask<Answer>(who, "/message-response", { action, id, ...fields });
  return { ask, pass, id, act };
}

test("a vote can be changed until the sender ends the poll", () => {
  const { ask, id, act } = openMessage({ type: "poll", question: "متى؟", options: ["اليوم", "غداً"] });
  act("ahmad", "vote", { choice: 0 });
  act("heba", "vote", { choice: 1 });
  // Ahmad's vote moves from the first option to the second, so the counts become [0, 2] while the
  // total stays at 2: a new choice replaces the old one.
  expect(act("ahmad", "vote", { choice: 1 }).value.responses).toEqual({ counts: [0, 2], mine: 1, total: 2 });
  // There are two options, numbered 0 and 1, so 2 is just past the end.
  expect(act("ahmad", "vote", { choice: 2 }).status).toBe(400);
  expect(act("ahmad", "close").status).toBe(403);
  expect(act("sara", "close").value.payload).toMatchObject({ closed: true });
  expect(act("heba", "vote", { choice: 0 }).status).toBe(409);
  // Knowing the message's id isn't enough to read its responses: Omar gets 404.
  expect(ask("omar", `/message-response?id=${id}`).status).toBe(404);
});

test("what no card can draw isn't taken", () => {
  const { ask } = openServer();
  const status = (payload: object) => ask("sara", "/messages", { ...GROUP, payload }).status;
  expect(status({ type: "poll", question: "متى؟", options: [] })).toBe(400);
  // Every plain object inherits "constructor", so looking the type up among the known ones must
  // not take it for one of them.
  expect(status({ type: "constructor" })).toBe(400);

  const { messages } = ask<MessagesAnswer>("sara", "/messages?scope=dm&id=user-ahmad~user-sara").value;
  const call = messages.find(({ payload }) => payload?.type === "call");
  // The record of a call is a message the server itself may hold, but nobody can pass it on as one
  // of their own.
  expect(ask("sara", "/messages", { ...GROUP, action: "forward", sourceId: call?.id }).status).toBe(400);
});

test("a live place follows its sender until its time is over or it is stopped", () => {
  const until = Date.UTC(2027, 0, 4, 9, 15);
  const place = { latitude: 35.5, longitude: 35.8 };
  const live: MessagePayload = { type: "location", ...place, label: "الكورنيش", live: true, until };
  const { ask, pass, id, act } = openMessage(live);
  expect(act("ahmad", "update", place).status).toBe(403);
  act("sara", "update", { latitude: 35.6, longitude: 35.9, accuracy: 12.4 });
  // The accuracy is rounded, from 12.4 to 12.
  const seen = { latitude: 35.6, longitude: 35.9, accuracy: 12, updatedAt: expect.any(Number) };
  expect(ask<Answer>("ahmad", `/message-response?id=${id}`).value.payload).toMatchObject(seen);
  pass(15 * 60_000);
  expect(act("sara", "update", place).status).toBe(409);

  // The first place has run out of time, so stopping is tried on a fresh one, where only the stop
  // can explain the refusal.
  const second = openMessage(live);
  second.act("sara", "stop");
  expect(second.act("sara", "update", place).status).toBe(409);
});

test("a live place is that of the phone which has sent it, and any phone of its person ends it", () => {
  const until = Date.UTC(2027, 0, 4, 9, 15);
  const payload = { type: "location", latitude: 35.5, longitude: 35.8, label: "", live: true, until };
  const { ask } = openServer();
  const from = (phone: string, path: string, body: Record<string, unknown>) =>
    ask<{ id: string }>("sara", path, body, { "x-zorva-device": phone });
  const { id } = from("in her hand", "/messages", { ...GROUP, payload }).value;
  const act = (phone: string, action: string) =>
    from(phone, "/message-response", { action, id, latitude: 35, longitude: 35 }).status;
  // All three come from Sara's account and differ only in the device header. The stop has to be
  // last, since no update is taken after it.
  expect([act("at home", "update"), act("in her hand", "update"), act("at home", "stop")]).toEqual([409, 200, 200]);
});

test("an event goes into other calendars as it was written", () => {
  const event = { type: "event", title: "عشاء، ثم شاي", startsAt: Date.UTC(2027, 0, 9, 18), place: "" } as const;
  // Some 225 bytes of UTF-8 with line breaks inside, so the export has to both escape and fold
  // this text.
  const { ask, id } = openMessage({ ...event, description: "سطر أول\nوثانٍ ".repeat(9) });
  const file = ask("heba", `/message-export/${id}.ics`).text;
  // The iCalendar format limits a line to 75 bytes, not letters, and an Arabic letter takes two
  // bytes.
  expect(file.split("\r\n").every((line) => Buffer.byteLength(line) <= 75)).toBe(true);
  // A line break followed by a space marks a folded line. Removing these pairs joins the pieces,
  // so whole properties can be compared.
  const lines = file.replaceAll("\r\n ", "").split("\r\n");
  expect(lines).toContain("SUMMARY:عشاء، ثم شاي");
  expect(lines).toContain("DTSTART:20270109T180000Z");
  // Each line break in the description is written as a backslash and an "n", as a real one would
  // end the property.
  expect(lines).toContain(`DESCRIPTION:${"سطر أول\\nوثانٍ ".repeat(9)}`);
});
