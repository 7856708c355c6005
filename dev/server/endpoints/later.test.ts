/*
 * Drives a test server through its endpoints and moves its clock by hand to check what happens
 * later: scheduled messages and automatic apologies. Each test calls open for a server of its own,
 * then alternates between requests and pass, which advances the time. Results are read the way a
 * person would see them: ahmad's view of the chat for what arrived, sara's list for what still
 * waits. The steps within a test build on each other, so their order and the hours passed matter.
 */
import { expect, test } from "vitest";
import { defaultAutoApologySettings } from "../../../src/chat/compose/autoApology";
import type { ScheduledMessage } from "../../../src/chat/compose/scheduledMessages";
import type { MessagesAnswer } from "../../../src/core/records";
import { HOUR_MS } from "../spans";
import { openServer } from "../testServer";

/** a Monday, nine in the morning */
const START = Date.UTC(2027, 0, 4, 9);
const CHAT = { scope: "dm", scopeId: "user-ahmad~user-sara" };
const ADDRESS = `scope=dm&id=${CHAT.scopeId}`;

function open() {
  const { ask, pass, server } = openServer();
  return {
    ask,
    server,
    pass,
    // Undefined while ahmad sees no messages, hence the optional chaining where it is used.
    last: () => ask<MessagesAnswer>("ahmad", `/messages?${ADDRESS}`).value.messages.at(-1),
    waiting: () => ask<{ scheduled: ScheduledMessage[] }>("sara", `/scheduled?${ADDRESS}`).value.scheduled,
    schedule: (text: string, sendAt: number) =>
      ask("sara", "/scheduled", { action: "create", ...CHAT, text, sendAt }).status,
    write: (who: string, text: string) => ask(who, "/messages", { ...CHAT, text }),
  };
}

test("a message for later goes out when its time has come, once, or says why it couldn't", () => {
  const { ask, pass, last, waiting, schedule } = open();
  // A time that isn't in the future is refused, and START is the present moment here.
  expect(schedule("متأخرة", START)).toBe(400);
  schedule("بعد ساعة", START + HOUR_MS);
  schedule("بعد ساعتين", START + 2 * HOUR_MS);
  expect(waiting().map(({ text }) => text)).toEqual(["بعد ساعة", "بعد ساعتين"]);

  pass(HOUR_MS);
  expect(last()).toMatchObject({ text: "بعد ساعة", sender: "user-sara" });
  // With sara removed from ahmad's people, her second message can't be delivered. It must stay in
  // her list as failed, with a reason, until she cancels it.
  ask("ahmad", "/social", { action: "remove", target: "user-sara" });
  pass(HOUR_MS);
  const [failed] = waiting();
  expect(failed).toMatchObject({ text: "بعد ساعتين", status: "failed", error: expect.any(String) });
  ask("sara", "/scheduled", { action: "cancel", id: failed?.id });
  expect(waiting()).toEqual([]);
});

test("nothing goes out for whoever was banned meanwhile", () => {
  const { server, pass, last, schedule } = open();
  schedule("بعد ساعة", START + HOUR_MS);
  server.control({ ban: { who: "sara", reason: "إزعاج" } });
  pass(HOUR_MS);
  // Compares with the text instead of expecting silence, since the chat may hold earlier messages.
  expect(last()?.text).not.toBe("بعد ساعة");
});

test("who is busy apologises by itself, within the hours, to those who accept it, once in eight hours", () => {
  const { ask, pass, last, write } = open();
  const save = (who: string, wish: object) => {
    // A zero offset makes the minutes below count in UTC, like START.
    const settings = { ...defaultAutoApologySettings(), offsetMinute: 0, ...wish };
    const consent = { confirmSending: true, confirmReceiving: true };
    return ask(who, "/auto-apology", { scopeId: CHAT.scopeId, settings, ...consent }).status;
  };
  // From Monday evening to Tuesday morning.
  save("sara", { sends: true, days: [1], startMinute: 22 * 60, endMinute: 11 * 60 });
  pass(1);
  // Each call writes a new message from ahmad; an apology shows as sara having the last word.
  const isAnswered = () => {
    write("ahmad", "وينك؟");
    return last()?.sender === "user-sara";
  };
  // It is still 9:00 on Monday, and ahmad hasn't accepted apologies yet.
  expect(isAnswered()).toBe(false);
  save("ahmad", { accepts: true });
  expect(isAnswered()).toBe(false);
  // 9:00 plus 14 hours is 23:00 on Monday, inside the window; the second message comes too soon
  // after the first apology.
  pass(14 * HOUR_MS);
  expect(isAnswered()).toBe(true);
  expect(isAnswered()).toBe(false);
  // Now 9:00 on Tuesday: ten hours since the apology, and still before 11:00.
  pass(10 * HOUR_MS);
  expect(isAnswered()).toBe(true);
  // 19:00 on Tuesday. The eight hours are over, but so is the window.
  pass(10 * HOUR_MS);
  expect(isAnswered()).toBe(false);
});
