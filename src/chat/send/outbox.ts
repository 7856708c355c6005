import type { KeyValue } from "../../core/device";
import type { MessagePayload } from "../../core/records";
import { readLocalJson, tryLocalJson } from "../../core/storage/localJson";
import type { Storage } from "../../core/storage/storage";
import { byAge, type ChatKey, chatKeyOf, type PendingMessage } from "./pending";

export const OUTBOX_KEY = "zorva2.outbox";

/** enough for whatever one screen shows */
const SENT_MAX = 60;
const sentKey = (userId: string) => `zorva2.outbox-sent:${userId}`;

interface Sent {
  /** what has left and wasn't answered: its client id, and the id that its file had */
  posted: (readonly [clientId: string, fileId: string])[];
  /** the server's id and the client id */
  confirmed: (readonly [id: string, clientId: string])[];
}

interface Entry extends ChatKey {
  text: string;
  replyTo?: string;
  sender: string;
  name: string;
  created_at: number;
  after?: number;
}
export interface OutboxTextEntry extends Entry {
  payload?: MessagePayload;
}
export interface OutboxFileEntry extends Entry {
  options?: PendingMessage["options"];
  /** as the person chose it */
  file: File;
}

export type Outbox = ReturnType<typeof createOutbox>;

/** Keeps every own message on the device until the server has it. Storage may refuse; then it lives as long as the page. */
export function createOutbox(
  keep: KeyValue,
  { localRead, localWrite, generation }: Pick<Storage, "localRead" | "localWrite" | "generation">,
) {
  const dropped = new Set<string>();
  let fileWork: Promise<unknown> = Promise.resolve();

  /** The list of files is read, changed and written back: one change at a time, or they undo each other. */
  function inTurn<Result>(work: () => Promise<Result>): Promise<Result> {
    const turn = fileWork.then(work);
    fileWork = turn.catch(() => {});
    return turn;
  }

  const listKey = (userId: string) => `${userId}:outbox-files`;
  const fileKey = (userId: string, clientId: string) => `${userId}:outbox-file:${clientId}`;
  const readList = async (userId: string) => (await localRead<string[]>(listKey(userId))) ?? [];

  function readOutbox(): Record<string, OutboxTextEntry> {
    const entries = readLocalJson(OUTBOX_KEY, keep);
    return typeof entries === "object" && entries ? { ...entries } : {};
  }

  function writeOutbox(entries: Record<string, OutboxTextEntry>): void {
    tryLocalJson(OUTBOX_KEY, entries, keep);
  }

  function saveToOutbox({ scope, scopeId }: ChatKey, row: PendingMessage): void {
    const { clientId, text, replyTo, sender, name, created_at, after, payload, options, file } = row;
    const entry = { scope, scopeId, text, replyTo, sender, name, created_at, after };
    if (!file) {
      writeOutbox({ ...readOutbox(), [clientId]: { ...entry, payload } });
      return;
    }
    const began = generation();
    void inTurn(async () => {
      await localWrite(fileKey(sender, clientId), { ...entry, options, file }, began);
      const list = await readList(sender);
      if (!list.includes(clientId)) await localWrite(listKey(sender), [...list, clientId], began);
    });
  }

  const readSent = (userId: string): Sent => {
    const kept = readLocalJson(sentKey(userId), keep) as Partial<Sent> | null;
    return { posted: kept?.posted ?? [], confirmed: kept?.confirmed ?? [] };
  };

  /** Before a message leaves: if no answer comes, it may stand in the chat all the same. */
  function notePosted(userId: string, clientId: string, fileId = ""): void {
    const { posted, confirmed } = readSent(userId);
    const isNoted = posted.some(([one, file]) => one === clientId && file === fileId);
    if (!isNoted) tryLocalJson(sentKey(userId), { posted: [...posted, [clientId, fileId]], confirmed }, keep);
  }

  /** `id`: what the server calls the message that it has taken. */
  function dropFromOutbox(userId: string, clientId: string, id?: string): void {
    const { posted, confirmed } = readSent(userId);
    if (id || posted.some(([one]) => one === clientId)) {
      const left = posted.filter(([one]) => one !== clientId).slice(-SENT_MAX);
      const known = id ? [...confirmed, [id, clientId] as const].slice(-SENT_MAX) : confirmed;
      tryLocalJson(sentKey(userId), { posted: left, confirmed: known }, keep);
    }
    dropped.add(clientId);
    const began = generation();
    void inTurn(async () => {
      const list = await readList(userId);
      if (!list.includes(clientId)) return;
      await localWrite(fileKey(userId, clientId), null, began);
      await localWrite(
        listKey(userId),
        list.filter((id) => id !== clientId),
        began,
      );
    });
    const { [clientId]: entry, ...others } = readOutbox();
    if (entry) writeOutbox(others);
  }

  const isOf = (chat: ChatKey, userId: string) => (entry: Entry | undefined) =>
    !!entry && entry.sender === userId && chatKeyOf(entry) === chatKeyOf(chat);

  return {
    readOutbox,
    saveToOutbox,
    notePosted,
    dropFromOutbox,
    /** The latest messages that the server has confirmed: its id and the phone's of each. */
    sentBy: (userId: string) => readSent(userId).confirmed,

    /** A chat's unsent messages without a file, oldest first. */
    textsOf(chat: ChatKey, userId: string): PendingMessage[] {
      return Object.entries(readOutbox())
        .filter(([, entry]) => isOf(chat, userId)(entry))
        .map(([clientId, entry]) => restored(clientId, entry, readSent(userId)))
        .sort(byAge);
    },

    /** The same for those with a file. */
    filesOf(chat: ChatKey, userId: string): Promise<PendingMessage[]> {
      return inTurn(async () => {
        const rows: PendingMessage[] = [];
        for (const clientId of await readList(userId)) {
          const entry = await localRead<OutboxFileEntry>(fileKey(userId, clientId));
          if (isOf(chat, userId)(entry) && entry?.file instanceof Blob)
            rows.push(restored(clientId, entry, readSent(userId)));
        }
        // Some may have been sent while the others were read.
        return rows.filter(({ clientId }) => !dropped.has(clientId)).sort(byAge);
      });
    },
  };
}

function restored(clientId: string, entry: OutboxTextEntry | OutboxFileEntry, { posted }: Sent): PendingMessage {
  const { scope: _, scopeId: __, ...row } = entry;
  const departures = posted.filter(([one]) => one === clientId);
  return {
    ...row,
    id: `pending-${clientId}`,
    clientId,
    phase: "sending",
    ...(departures.length > 0 && { posted: true, leftWith: departures.flatMap(([, fileId]) => fileId || []) }),
  };
}
