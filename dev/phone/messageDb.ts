/*
 * Holds the rules for changing a chat's rows apart from where they are stored. A request becomes a
 * key, the store hands over the chat, and a pure function computes the next one, which the store
 * writes back. Rows are ordered by time and then by id, and reading relies on that order, as it
 * takes the newest from the end.
 */
import type { MessageDbPlugin, RowChange, StoredRow, StoredState } from "../../src/core/device";

export interface Row {
  id: string;
  at: number;
  sender: string;
  /**
   * With 0 the row never expires; otherwise it goes once the time given with a change reaches this
   * value.
   */
  expires: number;
  body: string;
}

/** What the phone holds of one chat; the rows oldest first. */
export interface HeldChat {
  rows: Row[];
  state?: StoredState;
}

/** Where the chats lie, by owner and chat. A change is all or nothing. */
export interface HeldChats {
  read(key: string): Promise<HeldChat | undefined>;
  change(key: string, apply: (chat: HeldChat) => HeldChat): Promise<void>;
  remove(key: string): Promise<void>;
  clear(): Promise<void>;
}

/** Below 0 when one position comes before the other. */
const order = (at: number, id: string, otherAt: number, otherId: string) =>
  at - otherAt || (id < otherId ? -1 : id > otherId ? 1 : 0);

export function applyChange({ rows, state }: HeldChat, change: RowChange): HeldChat {
  const { replace, dropBefore, upsert, removeIds = [], removeSenders = [], clearedAt = 0, now = 0 } = change;
  // Both ends belong to the range, and without an end time it reaches to the newest row.
  const isReplaced = ({ at, id }: Row) =>
    replace !== undefined &&
    order(at, id, replace.fromAt, replace.fromId) >= 0 &&
    (replace.toAt === undefined || order(at, id, replace.toAt, replace.toId ?? "") <= 0);
  const isDropped = ({ at, id }: Row) => dropBefore !== undefined && order(at, id, dropBefore.at, dropBefore.id) < 0;

  // Old rows are sorted out before the new ones come in, so a new row may lie inside the replaced
  // range. A known id is overwritten, never doubled.
  const byId = new Map(rows.filter((row) => !isReplaced(row) && !isDropped(row)).map((row) => [row.id, row]));
  for (const row of upsert) byId.set(row.id, row);

  // Runs after the upsert, so it removes new rows too.
  const isGone = ({ id, sender, at, expires }: Row) =>
    removeIds.includes(id) || removeSenders.includes(sender) || at <= clearedAt || (expires > 0 && expires <= now);
  const left = [...byId.values()].filter((row) => !isGone(row));
  // A map keeps the order of insertion, so late rows must be sorted in before the cut keeps the
  // newest.
  left.sort((one, other) => order(one.at, one.id, other.at, other.id));
  return { rows: left.slice(-change.keep), state: { ...state, ...change.state } };
}

/** The newest rows first, as a database gives them. */
const newest = (rows: Row[], limit: number): StoredRow[] =>
  rows
    .slice(-limit)
    .reverse()
    .map(({ id, at, body }) => ({ id, at, body }));

export function createMessageDb(chats: HeldChats): MessageDbPlugin {
  const keyOf = ({ owner, chat }: { owner: string; chat: string }) => `${owner} ${chat}`;
  return {
    ping: async () => ({}),
    async read(request) {
      const held = await chats.read(keyOf(request));
      return { rows: newest(held?.rows ?? [], request.limit), state: held?.state };
    },
    apply: (change) => chats.change(keyOf(change), (chat) => applyChange(chat, change)),
    async older(request) {
      const held = await chats.read(keyOf(request));
      const before = held?.rows.filter(({ at, id }) => order(at, id, request.at, request.id) < 0) ?? [];
      return { rows: newest(before, request.limit) };
    },
    clear: (request) => chats.remove(keyOf(request)),
    wipe: () => chats.clear(),
  };
}
