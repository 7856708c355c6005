/*
 * Runs a table of selections through the `fits` checks of the toolbar's offers and through
 * `canReact`, with no thread or drawn component. Each case lays its changes over one open private
 * chat, then compares the ids that fit, joined with spaces, with the expected string.
 */
import { expect, test } from "vitest";
import type { Message } from "../../core/records";
import type { Situation } from "../thread/selection";
import { canReact, OFFERS } from "./offers";

const NOW = 3_600_000_000;
const here: Situation = { scope: "dm", me: "me", now: NOW, closed: false, canModerate: false, stars: [] };
const own: Message = { id: "1", sender: "me", created_at: NOW - 1, text: "نص" };
/**
 * Spreading `own` keeps the text and the time, so the two differ only in id and sender.
 */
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
  ["an own sticker", [{ ...own, text: "[[sticker:love]]" }], {}, "pin reply star forward delete info react"],
  ["a call", [call], {}, "reply star delete"],
  ["two, one of them a call", [own, call], {}, "copy star delete"],
])("%s offers", (_, rows, change, offers) => {
  // The rows come last, and `one` is the first of them: in the cases with two messages it is the
  // own text.
  const choice = { ...here, ...change, rows, one: rows[0] as Message };
  // Entries come in the order they are written in `OFFERS`, so moving one there fails these cases
  // too.
  const offered = Object.entries(OFFERS).flatMap(([id, { fits }]) => (fits(choice) ? id : []));
  // Reacting is no entry of `OFFERS`; its word is put at the end by hand.
  expect([...offered, ...(canReact(choice) ? ["react"] : [])].join(" ")).toBe(offers);
});
