import { chatRef, messagesPath } from "../chatRef";
import type { ChatScope, Message, MessagesAnswer } from "../records";
import {
  applyDelta,
  applyOlder,
  applyPage,
  EMPTY_STATE,
  type HeldChat,
  heldFrom,
  inOrder,
  isExpired,
  MEMORY_ROWS,
  NOTHING_HELD,
  SHOWN_MESSAGES,
  type StoreChange,
  type SyncMeta,
  type SyncState,
  type SyncView,
  viewOf,
} from "./merge";

/** News alone are asked for while the last whole page is younger than this … */
export const DELTA_FULL_AGE_MS = 5 * 60_000;
/** … and the last answer younger than this. */
export const DELTA_SYNC_AGE_MS = 25 * 60_000;
/** chats whose rows stay in memory; others come from the store again */
const HELD_CHATS = 20;

/** Where a chat's rows are kept between runs. Every call may fail. */
interface MessageStore {
  read(chat: string, limit: number): Promise<{ rows: Message[]; state: SyncState }>;
  apply(chat: string, change: StoreChange, isWanted: () => boolean): Promise<void>;
  older(chat: string, at: number, id: string, limit: number): Promise<Message[]>;
  clear(chat: string): Promise<void>;
  wipe(): Promise<void>;
}

interface SyncDeps {
  store?: MessageStore;
  request(path: string): Promise<MessagesAnswer>;
  /** the request of a device that keeps no rows: its answer is cached whole under the key */
  legacy(path: string, key: string): Promise<MessagesAnswer>;
  /** drops the answer kept under the key */
  forgetAnswer(key: string): Promise<unknown>;
  isOffline(error: unknown): boolean;
  /** which session the device is in; what began in an earlier one is neither stored nor shown */
  generation(): number;
  clock?: () => number;
}

interface ChatSyncSession {
  chat: string;
  generation: number;
  loaded: boolean;
  held: HeldChat;
}

interface OlderMessages {
  messages: Message[];
  hasMore: boolean;
  offline?: boolean;
}

/** Keeps each chat's latest messages on the device, and up to date with as little traffic as possible. */
export class MessageSync {
  /** the one used last stands last */
  private readonly sessions = new Map<string, ChatSyncSession>();
  private readonly queues = new Map<string, Promise<unknown>>();
  private storeBroken = false;

  constructor(private readonly deps: SyncDeps) {}

  /** What the device holds of the chat, at once: a request under way doesn't hold it up. */
  async open(scope: ChatScope, id: string): Promise<SyncView | undefined> {
    if (!this.deps.store) return undefined;
    const chat = chatRef(scope, id);
    const known = this.sessions.get(chat);
    const session =
      known && this.isCurrent(known) && known.loaded ? known : await this.run(chat, (begun) => this.load(begun));
    return session.held.rows.length > 0 ? viewOf(session.held, this.now(), false) : undefined;
  }

  /** News since the last answer where that is recent, else the latest page. */
  async refresh(scope: ChatScope, id: string, since: number): Promise<SyncView> {
    const base = messagesPath(scope, id);
    if (!this.deps.store) return { ...(await this.deps.legacy(`${base}&since=${since}`, base)), viaStore: false };

    return this.run(chatRef(scope, id), async (begun) => {
      const session = await this.load(begun);
      const now = this.now();
      let answer: MessagesAnswer;
      try {
        answer = await this.deps.request(base + (deltaQuery(session.held, now) ?? `&since=${since}`));
      } catch (error) {
        if (session.held.rows.length > 0 && this.deps.isOffline(error)) return viewOf(session.held, now, true);
        throw error;
      }
      if (!answer.sync) {
        await this.keep(session, applyPage(session.held, answer, now));
        return { ...answer, viaStore: true };
      }
      const [held, change, view] = applyDelta(session.held, answer, now);
      await this.keep(session, [held, change]);
      return view;
    });
  }

  async older(scope: ChatScope, id: string, oldest: Message): Promise<OlderMessages> {
    const before = `&before=${oldest.created_at}&beforeId=${encodeURIComponent(oldest.id)}`;
    const ask = () => this.deps.request(messagesPath(scope, id) + before);
    if (!this.deps.store) return olderPage(await ask());

    return this.run(chatRef(scope, id), async (begun) => {
      const session = await this.load(begun);
      try {
        const answer = await ask();
        await this.keep(session, applyOlder(session.held, answer, oldest));
        return olderPage(answer);
      } catch (error) {
        const stored = this.deps.isOffline(error) && (await this.storedOlder(session, oldest));
        if (stored) return stored;
        throw error;
      }
    });
  }

  /** The chat was cleared. */
  async forget(scope: ChatScope, id: string): Promise<void> {
    const chat = chatRef(scope, id);
    this.sessions.delete(chat);
    await this.deps.forgetAnswer(messagesPath(scope, id));
    await this.run(chat, async (begun) => {
      this.sessions.delete(chat);
      await this.withStore(begun, (store) => store.clear(chat));
    });
  }

