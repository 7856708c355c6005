import { describe, expect, it, test } from "vitest";
import type { RowMessage } from "./types";
import { followRows, NEW_READER, scrolledTo, showRow, stepBack, windowStart, windowTooLong } from "./window";

const rowsTo = (last: number, first = 1): RowMessage[] =>
  Array.from({ length: last - first + 1 }, (_, index) => ({ id: `${first + index}`, created_at: first + index }));
const ids = (count: number) => rowsTo(count).map(({ id }) => id);
const own = (at: number, phase: "sending" | "sent" = "sending"): RowMessage => ({
  id: phase === "sent" ? `${at}` : "pending-a",
  clientId: "a",
  text: "",
  sender: "me",
  name: "",
  created_at: at,
  phase,
});

test("the window's arithmetic", () => {
  expect(windowStart(ids(50))).toBe(0);
  expect(windowStart(ids(200))).toBe(120);
  expect(windowStart(ids(200), "gone")).toBe(120);
  expect(windowStart(ids(200), "31")).toBe(30);
  expect([stepBack(30), stepBack(130)]).toEqual([0, 70]);
  expect([windowTooLong(400, 150), windowTooLong(390, 150)]).toEqual([true, false]);
});

describe("the reader", () => {
  const at = (rows: RowMessage[]) => followRows(NEW_READER, [], rows).reader;

  it("sees the last 80 of 300 rows, 60 more near the top, and the last 80 again once down", () => {
    const rows = rowsTo(300);
    const opened = at(rows);
    expect(opened.anchor).toBe("221");
    const up = scrolledTo(opened, rows, { above: 400, below: 900 });
    expect(up).toMatchObject({ anchor: "161", atBottom: false });
    const down = { ...up, anchor: "61", atBottom: true };
    expect(followRows(down, rows, rowsTo(301)).reader.anchor).toBe("222");
  });

  it("keeps the first row while others come in below: only the new one is drawn", () => {
    expect(followRows(at(rowsTo(100)), rowsTo(100), rowsTo(101)).reader.anchor).toBe("21");
  });

  it.each([
    { case: "a message comes in at the end", reader: {}, rows: rowsTo(11), follows: true },
    { case: "one comes in while reading further up", reader: { atBottom: false }, rows: rowsTo(11), newBelow: true },
    { case: "an own one leaves", reader: { atBottom: false }, rows: [...rowsTo(10), own(11)], follows: true },
    { case: "the newest is hidden", reader: { atBottom: false }, rows: rowsTo(9) },
    { case: "older ones come in above", reader: { atBottom: false }, rows: rowsTo(10, -5) },
  ])("when $case", ({ reader, rows, follows = false, newBelow = false }) => {
    const before = { ...at(rowsTo(10)), ...reader };
    const after = followRows(before, rowsTo(10), rows);
    expect(after.scroll !== undefined).toBe(follows);
    expect(after.reader.newBelow).toBe(newBelow);
  });

  it("hears no news when the own message below is only confirmed", () => {
    const before = { ...at(rowsTo(10)), atBottom: false };
    const steps = [
      [...rowsTo(10), own(11)],
      [...rowsTo(10), own(12, "sent")],
      [...rowsTo(10), ...rowsTo(12, 12)],
    ];
    for (const [index, rows] of steps.slice(1).entries())
      expect(followRows(before, steps[index] ?? [], rows).reader.newBelow).toBe(false);
  });

  it("finds a row above the window, and none that isn't loaded", () => {
    const rows = rowsTo(300);
    expect(showRow(at(rows), rows, "100")).toMatchObject({ anchor: "90", atBottom: false });
    expect(showRow(at(rows), rows, "250")).toEqual(at(rows));
    expect(showRow(at(rows), rows, "0")).toBeUndefined();
  });
});
