import type { Message, MessagesAnswer, Receipt } from "../records";

/** messages in a view */
export const SHOWN_MESSAGES = 100;
/** rows held per chat in memory */
export const MEMORY_ROWS = 300;
/** an unchanged delta still saves the new sync time this often */
export const STATE_WRITE_MS = 20_000;

export interface SyncMeta {
  receipts: Receipt[];
  recipientCount: number;
  pinned: Message[];
  disappear: number;
  /** what is this old or older is gone for this account */
  clearedAt: number;
  /** sorted sender ids, joined by "," */
  blocked: string;
}

export interface SyncState {
  /** server time of the last answer, 0: never */
  syncedAt: number;
  /** device time of the last whole page, 0: never */
  fullAt: number;
  /** the server has messages older than those on the device */
  olderRemote: boolean;
  meta?: SyncMeta;
}

/** What is held of one chat. Every change makes a new one. */
export interface HeldChat {
  /** oldest first */
  rows: Message[];
  state: SyncState;
  /** older messages were seen that these rows don't reach back to */
  olderSeen: boolean;
  /** the first row on the device, once they have begun anew */
  storedFrom?: Message;
  stateWrittenAt: number;
}

interface Position {
  at: number;
  id: string;
}

/** One change of a chat's stored rows. */
export interface StoreChange {
  upsert: Message[];
  replace?: { fromAt: number; fromId: string; toAt?: number; toId?: string };
  dropBefore?: Position;
  removeIds?: string[];
  removeSenders?: string[];
  clearedAt?: number;
  /** server time: what has disappeared by then goes */
  now?: number;
  state?: Partial<SyncState>;
}

/** A chat as the thread gets it. `viaStore` is false where this phone keeps no rows. */
export type SyncView = MessagesAnswer & { viaStore: boolean };

export const EMPTY_STATE: SyncState = { syncedAt: 0, fullAt: 0, olderRemote: true };
export const NOTHING_HELD: HeldChat = { rows: [], state: EMPTY_STATE, olderSeen: false, stateWrittenAt: 0 };

export function inOrder(one: Message, other: Message): number {
  return one.created_at - other.created_at || (one.id < other.id ? -1 : Number(one.id > other.id));
}

const positionOf = (message: Pick<Message, "created_at" | "id">): Position => ({
  at: message.created_at,
  id: message.id,
});

/** At time 0 nothing has expired: the time isn't known. */
export function isExpired({ expires_at }: Message, at: number): boolean {
  return !!expires_at && at > 0 && expires_at <= at;
}

/** Whether messages are missing between what is held and the page. */
export function pageLeavesGap(rows: Message[], page: Message[], hasMore: boolean | undefined): boolean {
  const newest = rows.at(-1);
  const first = page[0];
  if (!hasMore || !newest || !first) return false;
  return inOrder(newest, first) < 0 && !page.some(({ id }) => id === newest.id);
}

/** Held rows as read from the device. */
export function heldFrom(rows: Message[], state: SyncState): HeldChat {
  return { rows: [...rows].sort(inOrder), state, olderSeen: rows.length >= MEMORY_ROWS, stateWrittenAt: 0 };
}

export function viewOf(held: HeldChat, now: number, offline: boolean): SyncView {
  const live = held.rows.filter((row) => !isExpired(row, now));
  const { meta } = held.state;
  return {
    messages: live.slice(-SHOWN_MESSAGES),
    receipts: meta?.receipts ?? [],
    recipientCount: meta?.recipientCount ?? 1,
    hasMore: hasOlder(held, live.length),
    serverTime: 0,
    changes: [],
    changesOverflow: false,
    pinned: meta?.pinned,
    disappear: meta?.disappear,
    offline,
    viaStore: true,
  };
}

const hasOlder = ({ state, olderSeen }: HeldChat, rows: number) =>
  state.olderRemote || olderSeen || rows > SHOWN_MESSAGES;

/** The latest page takes the place of what was held from its first message on. */
export function applyPage(held: HeldChat, answer: MessagesAnswer, now: number): [HeldChat, StoreChange] {
  const page = answer.messages ?? [];
  const first = page[0];
  const serverTime = answer.serverTime ?? 0;
  const keepsOlder = first && answer.hasMore && !pageLeavesGap(held.rows, page, answer.hasMore);
  const older = keepsOlder ? held.rows.filter((row) => inOrder(row, first) < 0 && !isExpired(row, serverTime)) : [];
  const all = [...older, ...page];
  const trimmed = all.length > MEMORY_ROWS;

  const clearedAt = latestClear(held, answer);
  const state: SyncState = {
    syncedAt: serverTime || held.state.syncedAt,
    fullAt: now,
    olderRemote: !!answer.hasMore && (older.length === 0 || held.state.olderRemote || trimmed),
    meta: metaOf(held, answer, clearedAt, held.state.meta?.blocked ?? ""),
  };
  return [
    {
      rows: all.slice(-MEMORY_ROWS).filter((row) => row.created_at > clearedAt),
      state,
      olderSeen: older.length > 0 && held.olderSeen,
      storedFrom: keepsOlder ? held.storedFrom : first,
      stateWrittenAt: now,
    },
    {
      upsert: page,
      replace: { fromAt: first?.created_at ?? 0, fromId: first?.id ?? "" },
      dropBefore: first && !keepsOlder ? positionOf(first) : undefined,
      clearedAt,
      now: serverTime,
      state,
    },
  ];
}

