import { inOrder } from "../../core/messages/merge";
import type { RowMessage, ScrollTarget } from "./types";

/** rows drawn from the end of the list */
export const LIST_WINDOW = 80;
/** rows added above when the reader comes near the first one */
export const LIST_STEP = 60;
/** a longer window goes back to the last rows once the reader is down again */
export const LIST_MAX_SPAN = 240;

const NEAR_TOP = 400;
const NEAR_BOTTOM = 80;
/** rows shown above one that was jumped to */
const ROWS_ABOVE_TARGET = 10;

export function windowStart(ids: string[], anchorId?: string, size = LIST_WINDOW): number {
  const anchor = anchorId === undefined ? -1 : ids.indexOf(anchorId);
  return anchor >= 0 ? anchor : Math.max(0, ids.length - size);
}

export const stepBack = (start: number, step = LIST_STEP): number => Math.max(0, start - step);

export const windowTooLong = (count: number, start: number, max = LIST_MAX_SPAN): boolean => count - start > max;

/** Where in the list the reader is. */
export interface Reader {
  /** the first row drawn */
  anchor?: string;
  atBottom: boolean;
  /** something came in below */
  newBelow: boolean;
  /** the list has been scrolled to its end once */
  placed: boolean;
}

export const NEW_READER: Reader = { atBottom: true, newBelow: false, placed: false };

export const idsOf = (rows: RowMessage[]): string[] => rows.map(({ id }) => id);

/** Where the reader stands after the rows have changed, and whether the list follows down to the newest one. */
export function followRows(
  reader: Reader,
  before: RowMessage[],
  rows: RowMessage[],
): { reader: Reader; scroll?: ScrollTarget } {
  const ids = idsOf(rows);
  const shortest = windowStart(ids);
  let start = Math.min(windowStart(ids, reader.anchor), shortest);
  if (reader.atBottom && windowTooLong(ids.length, start)) start = shortest;
  // The first row stays where it is while others come in below: a window that moved along would redraw its top.
  const held = { ...reader, anchor: ids[start] };

  const newest = rows.at(-1);
  if (!newest || !isNews(before.at(-1), newest)) return { reader: held };
  const follows = reader.atBottom || !reader.placed || ("phase" in newest && newest.phase === "sending");
  if (!follows) return { reader: { ...held, newBelow: true } };
  return {
    reader: { ...held, atBottom: true, newBelow: false, placed: true },
    scroll: { to: "bottom", smooth: false },
  };
}

/** A newest row that was only confirmed, or that comes up because the one below it went, is no news. */
function isNews(last: RowMessage | undefined, newest: RowMessage): boolean {
  if (!last) return true;
  const isConfirmed = "clientId" in last && "clientId" in newest && last.clientId === newest.clientId;
  return last.id !== newest.id && !isConfirmed && inOrder(last, newest) < 0;
}

/** The reader has moved; near the top of the window it grows. `above` and `below`: px outside the visible part. */
export function scrolledTo(reader: Reader, rows: RowMessage[], { above, below }: { above: number; below: number }) {
  const atBottom = below < NEAR_BOTTOM;
  const ids = idsOf(rows);
  const start = windowStart(ids, reader.anchor);
  const anchor = above <= NEAR_TOP && start > 0 ? ids[stepBack(start)] : reader.anchor;
  if (atBottom === reader.atBottom && anchor === reader.anchor && !(atBottom && reader.newBelow)) return reader;
  return { ...reader, anchor, atBottom, newBelow: reader.newBelow && !atBottom };
}

/** Makes sure that a row is drawn; nothing when the list doesn't hold it. */
export function showRow(reader: Reader, rows: RowMessage[], id: string): Reader | undefined {
  const ids = idsOf(rows);
  const index = ids.indexOf(id);
  if (index < 0) return undefined;
  if (index >= windowStart(ids, reader.anchor)) return reader;
  // No longer at the end: the list must not follow its new rows down there.
  return { ...reader, anchor: ids[stepBack(index, ROWS_ABOVE_TARGET)], atBottom: false };
}
