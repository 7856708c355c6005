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
  /** client ids of what was taken back: another tab may be sending it, too */
  takenBack: string[];
  /** what doesn't leave by itself: the server's reason, or nothing where its writer paused it */
  held: (readonly [clientId: string, reason: string])[];
}

interface Entry extends ChatKey {
  text: string;
  replyTo?: string;
  sender: string;
  name: string;
  created_at: number;
  after?: number;
  /** the page that has written it, which sends it for as long as it is open */
  page?: string;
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
  storage: Pick<Storage, "localKeys" | "localRead" | "localRemove" | "localWrite">,
  page = "",
) {
  const { localKeys, localRead, localRemove, localWrite } = storage;
  const dropped = new Set<string>();
  const fileKey = (userId: string, clientId: string) => `${userId}:outbox-file:${clientId}`;

  function readOutbox(): Record<string, OutboxTextEntry> {
    const entries = readLocalJson(OUTBOX_KEY, keep);
    return typeof entries === "object" && entries ? { ...entries } : {};
  }

  function writeOutbox(entries: Record<string, OutboxTextEntry>): void {
    tryLocalJson(OUTBOX_KEY, entries, keep);
  }

  function saveToOutbox({ scope, scopeId }: ChatKey, row: PendingMessage): void {
    const { clientId, text, replyTo, sender, name, created_at, after, payload, options, file } = row;
    const entry = { scope, scopeId, text, replyTo, sender, name, created_at, after, page };
    if (!file) {
      writeOutbox({ ...readOutbox(), [clientId]: { ...entry, payload } });
      return;
    }
    void localWrite(fileKey(sender, clientId), { ...entry, options, file });
  }

  async function readFiles(userId: string): Promise<[clientId: string, entry: OutboxFileEntry][]> {
    const start = fileKey(userId, "");
    const files: [string, OutboxFileEntry][] = [];
    for (const key of await localKeys(start)) {
      const entry = await localRead<OutboxFileEntry>(key);
      if (entry) files.push([key.slice(start.length), entry]);
    }
    // Some may have been sent while the others were read.
    return files.filter(([clientId]) => !dropped.has(clientId));
  }

  const readSent = (userId: string): Sent => {
    const kept = readLocalJson(sentKey(userId), keep) as Partial<Sent> | null;
    const { posted = [], confirmed = [], takenBack = [], held = [] } = kept ?? {};
    return { posted, confirmed, takenBack, held };
  };
  const writeSent = (userId: string, change: Partial<Sent>) =>
    tryLocalJson(sentKey(userId), { ...readSent(userId), ...change }, keep);

  /** Before a message leaves: if no answer comes, it may stand in the chat all the same. */
  function notePosted(userId: string, clientId: string, fileId = ""): void {
    const { posted } = readSent(userId);
    const isNoted = posted.some(([one, file]) => one === clientId && file === fileId);
    if (!isNoted) writeSent(userId, { posted: [...posted, [clientId, fileId]] });
  }

  /** It waits for a press of its writer. `reason`: why the server refuses it. */
  function holdBack(userId: string, clientId: string, reason = ""): void {
    const others = readSent(userId).held.filter(([one]) => one !== clientId);
    writeSent(userId, { held: [...others, [clientId, reason] as const] });
  }

  function letGo(userId: string, clientId: string): void {
    const { held } = readSent(userId);
    const others = held.filter(([one]) => one !== clientId);
    if (others.length < held.length) writeSent(userId, { held: others });
  }

  /** `id`: what the server calls the message that it has taken. */
  function dropFromOutbox(userId: string, clientId: string, id?: string): void {
    const { posted, confirmed } = readSent(userId);
    if (id || posted.some(([one]) => one === clientId)) {
      const left = posted.filter(([one]) => one !== clientId).slice(-SENT_MAX);
      const known = id ? [...confirmed, [id, clientId] as const].slice(-SENT_MAX) : confirmed;
      writeSent(userId, { posted: left, confirmed: known });
    }
    letGo(userId, clientId);
    dropped.add(clientId);
    void localRemove(fileKey(userId, clientId));
    const { [clientId]: entry, ...others } = readOutbox();
    if (entry) writeOutbox(others);
  }

  const isOf = (chat: ChatKey, userId: string) => (entry: Entry | undefined) =>
    !!entry && entry.sender === userId && chatKeyOf(entry) === chatKeyOf(chat);

  return {
    readOutbox,
    saveToOutbox,
    notePosted,
    holdBack,
    letGo,
    dropFromOutbox,

    /** Its writer doesn't want it to go out any more. */
    takeBack(userId: string, clientId: string): void {
      writeSent(userId, { takenBack: [...readSent(userId).takenBack, clientId].slice(-SENT_MAX) });
      dropFromOutbox(userId, clientId);
    },
    isTakenBack: (userId: string, clientId: string) => readSent(userId).takenBack.includes(clientId),

    /** The latest messages that the server has confirmed: its id and the phone's of each. */
    sentBy: (userId: string) => readSent(userId).confirmed,

    page,

    /** The chats in which something of this person's waits, each with the page that has written it. */
    async chatsOf(userId: string): Promise<(ChatKey & { page: string })[]> {
      const files = await readFiles(userId);
      const refused = new Set(readSent(userId).held.flatMap(([clientId, reason]) => (reason ? clientId : [])));
      return [...Object.entries(readOutbox()), ...files].flatMap(([clientId, entry]) =>
        entry?.sender === userId && !refused.has(clientId)
          ? { scope: entry.scope, scopeId: entry.scopeId, page: entry.page ?? "" }
          : [],
      );
    },

    /** Whether a file waits here, which goes with the session. Texts stay for their writer. */
    hasFiles: async (userId: string) => (await localKeys(fileKey(userId, ""))).length > 0,

    /** A chat's unsent messages without a file, oldest first. */
    textsOf(chat: ChatKey, userId: string): PendingMessage[] {
      return Object.entries(readOutbox())
        .filter(([, entry]) => isOf(chat, userId)(entry))
        .map(([clientId, entry]) => restored(clientId, entry, readSent(userId)))
        .sort(byAge);
    },

    /** The same for those with a file. */
    async filesOf(chat: ChatKey, userId: string): Promise<PendingMessage[]> {
      const files = await readFiles(userId);
      return files
        .filter(([, entry]) => isOf(chat, userId)(entry) && entry.file instanceof Blob)
        .map(([clientId, entry]) => restored(clientId, entry, readSent(userId)))
        .sort(byAge);
    },
  };
}

function restored(clientId: string, entry: OutboxTextEntry | OutboxFileEntry, { posted, held }: Sent): PendingMessage {
  const { scope: _, scopeId: __, page: ___, ...row } = entry;
  const [, reason] = held.find(([one]) => one === clientId) ?? [];
  // What the server refuses doesn't stand there.
  const departures = reason ? [] : posted.filter(([one]) => one === clientId);
  return {
    ...row,
    id: `pending-${clientId}`,
    clientId,
    phase: reason === undefined ? "sending" : reason ? "failed" : "paused",
    ...(reason && { error: reason, final: true }),
    ...(departures.length > 0 && { posted: true, leftWith: departures.flatMap(([, fileId]) => fileId || []) }),
  };
}
