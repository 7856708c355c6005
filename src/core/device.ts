import type { Media } from "./device/media";
import type { Events, Undo } from "./events";

/**
 * Everything that core and chat need of the phone and its network. The app makes one from the browser and the
 * native bridge; tests make as many as they like, on simulated time.
 */
export interface Device {
  clock: Clock;
  random(): number;
  uuid(): string;
  randomBytes(length: number): Uint8Array<ArrayBuffer>;
  /** hex SHA-256 */
  sha256(bytes: Uint8Array<ArrayBuffer> | ArrayBuffer): Promise<string>;
  events: Events;
  /** key-value storage that outlives the run; every call may throw when the phone refuses it */
  storage: KeyValue;
  /** the indexed store of the local cache */
  cache: CacheStore;
  network: Network;
  page: Page;
  media: Media;
  native: Native;
  identity: Identity;
}

export interface Clock {
  now(): number;
  after(ms: number, run: () => void): Undo;
  every(ms: number, run: () => void): Undo;
}

export interface KeyValue {
  getItem(key: string): string | null;
  setItem(key: string, value: string): void;
  removeItem(key: string): void;
  keys(): string[];
}

/** A write resolves when its transaction is complete. Every call may fail. */
export interface CacheStore {
  get(key: string): Promise<unknown>;
  put(key: string, value: unknown): Promise<void>;
  remove(key: string): Promise<void>;
  keys(): Promise<IDBValidKey[]>;
  clear(): Promise<void>;
}

export interface Network {
  online(): boolean;
  /** runs each time the phone finds a network again */
  onOnline(run: () => void): Undo;
  /** as the platform names it, like "wifi" or "cellular"; empty where it doesn't tell */
  type(): string;
  onType(run: () => void): Undo;
  fetch(url: string, init?: RequestInit): Promise<Response>;
  /** One POST that reports the bytes sent, which `fetch` can't. */
  post(request: PostRequest, hear: PostEvents): { abort(): void };
  /** Throws when the address or a protocol is refused. */
  socket(url: string, protocols: string[]): Socket;
}

export interface PostRequest {
  url: string;
  headers: Record<string, string>;
  body: Blob | Uint8Array<ArrayBuffer>;
}

export interface PostEvents {
  /** bytes of the body sent so far */
  sent(bytes: number): void;
  /** the whole body is sent; the answer is awaited */
  uploaded(): void;
  /** any other sign of life */
  alive(): void;
  done(status: number, text: string): void;
  failed(reason: "network" | "aborted"): void;
}

export interface Socket {
  /** 1 when open, as the platform counts */
  readonly readyState: number;
  onopen: (() => void) | null;
  onmessage: ((event: { data: unknown }) => void) | null;
  onclose: (() => void) | null;
  onerror: (() => void) | null;
  send(text: string): void;
  close(code?: number, reason?: string): void;
}

export interface Page {
  /** the origin the page is served from */
  origin: string;
  userAgent: string;
  visible(): boolean;
  onVisibility(run: (visible: boolean) => void): Undo;
  /** runs when the page goes; only a request that is kept alive still gets through */
  onLeave(run: () => void): Undo;
  /** runs at every press of a finger or a key, and when a wheel turns */
  onActivity(run: () => void): Undo;
  /** pauses every sound and video of the page */
  pauseMedia(): void;
  /**
   * Of all pages of a browser, makes this the one that has the name, until it is undone. One that has it already loses
   * it only to a page that insists; the other one then gets nothing.
   */
  claim(name: string, isInsisting: boolean, onLost: () => void): Promise<Undo | undefined>;
}

export interface Native {
  /** inside the Android shell: a native platform with the app's own runtime plug-in */
  shell: boolean;
  /** The plug-ins, or nothing where they are missing. Plug-in handles are never returned from a promise. */
  secureStore?: SecureStorePlugin;
  messageDb?: MessageDbPlugin;
  appInfo(): Promise<{ id: string; build: string; version: string } | undefined>;
}

