/*
 * Checks the rules for editing, deleting for everyone and starring, against one fixed situation in
 * which single fields are varied.
 */
import { expect, test } from "vitest";
import type { Message } from "../../core/records";
import { canDeleteForEveryone, canEditMessage, type Situation, toggledStars } from "./selection";

const HOUR = 3_600_000;
const NOW = 1_000 * HOUR;
const here: Situation = { scope: "dm", me: "me", now: NOW, closed: false, canModerate: false, stars: [] };
const own: Message = { id: "1", sender: "me", created_at: NOW - HOUR, text: "نص" };
const others: Message = { ...own, id: "2", sender: "a" };
const deleted: Message = { ...others, id: "3", text: "", deleted_at: NOW };

test("an own text can be changed for 48 hours", () => {
  const sent = (ago: number, more: Partial<Message> = {}) =>
    canEditMessage({ ...own, created_at: NOW - ago, ...more }, here);
  // The limit is exclusive: 47 hours pass, 48 hours and a minute don't.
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
  // A row that is already deleted blocks the whole selection, even for a moderator.
  expect(canDeleteForEveryone([own, deleted], { ...here, canModerate: true })).toBe(false);
  expect(canDeleteForEveryone([own], { ...here, closed: true })).toBe(false);
});

test("stars are set for all unless all have one", () => {
  // "a" has no star yet, so both end up with one and "b" isn't doubled.
  expect(toggledStars(["b"], ["a", "b"])).toEqual(["b", "a"]);
  // Both have one, so both lose it; "c" wasn't chosen and stays.
  expect(toggledStars(["b", "a", "c"], ["a", "b"])).toEqual(["c"]);
});