  /** What has disappeared by then leaves the device. `now` is the server's time. */
  async dropExpired(scope: ChatScope, id: string, now: number): Promise<void> {
    const chat = chatRef(scope, id);
    const generation = this.deps.generation();
    const { state } = (await this.deps.store?.read(chat, 1).catch(() => undefined)) ?? {};
    // Nothing is kept of the chat.
    if (!state?.syncedAt) return;
    const pinned = state.meta?.pinned.filter((row) => !isExpired(row, now)) ?? [];
    const hasPinned = state.meta && pinned.length < state.meta.pinned.length;
    const change = { upsert: [], now, state: hasPinned ? { meta: { ...state.meta, pinned } as SyncMeta } : {} };
    await this.deps.store
      ?.apply(chat, change, () => generation === this.deps.generation())
      .catch(() => {
        // The next start tries again.
      });
  }

  /** The session on this device has ended. */
  async wipe(): Promise<void> {
    this.sessions.clear();
    this.queues.clear();
    await this.deps.store?.wipe().catch(() => {
      // The wipe of the session empties the database itself, too.
    });
    this.storeBroken = false;
  }

  /**
   * One task of a chat at a time, in the order of the calls; a failed one doesn't stop the next. Fails when the session
   * that it was called in has ended.
   */
  private run<Result>(chat: string, task: (session: ChatSyncSession) => Promise<Result>): Promise<Result> {
    const generation = this.deps.generation();
    const stay = () => {
      if (generation !== this.deps.generation()) throw new DOMException("انتهت الجلسة قبل وصول الرد.", "AbortError");
    };
    const work = async () => {
      stay();
      const result = await task(this.session(chat, generation));
      stay();
      return result;
    };
    const outcome = (this.queues.get(chat) ?? Promise.resolve()).then(work);
    const settled = outcome.then(
      () => {},
      () => {},
    );
    this.queues.set(chat, settled);
    void settled.then(() => {
      if (this.queues.get(chat) === settled) this.queues.delete(chat);
    });
    return outcome;
  }

  private session(chat: string, generation: number): ChatSyncSession {
    const known = this.sessions.get(chat);
    const session = known && this.isCurrent(known) ? known : { chat, generation, loaded: false, held: NOTHING_HELD };
    this.sessions.delete(chat);
    this.sessions.set(chat, session);
    for (const oldest of [...this.sessions.keys()].slice(0, -HELD_CHATS)) this.sessions.delete(oldest);
    return session;
  }

  private isCurrent({ generation }: ChatSyncSession): boolean {
    return generation === this.deps.generation();
  }

  private now(): number {
    return this.deps.clock?.() ?? Date.now();
  }

  private async load(session: ChatSyncSession): Promise<ChatSyncSession> {
    if (session.loaded) return session;
    const stored = await this.withStore(session, (store) => store.read(session.chat, MEMORY_ROWS));
    if (stored) {
      const rows = stored.rows.filter((row) => typeof row.id === "string" && typeof row.created_at === "number");
      session.held = heldFrom(rows, stored.state ?? EMPTY_STATE);
    }
    session.loaded = true;
    return session;
  }

  private async keep(session: ChatSyncSession, [held, change]: [HeldChat, StoreChange | undefined]): Promise<void> {
    session.held = held;
    if (change)
      await this.withStore(session, (store) => store.apply(session.chat, change, () => this.isCurrent(session)));
  }

  private async storedOlder(session: ChatSyncSession, oldest: Message): Promise<OlderMessages | undefined> {
    const read = (store: MessageStore) => store.older(session.chat, oldest.created_at, oldest.id, SHOWN_MESSAGES);
    const rows = (await this.withStore(session, read)) ?? [];
    const messages = rows.filter((row) => !isExpired(row, this.now())).sort(inOrder);
    if (messages.length === 0) return undefined;
    const hasMore = rows.length === SHOWN_MESSAGES || session.held.state.olderRemote;
    return { messages, hasMore, offline: true };
  }

  /** A store that failed is left alone until the next session: memory and the server go on without it. */
  private async withStore<Result>(
    session: ChatSyncSession,
    use: (store: MessageStore) => Promise<Result>,
  ): Promise<Result | undefined> {
    if (!this.deps.store || this.storeBroken || !this.isCurrent(session)) return undefined;
    try {
      return await use(this.deps.store);
    } catch {
      if (this.isCurrent(session)) this.storeBroken = true;
      return undefined;
    }
  }
}

const olderPage = ({ messages = [], hasMore = false }: MessagesAnswer): OlderMessages => ({ messages, hasMore });

/** The device's clock against the server's in the second test: both ages are rough. */
function deltaQuery({ rows, state }: HeldChat, now: number): string | undefined {
  const newest = rows.at(-1)?.created_at ?? 0;
  const isRecent = now - state.fullAt < DELTA_FULL_AGE_MS && now - state.syncedAt < DELTA_SYNC_AGE_MS;
  if (newest === 0 || state.syncedAt === 0 || !isRecent) return undefined;
  return `&sync=1&afterCreated=${newest}&since=${state.syncedAt}`;
}
