/*
 * Checks the rules behind the chat lists: what is archived, filtered, sorted, offered, found and
 * said when nothing is left. Nearly all are plain functions of their arguments, and where time
 * matters the tests pass a fixed NOW, so no clock needs faking. Most cases build on one default
 * chat and change only the fields they are about.
 */
import { describe, expect, it } from "vitest";
import { isMuted, MUTE_FOREVER } from "../../core/muted";
import type { ChatSummary, GroupChat, Person } from "../../core/records";
import { emptyReason, finder, foundChats } from "./found";
import {
  chatMatchesFilter,
  groupChats,
  isArchived,
  type ListedChat,
  muteUntil,
  nextChange,
  normalizeChatFilter,
  privateChats,
  recentChats,
  shownChats,
  sortChatRows,
  summaryLines,
} from "./rules";

/**
 * Noon on 3 May 2026 in local time, as months count from zero. Local, because the end of the day
 * is reckoned locally too.
 */
const NOW = new Date(2026, 4, 3, 12).getTime();
const HOUR = 3_600_000;
/**
 * The news is an hour old by default, and the archive cases below are set against that hour.
 */
const chat = (part: Partial<ChatSummary> = {}): ChatSummary => ({
  scope: "dm",
  id: "a~b",
  at: NOW - HOUR,
  text: "",
  unread: 0,
  ...part,
});
/** Rows named by their first letter, so that an order reads as a word. */
const named = (rows: Record<string, Partial<ChatSummary> | undefined>) =>
  Object.entries(rows).map(([name, part]) => ({ name, chat: part && chat(part) }));
const order = (rows: { name: string }[]) => rows.map(({ name }) => name).join("");

// Archived at the very time of the news still counts as quiet. Archived an hour before it, the
// chat is back, unless a mute still runs; one that ends exactly at NOW has ended.
it.each([
  ["never archived", {}, false],
  ["quiet since", { archivedAt: NOW - HOUR }, true],
  ["with news since", { archivedAt: NOW - 2 * HOUR }, false],
  ["with news, but muted", { archivedAt: NOW - 2 * HOUR, mutedUntil: NOW + 1 }, true],
  ["with news, muted until now", { archivedAt: NOW - 2 * HOUR, mutedUntil: NOW }, false],
])("a chat %s: archived %s", (_, part, archived) => {
  expect(isArchived(chat(part), NOW)).toBe(archived);
});

it("mutes for a while or for good", () => {
  expect(muteUntil(HOUR, NOW)).toBe(NOW + HOUR);
  // Adding NOW would go past the limit, so the sum is cut back to MUTE_FOREVER itself.
  expect(muteUntil(MUTE_FOREVER, NOW)).toBe(MUTE_FOREVER);
  expect(isMuted({ mutedUntil: MUTE_FOREVER }, NOW + 1e12)).toBe(true);
});

// The queries differ from the stored name in the form of a letter, in the @, the capital and the
// space of a username, and in starting at the second word.
it.each(["احمد", "@Ahmad ", "منصور"])("finds a chat by %j", (query) => {
  const graph = { friends: [{ id: "b", name: "أحمد منصور", username: "ahmad" }], requests: [], pending: [] };
  expect(privateChats(graph, "a", () => undefined).filter(finder(query))).toHaveLength(1);
});

it("falls back to all chats when the filter's folder is gone", () => {
  const folders = [{ id: "work", name: "العمل" }];
  expect(["all", "unread", "work", "gone"].map((id) => normalizeChatFilter(id, folders))).toEqual([
    "all",
    "unread",
    "work",
    "all",
  ]);
  expect(chatMatchesFilter(chat({ folderId: "work" }), "work")).toBe(true);
  // Without a summary no filter matches, not even "all".
  expect(chatMatchesFilter(undefined, "all")).toBe(false);
});

it("sorts pinned chats by their pin, the others by their news, and keeps equals as they came", () => {
  const rows = named({
    a: { at: 5 },
    b: { at: 9 },
    c: { pinnedAt: 1, at: 8 },
    d: { pinnedAt: 2, at: 1 },
    e: { at: 5 },
  });
  // The pins 2 and 1 put d and c first, whatever their news. Then b with 9, a and e with 5 each in
  // the order given, and f, whose missing chat counts as 0.
  expect(order(sortChatRows([...rows, { name: "f", chat: undefined }]))).toBe("dcbaef");
});

