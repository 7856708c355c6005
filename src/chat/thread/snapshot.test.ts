/*
 * Checks what a snapshot keeps of an answer and which stored values are accepted back.
 */
import { expect, test } from "vitest";
import { makeChatSnapshot, readChatSnapshot } from "./snapshot";

const messages = (count: number) =>
  Array.from({ length: count }, (_, index) => ({ id: `${index}`, created_at: index }));

test("a snapshot holds the last 60 messages, and knows of more", () => {
  const long = makeChatSnapshot({ messages: messages(75), hasMore: false }, 5);
  // Of 75 rows the first 15 are cut, which makes `hasMore` true although the answer said false.
  expect(long).toMatchObject({ messages: messages(75).slice(15), hasMore: true, savedAt: 5 });
  const bare = { v: 1, receipts: [], pinned: [], disappear: 0, recipientCount: 1, hasMore: false, savedAt: 5 };
  expect(makeChatSnapshot({ messages: messages(10) }, 5)).toEqual({ ...bare, messages: messages(10) });
  expect(makeChatSnapshot(undefined, 5)).toBeNull();
});

test("only a sound snapshot of this version is used", () => {
  const sound = makeChatSnapshot({ messages: messages(2) }, 5);
  expect(readChatSnapshot(sound)).toBe(sound);
  // Another version, a time stored as text, a bare string and nothing at all are each refused
  // whole.
  const damaged = [{ ...sound, v: 2 }, { ...sound, messages: [{ id: "a", created_at: "1" }] }, "text", undefined];
  expect(damaged.map(readChatSnapshot)).toEqual([null, null, null, null]);
});
