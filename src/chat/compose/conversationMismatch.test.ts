/*
 * Checks when a text counts as addressed to somebody outside the chat, and how the address book
 * treats shared or unusable handles.
 */
import { expect, test } from "vitest";
import { addressBook, checkConversationMismatch } from "./conversationMismatch";

const book = { friend1: "f1", peer1: "p1" };
/**
 * A state that warns for the text below. Each case changes one thing, which alone has to silence
 * the warning or keep it.
 */
const known = { enabled: true, conversationId: "me:dm:me~p1", addressedAccounts: book, recipientAccountIds: ["p1"] };
/**
 * The change is spread last so that it can replace the text too.
 */
const warns = (change: object) => checkConversationMismatch({ ...known, text: "@friend1 هلا", ...change }).warnings;

test.each<[string, object, boolean]>([
  ["a friend who is elsewhere", {}, true],
  ["a friend behind an address", { text: "إلى: @friend1" }, true],
  ["the person of the chat", { text: "@peer1 هلا" }, false],
  ["a handle that nobody known has", { text: "@constructor هلا" }, false],
  ["a handle further on", { text: "قول لـ @friend1" }, false],
  ["one of several recipients", { recipientAccountIds: ["p1", "f1"] }, false],
  ["nobody to compare with", { recipientAccountIds: [] }, false],
  ["too many to compare with", { recipientAccountIds: Array(257).fill("p1") }, false],
  ["while switched off", { enabled: "yes" }, false],
  ["without a chat", { conversationId: "" }, false],
])("%s", (_, change, warned) => {
  expect(warns(change)).toEqual(warned ? [{ code: "addressee-not-in-conversation", count: 1 }] : []);
});

test("a handle that two accounts share belongs to nobody, also when it comes a third time", () => {
  // "twin" is first held by 2, then by nobody once 3 claims it, and the later 2 doesn't win it
  // back. "Sara" and "sara" have the same id and stay one entry. The Arabic handle and the missing
  // one don't fit the pattern.
  const people = [
    { id: "1", username: "Sara" },
    { id: "2", username: "twin" },
    { id: "1", username: "sara" },
    { id: "3", username: "twin" },
    { id: "2", username: "twin" },
    { id: "4", username: "سارة" },
    { id: "5" },
    { id: "6", username: "ali" },
  ];
  expect(addressBook(people)).toEqual([
    ["ali", "6"],
    ["sara", "1"],
  ]);
});
