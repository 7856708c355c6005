/*
 * Moves a chat's rows and sync state between memory and the phone's message database, sealing them
 * on the way in and opening them on the way out. A store is handed out only once the database has
 * answered a ping. `apply` turns a `StoreChange` into a single plugin request, while `read` and
 * `older` bring rows back and compare each opened message with the id of its row.
 */
import type { Device, MessageDbPlugin, RowChange, StoredState } from "../device";
import type { Message } from "../records";
import { EMPTY_STATE, type StoreChange, type SyncMeta, type SyncState } from "./merge";

/** rows kept per chat on the device */
export const DEVICE_ROWS = 500;
/** a row whose sealed text is longer stays in memory only */
export const MAX_SEALED_ROW_CHARS = 190_000;

interface RowSealing {
  seal(key: string, value: unknown): Promise<string>;
  open(key: string, value: unknown): Promise<unknown>;
}

interface Storage {
  deviceOwner(): string;
  secureStoreUsable(): Promise<boolean>;
  rowSealing: RowSealing;
}

/** The phone's message database, or nothing where rows can't be kept sealed. */
export async function openNativeMessageStore(
  { native }: Pick<Device, "native">,
  storage: Storage,
): Promise<NativeMessageStore | undefined> {
  if (!native.shell || !native.messageDb || !(await storage.secureStoreUsable())) return undefined;
  // A ping that fails counts as having no database, so the caller gets `undefined` instead of an
  // error.
  try {
    await native.messageDb.ping();
    return new NativeMessageStore(native.messageDb, storage.deviceOwner, storage.rowSealing);
  } catch {
    return undefined;
  }
}

/** Keeps each chat's newest messages in the phone's database, every row sealed under its own key. */
export class NativeMessageStore {
  /**
   * `owner` is a function because it is asked anew in each call on a chat. Within one call the
   * same answer serves both the sealing keys and the request, even if the owner changes during an
   * await.
   */
  constructor(
    private readonly plugin: MessageDbPlugin,
    private readonly owner: () => string,
    private readonly sealing: RowSealing,
  ) {}

  async read(chat: string, limit: number): Promise<{ rows: Message[]; state: SyncState }> {
    const owner = this.owner();
    const { rows, state } = await this.plugin.read({ owner, chat, limit });
    const [messages, meta] = await Promise.all([
      Promise.all(rows.map(({ id, body }) => this.sealing.open(rowKey(owner, chat, id), body))),
      state?.meta ? this.sealing.open(metaKey(owner, chat), state.meta) : undefined,
    ]);
    // `Promise.all` keeps the order, so the index pairs each opened message with its row. The id
    // and time beside the sealed text must agree with those inside it.
    const isSound = rows.every(
      ({ id, at }, index) => isMessage(messages[index], id) && messages[index].created_at === at,
    );
    // One unsound row, or state that doesn't open, empties the whole chat on the device. Dropping
    // just that row would leave a hole under a sync time that claims completeness; `EMPTY_STATE`
    // reads as never synced.
    if (!isSound || (state?.meta && !meta)) {
      await this.plugin.clear({ owner, chat });
      return { rows: [], state: EMPTY_STATE };
    }
    // `olderRemote` is true unless `false` was stored, so in doubt the server is taken to have
    // more.
    return {
      rows: messages as Message[],
      state: {
        syncedAt: state?.syncedAt || 0,
        fullAt: state?.fullAt || 0,
        olderRemote: state?.olderRemote !== false,
        meta: meta as SyncMeta | undefined,
      },
    };
  }

  /** Sealing takes its time; `isWanted` is asked once more right before the rows are written. */
  async apply(chat: string, change: StoreChange, isWanted: () => boolean): Promise<void> {
    const owner = this.owner();
    const { upsert, state } = change;
    const [bodies, meta] = await Promise.all([
      Promise.all(upsert.map((message) => this.sealing.seal(rowKey(owner, chat, message.id), message))),
      state?.meta && this.sealing.seal(metaKey(owner, chat), state.meta),
    ]);
    const rows: RowChange["upsert"] = [];
    const removeIds = [...(change.removeIds ?? [])];
    for (const [index, message] of upsert.entries()) {
      // A text of exactly 190,000 characters is still stored; one more and its id joins the
      // removals.
      const body = bodies[index] as string;
      // An earlier, shorter version of the message must not stay behind.
      if (body.length > MAX_SEALED_ROW_CHARS) removeIds.push(message.id);
      else rows.push(rowOf(message, body));
    }
    if (!isWanted()) return;
    // The inner `withoutEmpty` runs first, so a state without any news becomes an empty record,
    // which the outer one then drops. An `olderRemote` of `false` survives both.
    await this.plugin.apply({
      owner,
      chat,
      upsert: rows,
      keep: DEVICE_ROWS,
      ...withoutEmpty({
        replace: change.replace,
        dropBefore: change.dropBefore,
        removeIds,
        removeSenders: change.removeSenders,
        clearedAt: change.clearedAt,
        now: change.now,
        state: withoutEmpty<StoredState>({
          syncedAt: state?.syncedAt,
          fullAt: state?.fullAt,
          olderRemote: state?.olderRemote,
          meta: meta || undefined,
        }),
      }),
    });
  }

  async older(chat: string, at: number, id: string, limit: number): Promise<Message[]> {
    const owner = this.owner();
    const { rows } = await this.plugin.older({ owner, chat, at, id, limit });
    const messages = await Promise.all(rows.map((row) => this.sealing.open(rowKey(owner, chat, row.id), row.body)));
    // Unlike in `read`, a row that doesn't match is skipped and the others are still returned. The
    // index is that of the unfiltered list, so it still points at the right row.
    return messages.filter((message, index) => isMessage(message, rows[index]?.id)) as Message[];
  }

  async clear(chat: string): Promise<void> {
    await this.plugin.clear({ owner: this.owner(), chat });
  }

  async wipe(): Promise<void> {
    await this.plugin.wipe();
  }
}

/**
 * Stored rows were sealed under this exact format. Changing it would make `read` and `older` ask
 * for them under different keys.
 */
const rowKey = (owner: string, chat: string, id: string) => `row:${owner}:${chat}:${id}`;
const metaKey = (owner: string, chat: string) => `meta:${owner}:${chat}`;

/**
 * A missing expiry time becomes 0: `Number(undefined)` is NaN, which `||` replaces.
 */
const rowOf = (message: Message, body: string) => ({
  id: message.id,
  at: message.created_at,
  sender: typeof message.sender === "string" ? message.sender : "",
  expires: Number(message.expires_at) || 0,
  body,
});

function isMessage(value: unknown, id: string | undefined): value is Message {
  return typeof value === "object" && value !== null && (value as Message).id === id;
}

/** Leaves out what says nothing: 0, an empty list or record, no value. `false` stays. */
function withoutEmpty<Fields extends object>(fields: Fields): Partial<Fields> {
  // `Object.keys` measures lists and records alike. `null` passes the second test and stays.
  const says = (value: unknown) =>
    typeof value === "object" && value !== null ? Object.keys(value).length > 0 : value !== undefined && value !== 0;
  return Object.fromEntries(Object.entries(fields).filter(([, value]) => says(value))) as Partial<Fields>;
}