it("offers the chats to go on with: unread ones first, muted ones only with news", () => {
  const muted = { mutedUntil: NOW + HOUR };
  const rows = named({
    a: { at: 50 },
    b: { at: 60, ...muted },
    c: { at: 10, unread: 1, ...muted },
    d: { at: 20, unread: 3 },
    e: { at: 70, archivedAt: 80 },
    f: { at: 0 },
    g: { at: 90, pinnedAt: 1 },
    h: undefined,
  });
  // The unread d and c lead, by news at 20 and 10, then g at 90 and a at 50; the pin of g gives it
  // no lead. Left out are b, muted with nothing unread, e, archived after its news, f, with no
  // time, and h, with no chat.
  expect(order(recentChats(rows, 8, NOW))).toBe("dcga");
  // The default count of three cuts off a.
  expect(order(recentChats(rows, undefined, NOW))).toBe("dcg");
});

it("reads a summary's lines without their bullets", () => {
  // Only a bullet at the start of a line goes, so the star and the dash inside a line stay. Blank
  // lines are dropped.
  expect(summaryLines(" - one\n\n•two \n* 3 * 4\nfive - six")).toEqual(["one", "two", "3 * 4", "five - six"]);
});

describe("the lists", () => {
  const person = (id: string): Person => ({ id, name: id });
  const group = (id: string): GroupChat => ({ id, name: id, memberCount: 3 });
  // Sara and the group "new" have no summary here, which is what sets the two lists apart below.
  const chats: Record<string, ChatSummary> = {
    "dm:me~omar": chat({ at: 3 }),
    "dm:ali~me": chat({ at: 2, archivedAt: 2 }),
    "group:old": chat({ scope: "group", at: 1, unread: 2 }),
  };
  const find = (key: string) => chats[key];
  // Ali is no friend yet, only someone who asks, and is listed all the same.
  const social = { friends: [person("omar"), person("sara")], requests: [person("ali")], added: [], pending: [] };
  const people = privateChats(social, "me", find);
  const groups = groupChats([group("new"), group("old")], find);
  const ids = (rows: ListedChat[]) => rows.map(({ party }) => party.id);

  // Sara stays out for want of a summary, while the group "new" is shown under "all" and sorts
  // last, its time counting as 0. The third case leaves Ali out, so the open archive is empty and
  // the usual rows come instead.
  it.each([
    ["people", people, "all", false, ["omar"]],
    ["people's archive", people, "all", true, ["ali"]],
    ["people's empty archive", people.slice(0, 2), "all", true, ["omar"]],
    ["groups", groups, "all", false, ["old", "new"]],
    ["unread groups", groups, "unread", false, ["old"]],
  ])("%s", (_, listed, filter, archive, rows) => {
    expect(ids(shownChats(listed, filter, archive, NOW).rows)).toEqual(rows);
  });

  it("marks who asked to be added", () => {
    expect(people.filter((row) => row.scope === "dm" && row.asks).map(({ party }) => party.id)).toEqual(["ali"]);
  });

  it("shows each message found in its chat, and none of chats that are not listed", () => {
    const hit = (id: string, scope: "dm" | "group", chatId: string) => ({ id, scope, chatId, text: id, at: 1 });
    // Hits 1 and 4 lie in the same chat and give a row each. Hit 2 belongs to a chat that is not
    // listed and gives none.
    const found = foundChats(
      [hit("1", "dm", "me~omar"), hit("2", "dm", "gone~me"), hit("3", "group", "old"), hit("4", "dm", "me~omar")],
      [...people, ...groups],
    );
    expect(found.map(({ found }) => [found.party.id, found.chat?.text])).toEqual([
      ["omar", "1"],
      ["old", "3"],
      ["omar", "4"],
    ]);
  });
});

it("waits for the next mute to end, or for the day to", () => {
  // A mute that is over and a row without a chat do not count, and the endless mute lies beyond
  // midnight, so the day's end comes first.
  const rows = [{ chat: chat({ mutedUntil: NOW - 1 }) }, { chat: chat({ mutedUntil: MUTE_FOREVER }) }, {}];
  expect(nextChange(rows, NOW)).toBe(new Date(2026, 4, 4).getTime());
  expect(nextChange([...rows, { chat: chat({ mutedUntil: NOW + 5 }) }], NOW)).toBe(NOW + 5);
});

// Each case changes the base below. One archived chat is enough for no reason to be given, and a
// typed query is judged by the search alone.
it.each([
  [{ rows: [1] }, undefined],
  [{}, "chats"],
  [{ archived: 1 }, undefined],
  [{ filter: "unread" }, "filter"],
  [{ hasFriends: false }, "friends"],
  [{ query: "x" }, "search"],
  [{ query: "x", searching: true }, undefined],
  [{ query: "x", found: 1 }, undefined],
])("an empty list because of %j: %s", (part, reason) => {
  const none = { rows: [], archived: 0, filter: "all", hasFriends: true, query: "", found: 0, searching: false };
  expect(emptyReason({ ...none, ...part })).toBe(reason);
});
