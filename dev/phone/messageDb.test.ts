/*
 * Checks how a change acts on the held rows, and that state fields are merged. Each case runs one
 * change on the same five rows and compares the ids that are left, joined into one text.
 */
import { expect, test } from "vitest";
import type { RowChange } from "../../src/core/device";
import { applyChange } from "./messageDb";

const row = (id: string, at: number, more = {}) => ({ id, at, sender: "", expires: 0, body: id, ...more });
/**
 * Rows b and c share the moment 2, so cases can show that the id decides there. Only d has a
 * sender.
 */
const held = { rows: [row("a", 1), row("b", 2), row("c", 2), row("d", 3, { sender: "x" }), row("e", 4)] };

const cases: [name: string, change: Partial<RowChange>, left: string][] = [
  ["a range goes with both of its ends", { replace: { fromAt: 2, fromId: "b", toAt: 3, toId: "d" } }, "ae"],
  ["of one moment, the text of the id decides", { replace: { fromAt: 2, fromId: "c" } }, "ab"],
  [
    "new rows stay, also inside the range that they replace",
    { replace: { fromAt: 0, fromId: "" }, upsert: [row("f", 2)] },
    "f",
  ],
  ["what comes before a position goes, the position stays", { dropBefore: { at: 2, id: "c" } }, "cde"],
  ["new rows are subject to what is removed", { upsert: [row("f", 5), row("g", 6)], removeIds: ["f"] }, "abcdeg"],
  ["a sender's rows, cleared rows and expired rows go", { removeSenders: ["x"], clearedAt: 2 }, "e"],
  ["a row that never expires stays", { upsert: [row("f", 5, { expires: 9 })], now: 9 }, "abcde"],
  ["only the newest are kept, counted after the removal", { keep: 2, removeIds: ["e"] }, "cd"],
];

// The case is spread last, so its own upsert or keep wins over the defaults. The default of 500 is
// far above the row count and cuts nothing.
test.each(cases)("%s", (_, change, left) => {
  const { rows } = applyChange(held, { owner: "", chat: "", upsert: [], keep: 500, ...change });
  expect(rows.map(({ id }) => id).join("")).toBe(left);
});

test("a state keeps the fields that a change doesn't name", () => {
  const before = { rows: [], state: { syncedAt: 1, meta: "m" } };
  const { state } = applyChange(before, { owner: "", chat: "", upsert: [], keep: 5, state: { syncedAt: 2 } });
  expect(state).toEqual({ syncedAt: 2, meta: "m" });
});
