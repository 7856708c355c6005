/*
 * Feeds small pages of numbered messages through the thread's history functions and compares what
 * is left on the screen. Each result goes in as the history held for the next step, so one test
 * plays a whole course of answers. Nothing reads a clock: the time is handed in as a constant,
 * which lets a message expire exactly when the test wants it.
 */
import { describe, expect, it, test } from "vitest";
import type { SyncView } from "../../core/messages/merge";
import type { Message } from "../../core/records";
import { applyChanges, type History, NO_HISTORY, paint, takeAnswer, takeOffline, takeOlder } from "./history";

const NOW = 1_000_000;
/**
 * Padded so that ids sort as their numbers do: "m009" stands before "m010", where "m9" would come
 * after "m10".
 */
const id = (number: number) => `m${String(number).padStart(3, "0")}`;
const message = (number: number, more: Partial<Message> = {}): Message => ({
  id: id(number),
  created_at: number,
  text: `${number}`,
  ...more,
});
const messages = (from: number, to: number) =>
  Array.from({ length: to - from + 1 }, (_, index) => message(from + index));
/**
 * A page that starts at message 1 has nothing before it, so by default it counts as the whole
 * history.
 */
const page = (from: number, to: number, more: Partial<SyncView> = {}): SyncView => ({
  messages: messages(from, to),
  hasMore: from > 1,
  viaStore: false,
  ...more,
});
const take = (held: History, answer: SyncView, atBottom = true) =>
  takeAnswer(held, answer, answer.messages, { atBottom, now: NOW });
const shown = ({ older, latest }: History) => [...older, ...latest].map(({ created_at }) => created_at);
const range = (from: number, to: number) => messages(from, to).map(({ created_at }) => created_at);

describe("the rows above the newest page", () => {
  it("never miss one in the middle, wherever the reader has been", () => {
    let held = take(NO_HISTORY, page(11, 20)).history;
    // With the reader further up, rows 11 and 12 fall off the newest page and move into `older`.
    // Back at the bottom, the next answer drops them, as nobody has paged back.
    held = take(held, page(13, 22), false).history;
    expect(shown(held)).toEqual(range(11, 22));
    held = take(held, page(16, 25)).history;
    expect(shown(held)).toEqual(range(16, 25));
  });

  it("go when messages are missing between them and the answer", () => {
    let held = take(NO_HISTORY, page(21, 30)).history;
    held =
      takeOlder({ ...held, keepsOlder: true }, message(21), { messages: messages(11, 20), hasMore: true }, NOW) ??
      NO_HISTORY;
    expect(shown(held)).toEqual(range(11, 30));
    // `keepsOlder` holds on to the rows even at the bottom: 21 to 24 fall off the newest page and
    // join 11 to 20.
    held = take(held, page(25, 34), true).history;
    expect(shown(held)).toEqual(range(11, 34));
    const taken = take(held, page(51, 60), false);
    expect(taken.leftGap).toBe(true);
    expect(shown(taken.history)).toEqual(range(51, 60));
    expect(taken.history).toMatchObject({ hasMore: true, keepsOlder: false });
  });

  it("go when the server says that their changes are too many, or that it holds no more than its answer", () => {
    const held = { ...take(NO_HISTORY, page(21, 30)).history, older: messages(11, 20), keepsOlder: true };
    expect(shown(take(held, page(21, 30, { changesOverflow: true })).history)).toEqual(range(21, 30));
    expect(shown(take(held, page(26, 30, { hasMore: false })).history)).toEqual(range(26, 30));
  });

  it("take no page that was asked for from a row that is gone", () => {
    const held = { ...take(NO_HISTORY, page(51, 60)).history, keepsOlder: true };
    const answer = { messages: messages(11, 20), hasMore: true };
    // The page belongs in front of 21, but the first row is now 51.
    expect(takeOlder(held, message(21), answer, NOW)).toBeUndefined();
  });
});

test("what has disappeared comes back neither from the device, nor while it is offline, nor from further up", () => {
  // Expiry includes its own moment: `NOW` is already gone, `NOW + 1` still lives, and 0 means no
  // expiry.
  const gone = message(2, { expires_at: NOW });
  const rows = [message(1, { expires_at: 0 }), gone, message(3, { expires_at: NOW + 1 })];
  const painted = paint(NO_HISTORY, { messages: rows, pinned: [gone] }, NOW);
  expect(shown(painted)).toEqual([1, 3]);
  expect(painted.pinned).toEqual([]);
  const held = { ...NO_HISTORY, older: rows, latest: messages(4, 5), keepsOlder: true };
  expect(shown(takeOffline(held, NOW))).toEqual([1, 3, 4, 5]);
  expect(shown(take(held, page(4, 5)).history)).toEqual([1, 3, 4, 5]);
});

test("deleted and hidden messages change the rows that no answer brings again, quotes included", () => {
  const rows = [
    message(1, { file_id: "f", reactions: [{ e: "👍", u: "x" }] }),
    message(2),
    message(3, { reply_to: id(1), reply_text: "1" }),
    message(4, { reply_to: id(2), reply_text: "2" }),
  ];
  // Message 2 is both hidden and deleted: the hiding wins although the deletion comes later, so
  // its row goes altogether.
  const changes = [
    { id: id(2), kind: "hide" as const },
    { id: id(2), kind: "delete" as const },
    { id: id(1), kind: "delete" as const },
  ];
  expect(applyChanges(rows, changes, NOW)).toMatchObject([
    { id: id(1), text: "", file_id: null, reactions: [], deleted_at: NOW },
    { id: id(3), text: "3", reply_text: "", reply_deleted: NOW },
    { id: id(4), text: "4", reply_text: "", reply_deleted: NOW },
  ]);
});
