import { inOrder, isExpired, pageLeavesGap, type SyncView } from "../../core/messages/merge";
import type { Message, MessageChange, Receipt } from "../../core/records";
import { keepIfSame } from "../../core/store";
import { keepIfSameItems } from "./keep";

/** What the thread holds of the server's messages. Every list is oldest first, and no message between two is missing. */
export interface History {
  /** the newest page, as last answered */
  latest: Message[];
  /** what stands above it on the screen */
  older: Message[];
  /** the reader has paged back: what is above stays */
  keepsOlder: boolean;
  hasMore: boolean;
  receipts: Receipt[];
  recipientCount: number;
  pinned: Message[];
  disappear: number;
  offline: boolean;
}

export const NO_HISTORY: History = {
  latest: [],
  older: [],
  keepsOlder: false,
  hasMore: false,
  receipts: [],
  recipientCount: 1,
  pinned: [],
  disappear: 0,
  offline: false,
};

type Painted = Partial<Omit<SyncView, "viaStore">> & Pick<SyncView, "messages">;

export const living = (rows: Message[], now: number) => rows.filter((row) => !isExpired(row, now));

/** What the device had kept, shown until the server answers. Messages may have disappeared since. */
export function paint(history: History, kept: Painted, now: number): History {
  return {
    ...history,
    latest: living(kept.messages, now),
    receipts: kept.receipts ?? [],
    pinned: living(kept.pinned ?? [], now),
    disappear: kept.disappear ?? 0,
    recipientCount: kept.recipientCount ?? 1,
    hasMore: history.keepsOlder ? history.hasMore : !!kept.hasMore,
  };
}

export interface Taken {
  history: History;
  /** messages are missing between what was held and the answer, so the former went */
  leftGap: boolean;
}

/** Takes over an answer of the server. `rows` are its messages, the unchanged ones as the objects held already. */
export function takeAnswer(
  held: History,
  answer: SyncView,
  rows: Message[],
  { atBottom, now }: { atBottom: boolean; now: number },
): Taken {
  const leftGap = pageLeavesGap(held.latest, rows, answer.hasMore);
  const isWhole = answer.hasMore === false;
  const keepsOlder = held.keepsOlder && !leftGap && !answer.changesOverflow && !isWhole;
  const startsAfresh = leftGap || isWhole || !!answer.changesOverflow || (atBottom && !keepsOlder);
  const older = startsAfresh ? [] : olderAfter(held, rows[0], answer.changes ?? [], now);
  return {
    leftGap,
    history: {
      latest: rows,
      older: keepIfSameItems(held.older, older),
      keepsOlder,
      hasMore: keepsOlder ? held.hasMore : !!answer.hasMore,
      receipts: Array.isArray(answer.receipts) ? keepIfSame(held.receipts, answer.receipts) : held.receipts,
      pinned: Array.isArray(answer.pinned) ? keepIfSame(held.pinned, answer.pinned) : held.pinned,
      disappear: typeof answer.disappear === "number" ? answer.disappear : held.disappear,
      recipientCount: answer.recipientCount ?? 1,
      offline: false,
    },
  };
}

/** The rows above, with those that fell off the newest page. */
function olderAfter({ older, latest }: History, first: Message | undefined, changes: MessageChange[], now: number) {
  const fallen = first ? latest.filter((row) => inOrder(row, first) < 0) : [];
  const rows = new Map([...older, ...fallen].map((row) => [row.id, row]));
  return living(applyChanges([...rows.values()], changes, now), now);
}

/** The server is away: what is on the screen stays, except what has disappeared by now. */
export function takeOffline(held: History, now: number): History {
  return {
    ...held,
    latest: keepIfSameItems(held.latest, living(held.latest, now)),
    older: keepIfSameItems(held.older, living(held.older, now)),
    offline: true,
  };
}

/** What others deleted, or the person hid elsewhere, in rows that the answer doesn't bring again. */
export function applyChanges(rows: Message[], changes: MessageChange[], now: number): Message[] {
  if (changes.length === 0) return rows;
  const kinds = new Map<string | null | undefined, MessageChange["kind"]>();
  for (const { id, kind } of changes) if (kinds.get(id) !== "hide") kinds.set(id, kind);
  return rows.flatMap((row) => {
    const kind = kinds.get(row.id);
    if (kind === "hide") return [];
    const left = kind === "delete" && !row.deleted_at ? deletedRow(row, now) : row;
    return left.reply_to && kinds.has(left.reply_to) ? [{ ...left, reply_text: "", reply_deleted: now }] : [left];
  });
}

export const deletedRow = (row: Message, now: number): Message => ({
  ...row,
  text: "",
  payload: null,
  file_id: null,
  reactions: [],
  deleted_at: now,
});

/** Changes the rows at once, before the server's next answer shows them changed. */
export function changeRows(history: History, change: (rows: Message[]) => Message[]): History {
  return { ...history, latest: change(history.latest), older: change(history.older) };
}

const firstRow = ({ older, latest }: History): Message | undefined => older[0] ?? latest[0];

/** Puts a page in front, unless what it was to stand in front of has gone meanwhile: that would leave a gap. */
export function takeOlder(held: History, from: Message, page: { messages: Message[]; hasMore: boolean }, now: number) {
  if (firstRow(held)?.id !== from.id) return undefined;
  return { ...held, older: [...living(page.messages, now), ...held.older], hasMore: page.hasMore };
}
