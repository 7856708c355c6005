import type { Message } from "../../core/records";
import type { PendingMessage } from "../send/pending";

/**
 * On a bad network a message may stand among the server's while its sender still waits for the confirmation. By the
 * server's id, what the phone calls it.
 */
export type Twins = ReadonlyMap<string, string>;

export interface Sightings {
  /** own messages whose confirmation has come: by the server's id, the client id */
  confirmed: ReadonlyMap<string, string>;
  /** by the server's id of an own row: how many messages had left by the time it was seen */
  seen: ReadonlyMap<string, number>;
}

/**
 * The server's row has nothing that names the phone's, so what says the same counts as the same, unless it was there
 * before the message left. What was found once stays: the row keeps its place on the screen.
 */
export function findTwins(before: Twins, pending: PendingMessage[], rows: Message[], sightings: Sightings): Twins {
  const { confirmed, seen } = sightings;
  const unanswered = pending.filter(({ phase, posted }) => posted && phase !== "sent");
  if (unanswered.length === 0 && before.size === 0) return before;

  const known = new Map([...before].map(([id, clientId]) => [clientId, id]));
  const isFree = (id: string) => !confirmed.has(id) && !twins.has(id);
  const twins = new Map<string, string>();
  for (const { clientId } of unanswered) {
    const id = known.get(clientId);
    if (id && !confirmed.has(id) && rows.some((row) => row.id === id)) twins.set(id, clientId);
  }
  const found = new Set(twins.values());
  for (const message of unanswered) {
    if (found.has(message.clientId)) continue;
    const twin = rows.find(
      (row) => isFree(row.id) && (message.left ?? 0) <= (seen.get(row.id) ?? 0) && saysTheSame(message, row),
    );
    if (twin) twins.set(twin.id, message.clientId);
  }
  const isSame = twins.size === before.size && [...twins].every(([id, clientId]) => before.get(id) === clientId);
  return isSame ? before : twins;
}

const saysTheSame = (message: PendingMessage, row: Message) =>
  row.sender === message.sender &&
  row.created_at > (message.after ?? message.created_at) &&
  row.text === message.text &&
  (message.file ? !!message.leftWith?.includes(row.file_id ?? "") : !row.file_id) &&
  (row.reply_to ?? undefined) === message.replyTo &&
  row.payload?.type === message.payload?.type;