export interface SecureStorePlugin {
  set(entry: { key: string; value: string }): Promise<unknown>;
  get(entry: { key: string }): Promise<{ value?: string | null }>;
  remove(entry: { key: string }): Promise<unknown>;
  clear(): Promise<unknown>;
  /** the base64 text of a raw AES key, the same one until `clear` */
  dataKey(): Promise<{ key: string }>;
}

export interface StoredRow {
  id: string;
  at?: number;
  body: string;
}

export interface StoredState {
  syncedAt?: number;
  fullAt?: number;
  olderRemote?: boolean;
  /** sealed */
  meta?: string;
}

export interface RowChange {
  owner: string;
  chat: string;
  upsert: { id: string; at: number; sender: string; expires: number; body: string }[];
  keep: number;
  replace?: { fromAt: number; fromId: string; toAt?: number; toId?: string };
  dropBefore?: { at: number; id: string };
  removeIds?: string[];
  removeSenders?: string[];
  clearedAt?: number;
  now?: number;
  state?: StoredState;
}

export interface MessageDbPlugin {
  ping(): Promise<unknown>;
  read(request: { owner: string; chat: string; limit: number }): Promise<{ rows: StoredRow[]; state?: StoredState }>;
  apply(change: RowChange): Promise<unknown>;
  older(request: {
    owner: string;
    chat: string;
    at: number;
    id: string;
    limit: number;
  }): Promise<{ rows: StoredRow[] }>;
  clear(request: { owner: string; chat: string }): Promise<unknown>;
  wipe(): Promise<unknown>;
}

/** The signed-in account as the identity service knows it. */
export interface Identity {
  userId(): string | undefined;
  /** Tells the account at each change, also of another tab, and once as soon as it is known. */
  onChange(run: (id: string | undefined) => void): Undo;
  /** An ID token, or nothing when nobody is signed in. `isRefused`: the server doesn't take the last one. */
  token(isRefused?: boolean): Promise<string | undefined>;
}

/** An abort signal that fires by itself, on the device's own time. */
export function timeoutSignal(clock: Clock, ms: number): AbortSignal {
  return startTimeout(clock, ms).signal;
}

/**
 * Runs a task that a signal ends when its time is up, or when nobody wants it any more. Each call of `goOn` gives it the
 * whole time again. The timer goes with the task.
 */
export async function withinTime<Result>(
  clock: Clock,
  ms: number,
  run: (signal: AbortSignal, goOn: () => void) => Promise<Result>,
  unwanted?: AbortSignal,
): Promise<Result> {
  const { signal, goOn, stop, end } = startTimeout(clock, ms);
  const giveUp = () => end(unwanted?.reason);
  if (unwanted?.aborted) giveUp();
  unwanted?.addEventListener("abort", giveUp);
  try {
    return await run(signal, goOn);
  } finally {
    stop();
    unwanted?.removeEventListener("abort", giveUp);
  }
}

function startTimeout(clock: Clock, ms: number) {
  const controller = new AbortController();
  const abort = () => controller.abort(new DOMException("تأخر الرد. تحقق من الشبكة وأعد المحاولة.", "TimeoutError"));
  const end = (reason: unknown) => controller.abort(reason);
  let stopWaiting = clock.after(ms, abort);
  const stop = () => stopWaiting();
  const goOn = () => {
    stop();
    stopWaiting = clock.after(ms, abort);
  };
  return { signal: controller.signal, goOn, stop, end };
}

/** Waits for the task, but no longer than the signal allows. The task itself goes on. */
export function untilAborted<Result>(task: Promise<Result>, signal: AbortSignal | undefined): Promise<Result> {
  if (!signal) return task;
  return new Promise((resolve, reject) => {
    const abort = () => reject(signal.reason);
    if (signal.aborted) abort();
    signal.addEventListener("abort", abort);
    task.then(resolve, reject).finally(() => signal.removeEventListener("abort", abort));
  });
}
