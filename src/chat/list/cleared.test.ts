/*
 * Checks the marks of cleared chats as plain data, from reading stored text to hiding a summary.
 */
import { expect, it } from "vitest";
import { readLocalJson } from "../../core/storage/localJson";
import { CLEARED_CHATS_MAX, isClearedSummary, markChatCleared, readClearedChats } from "./cleared";

// In the second case a text, a zero, a null and a key of 200 letters are dropped, each without
// harm to the sound entry.
it.each([
  ['{"dm:a~b":5}', { "dm:a~b": 5 }],
  [`{"dm:a":"5","dm:b":0,"dm:c":null,"${"x".repeat(200)}":5,"dm:d":7}`, { "dm:d": 7 }],
  ["[5]", {}],
  ["{", {}],
  [null, {}],
])("reads only what is sound of %s", (text, cleared) =>
  expect(readClearedChats(readLocalJson("", { getItem: () => text }))).toEqual(cleared),
);

it("forgets the oldest mark beyond the most that it keeps", () => {
  let cleared = {};
  // The oldest mark goes in last and is still the one dropped: age decides, not the order of
  // marking.
  for (let at = CLEARED_CHATS_MAX + 1; at >= 1; at--) cleared = markChatCleared(cleared, `dm:${at}`, at);
  expect(Object.keys(cleared)).toHaveLength(CLEARED_CHATS_MAX);
  expect(cleared).not.toHaveProperty("dm:1");
});

it("hides a cleared chat until something newer arrives", () => {
  const cleared = { "dm:a": 12 };
  expect([11, 12, 13].map((at) => isClearedSummary(cleared, "dm:a", at))).toEqual([true, true, false]);
  expect(isClearedSummary(cleared, "dm:b", 0)).toBe(false);
});
