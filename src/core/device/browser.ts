/*
 * Puts the browser's own APIs behind the `Device` interfaces: timers, storage, network, page
 * events and locks. Whatever listens or waits gives back a function that ends it. Clock, storage,
 * network and page are constants that all devices made here share; the cache and the native side
 * are made anew for each, and the identity is handed in. The globals are mostly touched inside
 * functions, and the page's origin and user agent, read at load, are guarded.
 */
import { hex } from "../bytes";
import type { Clock, Device, Identity, KeyValue, Network, Page, PostEvents, PostRequest, Socket } from "../device";
import type { Undo } from "../events";
import * as events from "../events";
import { browserMedia } from "./browserMedia";
import { createCacheStore } from "./cacheStore";
import { createNative } from "./native";

/** The device that the app runs on. Making one touches nothing yet, so that rules load outside a page too. */
export function createBrowserDevice(identity: Identity): Device {
  return {
    clock: browserClock,
    random: Math.random,
    uuid,
    randomBytes,
    // Being async, it rejects rather than throws where `crypto.subtle` is missing, as on pages
    // without a secure address.
    async sha256(bytes) {
      const digest = new Uint8Array(await crypto.subtle.digest("SHA-256", bytes));
      return hex(digest);
    },
    events,
    storage,
    cache: createCacheStore(browserClock),
    network,
    page,
    media: browserMedia,
    native: createNative(),
    identity,
  };
}

/**
 * The platform refuses more than 65,536 bytes in one call.
 */
const randomBytes = (length: number) => crypto.getRandomValues(new Uint8Array(length));

/** The browser's own `randomUUID` is missing on pages without a secure address. */
function uuid(): string {
  const bytes = randomBytes(16);
  bytes[6] = (bytes[6] as number & 0x0f) | 0x40;
  bytes[8] = (bytes[8] as number & 0x3f) | 0x80;
  // The four groups take 20 of the 32 hex digits, and the last twelve stay as they are:
  // 8-4-4-4-12.
  return hex(bytes).replace(/^(.{8})(.{4})(.{4})(.{4})/, "$1-$2-$3-$4-");
}

export const browserClock: Clock = {
  now: Date.now,
  after(ms, run) {
    const timer = setTimeout(run, ms);
    return () => clearTimeout(timer);
  },
  every(ms, run) {
    const timer = setInterval(run, ms);
    return () => clearInterval(timer);
  },
};

const storage: KeyValue = {
  // Merely reading `localStorage` can throw when the browser blocks it, so each call reaches for
  // it anew and nothing does at load.
  getItem: (key) => localStorage.getItem(key),
  setItem: (key, value) => localStorage.setItem(key, value),
  removeItem: (key) => localStorage.removeItem(key),
  keys: () => Object.keys(localStorage),
};

/** Web views tell it; the standard types don't know it. */
const connection = () => (navigator as Navigator & { connection?: EventTarget & { type?: string } }).connection;

const network: Network = {
  online: () => navigator.onLine,
  onOnline: (run) => hearOnWindow(run, "online"),
  type: () => connection()?.type ?? "",
  onType(run) {
    const hear = () => run();
    connection()?.addEventListener("change", hear);
    // Where the browser has no `connection`, neither listening nor undoing does anything.
    return () => connection()?.removeEventListener("change", hear);
  },
  fetch: (url, init) => fetch(url, init),
  post,
  socket: (url, protocols) => new WebSocket(url, protocols) as Socket,
};

/**
 * The usual course is `sent` several times, `uploaded`, then `done`. No time limit is set here, so
 * a caller that wants one has to call `abort`.
 */
function post({ url, headers, body }: PostRequest, hear: PostEvents): { abort(): void } {
  const request = new XMLHttpRequest();
  request.upload.onprogress = (event) => hear.sent(event.loaded);
  request.upload.onload = () => hear.uploaded();
  request.onprogress = () => hear.alive();
  // Also runs during `open`, and again just before a failure is told, so `alive` doesn't mean that
  // the server has answered.
  request.onreadystatechange = () => hear.alive();
  // Any HTTP status ends here, a 500 too; `failed` is only for requests that got no complete
  // answer.
  request.onload = () => hear.done(request.status, request.responseText);
  request.onerror = () => hear.failed("network");
  request.onabort = () => hear.failed("aborted");
  request.open("POST", url);
  for (const [name, value] of Object.entries(headers)) request.setRequestHeader(name, value);
  request.send(body);
  return { abort: () => request.abort() };
}

/** so long the page before a reload may keep what it had */
const RELOAD_MS = 1_000;

const page: Page = {
  origin: typeof location === "undefined" ? "" : location.origin,
  userAgent: typeof navigator === "undefined" ? "" : navigator.userAgent,
  visible: () => document.visibilityState === "visible",
  onVisibility(run) {
    const hear = () => run(page.visible());
    document.addEventListener("visibilitychange", hear);
    return () => document.removeEventListener("visibilitychange", hear);
  },
  onLeave: (run) => hearOnWindow(run, "pagehide"),
  onActivity: (run) => hearOnWindow(run, "pointerdown", "keydown", "wheel"),
  // Finds only elements in the document. A sound made with `new Audio()` that was never attached,
  // as `browserMedia` makes them, plays on.
  pauseMedia() {
    // A moving wallpaper and what a camera sees disturb nobody, and nobody would start them again.
    for (const element of document.querySelectorAll<HTMLMediaElement>("audio, video"))
      if (!element.muted) element.pause();
  },
  // The promise settles once: with the function that releases the lock, or with nothing when the
  // name couldn't be had in time.
  claim: (name, isInsisting, onLost) =>
    new Promise((resolve) => {
      // A page without a secure address has no locks, but no microphone or screen to share either.
      if (!navigator.locks) return resolve(() => {});
      let isMine = false;
      // The platform refuses `steal` together with `signal`, so it is one or the other. Who
      // doesn't insist waits up to a second, long enough for the page before a reload to let go.
      const wishes: LockOptions = isInsisting ? { steal: true } : { signal: AbortSignal.timeout(RELOAD_MS) };
      // The lock is held as long as this promise is open. Its `resolve` goes to the caller as the
      // undo.
      const hold = () =>
        new Promise<void>((release) => {
          isMine = true;
          resolve(release);
        });
      // The request rejects in two cases: the wait ran out before `hold` was called, or another
      // page stole the lock afterwards. `isMine` tells them apart. After a normal release it
      // resolves, and `onLost` isn't called.
      navigator.locks.request(name, wishes, hold).catch(() => (isMine ? onLost() : resolve(undefined)));
    }),
};

function hearOnWindow(run: () => void, ...events: string[]): Undo {
  // A new function for each call: the window ignores a listener that it already has, so sharing
  // `run` itself would let one undo silence two callers.
  const hear = () => run();
  for (const event of events) window.addEventListener(event, hear, { passive: true });
  return () => {
    for (const event of events) window.removeEventListener(event, hear);
  };
}