/** What happened since the last sync. Comes without a change for the device when there is nothing worth a write. */
export function applyDelta(
  held: HeldChat,
  answer: MessagesAnswer,
  now: number,
): [HeldChat, StoreChange | undefined, SyncView] {
  const serverTime = answer.serverTime ?? 0;
  const before = held.state.meta;
  const clearedAt = latestClear(held, answer);
  const blocked = [...new Set(answer.blocked)].sort();

  const byId = new Map(held.rows.map((row) => [row.id, row]));
  const news = (answer.messages ?? []).filter(
    (message) => JSON.stringify(byId.get(message.id)) !== JSON.stringify(message),
  );
  // An old message that changed, further back than these rows reach, would stand next to them as if nothing lay
  // between. It comes again with its page; only what was deleted must not stay on the device until then.
  const oldest = held.state.olderRemote || held.olderSeen ? held.rows[0] : undefined;
  const isOutOfReach = (message: Message) =>
    oldest !== undefined && inOrder(message, oldest) < 0 && !byId.has(message.id);
  const changed = news.filter((message) => !isOutOfReach(message));
  const hidden = (answer.changes ?? []).filter(({ kind }) => kind === "hide");
  const gone = [...hidden, ...news.filter((message) => message.deleted_at && isOutOfReach(message))].map(
    ({ id }) => id,
  );
  for (const message of changed) byId.set(message.id, message);
  for (const id of gone) byId.delete(id);
  const known = [...byId.values()];
  const rows = known
    .filter((row) => row.created_at > clearedAt && !isExpired(row, serverTime))
    .filter((row) => !row.sender || !blocked.includes(row.sender))
    .sort(inOrder);
  const trimmed = rows.length > MEMORY_ROWS;

  const meta = metaOf(held, answer, clearedAt, blocked.join(","));
  const clears = clearedAt > (before?.clearedAt ?? 0);
  const blocks = meta.blocked !== (before?.blocked ?? "");
  const metaChanged = JSON.stringify(meta) !== JSON.stringify(before);
  const isNews =
    changed.length > 0 || gone.length > 0 || metaChanged || trimmed || known.some((row) => isExpired(row, serverTime));
  const writes = isNews || now - held.stateWrittenAt >= STATE_WRITE_MS;

  const next: HeldChat = {
    ...held,
    rows: rows.slice(-MEMORY_ROWS),
    state: {
      ...held.state,
      syncedAt: Math.max(held.state.syncedAt, serverTime),
      olderRemote: held.state.olderRemote || trimmed,
      meta,
    },
    // Once held rows are cleared away, nothing older is left either.
    olderSeen: held.olderSeen && !held.rows.some((row) => row.created_at <= clearedAt),
    stateWrittenAt: writes ? now : held.stateWrittenAt,
  };
  const change: StoreChange = {
    upsert: changed,
    removeIds: gone,
    removeSenders: blocks ? blocked : [],
    clearedAt: clears ? clearedAt : 0,
    now: serverTime,
    state: {
      syncedAt: next.state.syncedAt,
      ...(trimmed && { olderRemote: true }),
      ...(metaChanged && { meta }),
    },
  };
  const view: SyncView = {
    messages: next.rows.slice(-SHOWN_MESSAGES),
    receipts: answer.receipts,
    recipientCount: answer.recipientCount,
    hasMore: hasOlder(next, next.rows.length),
    serverTime: answer.serverTime,
    changes: answer.changes ?? [],
    changesOverflow: false,
    pinned: answer.pinned,
    disappear: answer.disappear,
    offline: false,
    viaStore: true,
  };
  return [next, writes ? change : undefined, view];
}

/**
 * A page of older messages goes to the device. Memory keeps its newest rows, and remembers when they don't reach back
 * to the oldest message seen.
 */
export function applyOlder(
  held: HeldChat,
  answer: MessagesAnswer,
  oldest: Message,
): [HeldChat, StoreChange | undefined] {
  const { storedFrom } = held;
  // The rows that it was to stand above are gone since it was asked for. Stored, it would leave a hole.
  if (storedFrom && inOrder(oldest, storedFrom) < 0) return [held, undefined];
  const page = answer.messages ?? [];
  const olderRemote = !!answer.hasMore;
  const first = page[0] ?? oldest;
  const last = page.at(-1);
  const oldestHeld = held.rows[0];
  return [
    {
      ...held,
      state: { ...held.state, olderRemote },
      olderSeen: held.olderSeen || !oldestHeld || inOrder(first, oldestHeld) < 0,
      storedFrom: storedFrom && first,
    },
    {
      upsert: page,
      replace: last && { fromAt: first.created_at, fromId: first.id, toAt: last.created_at, toId: last.id },
      dropBefore: olderRemote ? undefined : positionOf(first),
      state: { olderRemote },
    },
  ];
}

function latestClear(held: HeldChat, { cleared }: MessagesAnswer): number {
  return Math.max(held.state.meta?.clearedAt ?? 0, typeof cleared === "number" ? cleared : 0);
}

function metaOf({ state }: HeldChat, answer: MessagesAnswer, clearedAt: number, blocked: string): SyncMeta {
  const { meta } = state;
  return {
    receipts: answer.receipts ?? meta?.receipts ?? [],
    recipientCount: answer.recipientCount ?? meta?.recipientCount ?? 1,
    pinned: Array.isArray(answer.pinned) ? answer.pinned : (meta?.pinned ?? []),
    disappear: typeof answer.disappear === "number" ? answer.disappear : (meta?.disappear ?? 0),
    clearedAt,
    blocked,
  };
}
