/*
 * Walks readers through the window functions as plain values, with no list on screen. Rows are
 * generated with their number as id, and each function returns the next reader, which a test
 * either feeds into another call or checks directly. Since a reader holds only row ids, `drawn`
 * resolves it against a row list to get the numbers of the rows at both ends. That list has to be
 * the one the reader was last brought up to date with, or an end may be looked up in vain.
 */
import { describe, expect, it } from "vitest";
import type { RowMessage } from "./types";
import {
  followRows,
  LIST_MAX_SPAN,
  NEW_READER,
  type Reader,
  scrolledTo,
  showMoreAbove,
  showRow,
  spanOf,
  toNewest,
} from "./window";

const rowsTo = (last: number, first = 1): RowMessage[] =>
  Array.from({ length: last - first + 1 }, (_, index) => ({ id: `${first + index}`, created_at: first + index }));
/** The numbers of the first and the last row drawn. */
function drawn(reader: Reader, rows: RowMessage[]) {
  const ids = rows.map(({ id }) => id);
  const { start, stop } = spanOf(ids, reader);
  // `stop` is exclusive, so the last row drawn stands one before it.
  return [Number(ids[start]), Number(ids[stop - 1])];
}
/**
 * Confirmation changes the id from "pending-a" to the row's number while `clientId` stays "a", the
 * only link between the two states.
 */
const own = (at: number, phase: "sending" | "sent" = "sending"): RowMessage => ({
  id: phase === "sent" ? `${at}` : "pending-a",
  clientId: "a",
  text: "",
  sender: "me",
  name: "",
  created_at: at,
  phase,
});

describe("the reader", () => {
  // With no rows before, any newest row counts as news, so the reader comes back placed, at the
  // bottom and anchored: for 100 rows at "77".
  const at = (rows: RowMessage[]) => followRows(NEW_READER, [], rows).reader;

  it("sees the last 24 of 1,000 rows, 8 more near the edge, and never more than 60, up and down again", () => {
    const rows = rowsTo(1_000);
    let reader = at(rows);
    expect(drawn(reader, rows)).toEqual([977, 1_000]);
    // 300 px is just within the edge limit: the start index goes from 976 to 968, which is row
    // 969.
    reader = scrolledTo(reader, rows, { above: 300, below: 900 });
    expect(drawn(reader, rows)).toEqual([969, 1_000]);
    const go = (above: number, below: number) => {
      for (let step = 0; step < 130; step++) {
        reader = scrolledTo(reader, rows, { above, below });
        const [first = 0, last = 0] = drawn(reader, rows);
        expect(last - first).toBeLessThan(LIST_MAX_SPAN);
      }
    };
    // From index 968 the top takes 121 steps of 8, so 130 suffice; the surplus ones must change
    // nothing.
    go(0, 9_000);
    expect(drawn(reader, rows)).toEqual([1, 60]);
    // The end of what is drawn is not the bottom.
    expect(scrolledTo(reader, rows, { above: 9_000, below: 0 })).toMatchObject({ atBottom: false, end: "68" });
    // The end goes from 60 to 1,000 in 118 steps, the last one cut short. `atBottom` turns true
    // only one step later, as it is judged by what was drawn before the move.
    go(9_000, 0);
    expect(drawn(reader, rows)).toEqual([941, 1_000]);
    expect(reader).toMatchObject({ atBottom: true });
    expect(reader.end).toBeUndefined();
  });

  it("keeps the first row while others come in below: only the new one is drawn", () => {
    const [first, last] = drawn(followRows(at(rowsTo(100)), rowsTo(100), rowsTo(101)).reader, rowsTo(101));
    expect([first, last]).toEqual([77, 101]);
  });

  it("far up draws nothing of what comes in below, and all of the newest once asked for or written", () => {
    // 101 rows are more than the maximum span, but followRows trims only a window that reaches the
    // end of the list.
    const far = { ...at(rowsTo(500)), anchor: "100", end: "200", atBottom: false };
    const { reader, scroll } = followRows(far, rowsTo(500), rowsTo(501));
    expect(drawn(reader, rowsTo(501))).toEqual([100, 200]);
    expect([reader.newBelow, scroll]).toEqual([true, undefined]);
    expect(drawn(toNewest(reader), rowsTo(501))).toEqual([478, 501]);
    const wrote = followRows(far, rowsTo(500), [...rowsTo(500), own(501)]);
    expect(wrote).toMatchObject({ reader: { anchor: "478", atBottom: true }, scroll: { to: "bottom" } });
    expect(wrote.reader.end).toBeUndefined();
  });

  it("stays where it is when the rows at both ends of what is drawn are deleted", () => {
    // The replacements come from the rows before the deletion: the survivors of 100 to 200 begin
    // at 101 and end at 199.
    const far = { ...at(rowsTo(500)), anchor: "100", end: "200", atBottom: false };
    const left = rowsTo(500).filter(({ id }) => id !== "100" && id !== "200");
    expect(drawn(followRows(far, rowsTo(500), left).reader, left)).toEqual([101, 199]);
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
    // `slice(1)` shifts the index by one, so `steps[index]` is the state just before `rows`. The
    // first step is matched by `clientId`, the second by id "12", since the server's row has no
    // `clientId`.
    for (const [index, rows] of steps.slice(1).entries())
      expect(followRows(before, steps[index] ?? [], rows).reader.newBelow).toBe(false);
  });

  it("finds a row that isn't drawn, and none that isn't loaded", () => {
    const rows = rowsTo(300);
    const found = showRow(at(rows), rows, "100") as Reader;
    // Index 99 less 10 rows above gives 89, and 34 rows from there end at row 123.
    expect(drawn(found, rows)).toEqual([90, 123]);
    expect(found.atBottom).toBe(false);
    expect(drawn(showRow(found, rows, "290") as Reader, rows)).toEqual([280, 300]);
    // Row 290 is already among 277 to 300, so the reader stays at the bottom.
    expect(showRow(at(rows), rows, "290")).toEqual(at(rows));
    expect(showRow(at(rows), rows, "0")).toBeUndefined();
  });

  it("shows what is loaded above before more is asked for", () => {
    expect(drawn(showMoreAbove(at(rowsTo(100)), rowsTo(100)) as Reader, rowsTo(100))).toEqual([69, 100]);
    expect(showMoreAbove(at(rowsTo(20)), rowsTo(20))).toBeUndefined();
  });
});
