import { inOrder } from "../../core/messages/merge";
import type { RowMessage, ScrollTarget } from "./types";

/** rows drawn when a chat opens: they fill the screen */
export const LIST_WINDOW = 24;
/** rows added where the reader comes near an end of those drawn: no more than a slow phone draws between two frames */
export const LIST_STEP = 8;
/** with a step more, the most rows drawn: as some come near the reader, the farthest go */
export const LIST_MAX_SPAN = 60;

/** px from an end of what is drawn: less than a step adds */
const NEAR_EDGE = 300;
const NEAR_BOTTOM = 80;
/** rows shown above one that was jumped to */
const ROWS_ABOVE_TARGET = 10;

/** Where in the list the reader is. */
export interface Reader {
  /** the first row drawn */
  anchor?: string;
  /** the last row drawn, while others follow it: then the end of what is drawn is not the bottom */
  end?: string;
  atBottom: boolean;
  /** something came in below */
  newBelow: boolean;
  /** the list has been scrolled to its end once */
  placed: boolean;
}

export const NEW_READER: Reader = { atBottom: true, newBelow: false, placed: false };

/** The rows drawn: from `start` up to `stop`. */
interface Span {
  start: number;
  stop: number;
}

export const idsOf = (rows: RowMessage[]): string[] => rows.map(({ id }) => id);

const lastOnes = (count: number, size = LIST_WINDOW): number => Math.max(0, count - size);
const stepBack = (start: number, step = LIST_STEP): number => Math.max(0, start - step);

export function spanOf(ids: string[], { anchor, end }: Pick<Reader, "anchor" | "end">): Span {
  const first = anchor === undefined ? -1 : ids.indexOf(anchor);
  const last = end === undefined ? -1 : ids.lastIndexOf(end);
  const start = first >= 0 ? first : lastOnes(ids.length);
  return { start, stop: last >= start ? last + 1 : ids.length };
}

function withSpan(reader: Reader, ids: string[], { start, stop }: Span): Reader {
  const { end: _, ...rest } = reader;
  const end = stop < ids.length ? ids[stop - 1] : undefined;
  return { ...rest, anchor: ids[start], ...(end !== undefined && { end, atBottom: false }) };
}

/** Back to the newest rows, of which nothing else is kept drawn. */
export function toNewest(reader: Reader): Reader {
  const { anchor, end, ...rest } = reader;
  return end === undefined ? reader : rest;
}

/** Where the reader stands after the rows have changed, and whether the list follows down to the newest one. */
export function followRows(
  reader: Reader,
  before: RowMessage[],
  rows: RowMessage[],
): { reader: Reader; scroll?: ScrollTarget } {
  const ids = idsOf(rows);
  const shortest = lastOnes(ids.length);
  let { start, stop } = spanOf(ids, surviving(reader, before, ids));
  if (stop === ids.length) {
    start = Math.min(start, shortest);
    if (stop - start > LIST_MAX_SPAN) {
      // What comes in below a reader further up waits there undrawn.
      if (reader.atBottom) start = shortest;
      else stop = Math.max(ids.lastIndexOf(before.at(-1)?.id ?? "") + 1, start + LIST_MAX_SPAN);
    }
  }
  // The first row stays where it is while others come in below: a window that moved along would redraw its top.
  const held = withSpan(reader, ids, { start, stop });

  const newest = rows.at(-1);
  if (!newest || !isNews(before.at(-1), newest)) return { reader: held };
  const follows = reader.atBottom || !reader.placed || ("phase" in newest && newest.phase === "sending");
  if (!follows) return { reader: { ...held, newBelow: true } };
  const end = { start: stop < ids.length ? shortest : start, stop: ids.length };
  return {
    reader: { ...withSpan(reader, ids, end), atBottom: true, newBelow: false, placed: true },
    scroll: { to: "bottom", smooth: false },
  };
}

/** An end of what is drawn may have been deleted: its neighbour within takes its place. */
function surviving({ anchor, end }: Reader, before: RowMessage[], ids: string[]): Pick<Reader, "anchor" | "end"> {
  if ((anchor === undefined || ids.includes(anchor)) && (end === undefined || ids.includes(end)))
    return { anchor, end };
  const left = new Set(ids);
  const { start, stop } = spanOf(idsOf(before), { anchor, end });
  const drawn = before.slice(start, stop).filter(({ id }) => left.has(id));
  return { anchor: drawn[0]?.id, ...(end !== undefined && { end: drawn.at(-1)?.id }) };
}

/** A newest row that was only confirmed, or that comes up because the one below it went, is no news. */
function isNews(last: RowMessage | undefined, newest: RowMessage): boolean {
  if (!last) return true;
  const isConfirmed = "clientId" in last && "clientId" in newest && last.clientId === newest.clientId;
  return last.id !== newest.id && !isConfirmed && inOrder(last, newest) < 0;
}

/** The reader has moved; near an end of the window it moves along. `above` and `below`: px outside the visible part. */
export function scrolledTo(reader: Reader, rows: RowMessage[], { above, below }: { above: number; below: number }) {
  const ids = idsOf(rows);
  const drawn = spanOf(ids, reader);
  const span = { ...drawn };
  if (above <= NEAR_EDGE && span.start > 0) {
    span.start = stepBack(span.start);
    span.stop = Math.min(span.stop, span.start + LIST_MAX_SPAN);
  } else if (below <= NEAR_EDGE && span.stop < ids.length) {
    span.stop = Math.min(ids.length, span.stop + LIST_STEP);
    span.start = Math.max(span.start, span.stop - LIST_MAX_SPAN);
  }

  const atBottom = drawn.stop === ids.length && below < NEAR_BOTTOM;
  const hasMoved = span.start !== drawn.start || span.stop !== drawn.stop;
  if (!hasMoved && atBottom === reader.atBottom && !(atBottom && reader.newBelow)) return reader;
  const next = { ...reader, atBottom, newBelow: reader.newBelow && !atBottom };
  return hasMoved ? withSpan(next, ids, span) : next;
}

/** Draws some more of the rows above; nothing when all are drawn. */
export function showMoreAbove(reader: Reader, rows: RowMessage[]): Reader | undefined {
  const ids = idsOf(rows);
  const { start, stop } = spanOf(ids, reader);
  return start > 0 ? withSpan(reader, ids, { start: stepBack(start), stop }) : undefined;
}

/** Makes sure that a row is drawn; nothing when the list doesn't hold it. */
export function showRow(reader: Reader, rows: RowMessage[], id: string): Reader | undefined {
  const ids = idsOf(rows);
  const index = ids.indexOf(id);
  if (index < 0) return undefined;
  const { start, stop } = spanOf(ids, reader);
  if (index >= start && index < stop) return reader;
  const first = stepBack(index, ROWS_ABOVE_TARGET);
  // No longer at the end: the list must not follow its new rows down there.
  return { ...withSpan(reader, ids, { start: first, stop: first + ROWS_ABOVE_TARGET + LIST_WINDOW }), atBottom: false };
}
