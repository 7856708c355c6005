import { inOrder } from "../../core/messages/merge";
import type { ChatScope, Message, Receipt } from "../../core/records";
import type { PendingMessage } from "../send/pending";
import { keepIfSameItems } from "./keep";
import type { Twins } from "./twins";
import type { RowMessage, ShownRow } from "./types";

/**
 * Every row once, in order. The server's word on a message counts more than the phone's, and what hasn't arrived comes
 * last, as it will at the server, whatever the phone's clock says.
 */
export function mergeRows(pending: PendingMessage[], older: Message[], latest: Message[], twins: Twins): RowMessage[] {
  const settled = [...older, ...latest];
  const known = new Map(settled.map((row) => [row.id, row]));
  const arrived = new Set(twins.values());
  // What has failed stays in sight: its twin may be another one.
  const onTheWay = pending.filter(
    ({ id, clientId, phase }) => !known.has(id) && (phase === "failed" || !arrived.has(clientId)),
  );
  return [
    ...[...known.values()].sort(inOrder),
    ...onTheWay.sort(inOrder).map((row) => withQuote(row, known.get(row.replyTo ?? ""))),
  ];
}

/** What an answer says of the message it answers, until the server says it. */
function withQuote(row: PendingMessage, answered: Message | undefined): PendingMessage {
  if (!answered) return row;
  const { id, name, text, deleted_at } = answered;
  const quote = { reply_to: id, reply_name: name, reply_text: text, reply_deleted: deleted_at };
  return { ...row, ...quote };
}

export const isPending = (row: RowMessage): row is PendingMessage => "phase" in row;

interface ReceiptState {
  read: boolean;
  delivered: boolean;
  readCount: number;
}

/** How far a message has come: to everyone it is for, or not yet. */
export function receiptState(
  { sender, created_at }: Pick<Message, "sender" | "created_at">,
  receipts: Receipt[],
  scope: ChatScope,
  recipientCount: number,
): ReceiptState {
  const needed = scope === "group" ? recipientCount : 1;
  let readCount = 0;
  let deliveredCount = 0;
  for (const { user_id, delivered_at, read_at } of receipts) {
    if (user_id === sender) continue;
    if (read_at >= created_at) readCount++;
    if (Math.max(delivered_at || 0, read_at || 0) >= created_at) deliveredCount++;
  }
  return { read: needed > 0 && readCount >= needed, delivered: needed > 0 && deliveredCount >= needed, readCount };
}

export interface Marking {
  me: string;
  scope: ChatScope;
  receipts: Receipt[];
  recipientCount: number;
  selected: string[];
  stars: string[];
  translations: ReadonlyMap<string, string>;
  isSaving: boolean;
  zone: number;
}

/** Makes the rows to draw. Whatever says the same as before is the object from before. */
export function createRowPresenter() {
  let shown = new Map<string, ShownRow>();
  let list: ShownRow[] = [];

  return (rows: RowMessage[], keys: ReadonlyMap<string, string>, marking: Marking): ShownRow[] => {
    const next = new Map<string, ShownRow>();
    for (const [index, message] of rows.entries()) {
      const name = isPending(message) ? message.clientId : (keys.get(message.id) ?? message.id);
      // Beside its twin, which has the name by now, a failed one has another.
      const key = next.has(name) ? message.id : name;
      const row = showRow(key, message, rows[index - 1], marking);
      const before = shown.get(key);
      next.set(key, before && isSameRow(before, row) ? before : row);
    }
    shown = next;
    list = keepIfSameItems(list, [...next.values()]);
    return list;
  };
}

function showRow(key: string, message: RowMessage, above: RowMessage | undefined, marking: Marking): ShownRow {
  const { me, scope, receipts, recipientCount, selected, stars, translations, isSaving, zone } = marking;
  // Others' messages show no marks, and one's own reading must not redraw them. What is on its way has reached nobody.
  const isSent = message.sender === me && (!isPending(message) || message.phase === "sent");
  const state = isSent ? receiptState(message, receipts, scope, recipientCount) : undefined;
  return {
    key,
    message,
    // What is on its way may have been written by a clock that is behind.
    showDay: !above || !isSameDay(above.created_at, Math.max(above.created_at, message.created_at)),
    picked: selected.includes(message.id),
    selecting: selected.length > 0,
    starred: stars.includes(message.id),
    translation: translations.get(message.id),
    read: !!state?.read,
    delivered: !!state?.delivered,
    zone,
    busy: isSaving && isPending(message) && message.phase === "failed",
  };
}

function isSameRow(one: ShownRow, other: ShownRow): boolean {
  for (const field in one) if (one[field as keyof ShownRow] !== other[field as keyof ShownRow]) return false;
  return true;
}

function isSameDay(one: number, other: number): boolean {
  // Nearly all neighbours are answered without making dates.
  return Math.abs(one - other) < 86_400_000 && new Date(one).getDate() === new Date(other).getDate();
}
