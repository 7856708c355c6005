/*
 * Checks how server rows and waiting own messages become one list, and how that list becomes rows
 * to draw. The merging cases build one server row and one or more pending ones, let `findTwins`
 * pair them and compare the ids that `mergeRows` leaves. The presenter test calls a single
 * `present` several times in a row. Its calls depend on their order, because each is compared with
 * the rows the previous one kept.
 */
import { describe, expect, it, test } from "vitest";
import type { Message } from "../../core/records";
import type { PendingMessage } from "../send/pending";
import { createRowPresenter, type Marking, mergeRows, receiptState } from "./rows";
import { findTwins } from "./twins";

const DAY = 86_400_000;
/**
 * Local noon, so offsets of a few milliseconds stay within the day and one `DAY` more lands on the
 * next date.
 */
const NOON = new Date(2027, 0, 4, 12).getTime();
/**
 * The text defaults to the id, which is why a quote of message "1" reads "1" further down.
 */
const message = (id: string, at: number, more: Partial<Message> = {}): Message => ({
  id,
  sender: "me",
  created_at: NOON + at,
  text: id,
  ...more,
});
/**
 * `after` lies 10 ms before noon: a server row stamped exactly then, at -10, is expected not to be
 * taken for this message.
 */
const pending = (text: string, at: number, more: Partial<PendingMessage> = {}): PendingMessage => ({
  id: `pending-${text}`,
  clientId: text,
  text,
  sender: "me",
  name: "",
  created_at: NOON + at,
  after: NOON - 10,
  phase: "sending",
  posted: true,
  ...more,
});

test("a message counts as delivered or read once it is so for everyone it is for", () => {
  const mark = (user_id: string, delivered_at: number, read_at: number) => ({ user_id, delivered_at, read_at });
  // For a message from 10, "me" is skipped as the sender. a and b have read it (10, 12), c has not
  // (9), so `readCount` is 2 of 3. b counts as delivered through its reading time alone, which
  // makes 3 of 3.
  const receipts = [mark("me", 99, 99), mark("a", 10, 10), mark("b", 0, 12), mark("c", 10, 9)];
  const sent = { sender: "me", created_at: 10 };
  expect(receiptState(sent, receipts, "group", 3)).toEqual({ read: false, delivered: true, readCount: 2 });
  // With nobody to reach, zero of zero must not pass as read.
  expect(receiptState(sent, receipts, "group", 0)).toMatchObject({ read: false, delivered: false });
  expect(receiptState(sent, receipts, "dm", 3)).toMatchObject({ read: true, delivered: true });
  // Nobody's marks reach 13; the latest is b's 12.
  expect(receiptState({ ...sent, created_at: 13 }, receipts, "dm", 1)).toMatchObject({ read: false, delivered: false });
});

/** The list as a chat shows it when the server's rows came with an answer that was asked for after the message left. */
function shownIds(own: PendingMessage[], servers: Message[], left = 1): string[] {
  // Each server row is noted as first seen when `left` messages had departed. An own message with
  // `left: 2` therefore finds a row seen at 1 already standing there, and both stay.
  const sightings = { confirmed: new Map([["known", "x"]]), seen: new Map(servers.map(({ id }) => [id, left])) };
  return mergeRows(own, [], servers, findTwins(new Map(), own, servers, sightings)).map(({ id }) => id);
}

