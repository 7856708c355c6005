import { expect, test } from "vitest";
import type { Message } from "../../core/records";
import { canDeleteForEveryone, canEditMessage, type Situation, selectionOffers, toggledStars } from "./selection";

const HOUR = 3_600_000;
const NOW = 1_000 * HOUR;
const here: Situation = { scope: "dm", me: "me", now: NOW, closed: false, canModerate: false, stars: [] };
const own: Message = { id: "1", sender: "me", created_at: NOW - HOUR, text: "نص" };
const others: Message = { ...own, id: "2", sender: "a" };
const deleted: Message = { ...others, id: "3", text: "", deleted_at: NOW };
const call: Message = { ...own, id: "4", text: "", payload: { type: "call", mode: "audio" } };

test.each<[string, Message[], Partial<Situation>, string]>([
  ["an own text", [own], {}, "edit pin reply translate copy star forward delete info react"],
  ["another's text", [others], {}, "pin reply translate copy star forward delete more react"],
  ["another's in a ticket", [others], { scope: "ticket" }, "reply translate copy delete"],
  ["an own one that only can be read", [own], { closed: true }, "translate copy star forward delete info"],
  ["an own one in a channel", [own], { scope: "channel" }, "edit pin reply translate copy star forward delete react"],
  [
    "a pinned and starred one",
    [{ ...others, pinned_at: 1 }],
    { stars: ["2"] },
    "unpin reply translate copy unstar forward delete more react",
  ],
  ["two, one of them deleted", [own, deleted], {}, "copy star delete"],
  ["two with a star", [own, others], { stars: ["1", "2"] }, "copy unstar forward delete"],
  ["a call", [call], {}, "reply star delete"],
])("%s offers", (_, rows, change, offers) => {
  expect(selectionOffers(rows, { ...here, ...change }).join(" ")).toBe(offers);
});

test("an own text can be changed for 48 hours", () => {
  const sent = (ago: number, more: Partial<Message> = {}) =>
    canEditMessage({ ...own, created_at: NOW - ago, ...more }, here);
  expect([sent(47 * HOUR), sent(48 * HOUR + 60_000)]).toEqual([true, false]);
  expect([sent(0, { forwarded: 1 }), sent(0, { file_id: "f" }), sent(0, { sender: "a" })]).toEqual([
    false,
    false,
    false,
  ]);
});

test("for everyone, one deletes one's own messages, and a moderator all", () => {
  expect(canDeleteForEveryone([own], here)).toBe(true);
  expect(canDeleteForEveryone([own, others], here)).toBe(false);
  expect(canDeleteForEveryone([own, others], { ...here, canModerate: true })).toBe(true);
  expect(canDeleteForEveryone([own, deleted], { ...here, canModerate: true })).toBe(false);
  expect(canDeleteForEveryone([own], { ...here, closed: true })).toBe(false);
});

test("stars are set for all unless all have one", () => {
  expect(toggledStars(["b"], ["a", "b"])).toEqual(["b", "a"]);
  expect(toggledStars(["b", "a", "c"], ["a", "b"])).toEqual(["c"]);
});