describe("an own message stands in the list once", () => {
  it.each<[string, PendingMessage, Message, string[]]>([
    ["confirmed", pending("hi", 0, { id: "1", phase: "sent" }), message("1", 5, { text: "hi" }), ["1"]],
    ["arrived, the confirmation lost", pending("hi", 0), message("1", 5, { text: "hi" }), ["1"]],
    ["arrived, by a clock that is behind", pending("hi", DAY), message("1", 5, { text: "hi" }), ["1"]],
    [
      "failed: that is shown",
      pending("hi", 0, { phase: "failed" }),
      message("1", 5, { text: "hi" }),
      ["1", "pending-hi"],
    ],
    ["the same text sent again", pending("hi", 9), message("known", 5, { text: "hi" }), ["known", "pending-hi"]],
    ["the same text as the last one", pending("hi", 9), message("1", -10, { text: "hi" }), ["1", "pending-hi"]],
    [
      "the same text as one whose confirmation this phone has forgotten",
      pending("hi", 0, { posted: false }),
      message("1", 5, { text: "hi" }),
      ["1", "pending-hi"],
    ],
    ["somebody else's", pending("hi", 9), message("1", 5, { text: "hi", sender: "a" }), ["1", "pending-hi"]],
    [
      "the same text as one that stood there before it left",
      pending("hi", 9, { left: 2, after: 0 }),
      message("1", 5, { text: "hi" }),
      ["1", "pending-hi"],
    ],
  ])("%s", (_, own, servers, expected) => {
    // Server rows come first even when the own one has the earlier time, since `mergeRows` sorts
    // the two groups separately.
    expect(shownIds([own], [servers])).toEqual(expected);
  });

  it("for each of two that say the same", () => {
    // One server row may stand for only one pending message, so the second "hi" stays.
    const second = pending("hi", 1, { id: "b", clientId: "b" });
    expect(shownIds([pending("hi", 0), second], [message("1", 0, { text: "hi" })])).toEqual(["1", "b"]);
  });

  it("for each of several photos without a word", () => {
    const photo = (id: string) =>
      pending("", 0, { id, clientId: id, file: new File([], "1.jpg"), leftWith: [`file-${id}`, `new-${id}`] });
    // Without text to compare, the file id decides: "file-b" is among what photo b left with, so a
    // remains.
    const arrived = message("1", 5, { text: "", file_id: "file-b" });
    expect(shownIds([photo("a"), photo("b")], [arrived])).toEqual(["1", "a"]);
  });
});

test("an answer quotes from the start", () => {
  const [, answer] = mergeRows(
    [pending("hi", 9, { replyTo: "1" })],
    [],
    [message("1", 5, { name: "سارة" })],
    new Map(),
  );
  expect(answer).toMatchObject({ reply_to: "1", reply_name: "سارة", reply_text: "1" });
});

test("only rows in which something changes are new objects", () => {
  const present = createRowPresenter();
  const marking: Marking = {
    me: "me",
    scope: "dm",
    receipts: [],
    recipientCount: 1,
    selected: [],
    stars: [],
    translations: new Map(),
    isSaving: false,
    zone: 0,
  };
  const keys = new Map([["3", "c"]]);
  const rows = [message("1", 0), message("2", 1, { sender: "a" })];
  const first = present(rows, keys, marking);
  expect(first.map(({ showDay }) => showDay)).toEqual([true, false]);
  // A new array with the same message objects must give back the very same list, not just an equal
  // one.
  expect(present([...rows], keys, { ...marking })).toBe(first);

  // The new row is one millisecond less than a day after its neighbour, so the dates themselves
  // are compared, and they differ.
  const sending = present([...rows, pending("c", DAY)], keys, marking);
  expect(sending.slice(0, 2)).toEqual(first);
  expect(sending[0]).toBe(first[0]);
  expect(sending[2]).toMatchObject({ key: "c", showDay: true });
  // `keys` maps the server's id "3" to "c", so the row keeps its key when the sent message
  // replaces the pending one.
  const sent = present([...rows, message("3", DAY)], keys, marking);
  expect(sent[2]).toMatchObject({ key: "c" });

  const receipts = [
    { user_id: "a", delivered_at: NOON, read_at: NOON },
    { user_id: "me", delivered_at: NOON + 1, read_at: NOON + 1 },
  ];
  // Only the own row changes. The other's row stays the same object, although the reader's own
  // receipt now covers it.
  const read = present(rows, keys, { ...marking, receipts });
  expect(read[0]).toMatchObject({ read: true });
  expect(read[1]).toBe(first[1]);

  // Its own time says nothing about a message that the server doesn't have.
  const late = present([pending("d", -1)], keys, { ...marking, receipts });
  expect(late[0]).toMatchObject({ read: false, delivered: false });
});
