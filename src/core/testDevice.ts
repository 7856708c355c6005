/*
 * Builds an in-memory `Device` whose time, network, visibility and stores are moved by hand.
 * `fetch` and `post` both end in `phone.serve`, so one function answers for the whole network,
 * while sockets are collected for the test to drive. The returned maps and `phone` are the live
 * state behind the device: a change to them shows at the device's next call. `pass` is the way to
 * move time, and it lets pending promises run between timers. A working secure store is made
 * separately and handed in through `native`.
 */
import type { Clock, Device, Native, SecureStorePlugin, Socket } from "./device";
import { createEvents } from "./events";

/**
 * Returns `never`, so it fits any method's type. It throws at the call itself and doesn't give a
 * rejected promise.
 */
const missing = (): never => {
  throw new DOMException("This phone has none.", "NotSupportedError");
};

export type Serve = (url: string, init: RequestInit) => Response | Promise<Response>;

/** A phone for one test: its time stands still until `pass`, and `serve` is all of its network. */
export function createTestDevice(serve: Serve = () => new Response("{}"), native: Partial<Native> = {}) {
  const clock = createTestClock();
  const target = new EventTarget();
  const keep = new Map<string, string>();
  const cache = new Map<string, unknown>();
  // Read anew at each call, so a test can go offline, change the user or swap `serve` midway.
  const phone = { online: true, user: undefined as string | undefined, serve };
  const sockets: TestSocket[] = [];
  const watchers = new Set<(isVisible: boolean) => void>();
  let isVisible = true;

  const fetch = (url: string, init: RequestInit = {}) =>
    new Promise<Response>((resolve, reject) => {
      const signal = init.signal;
      const abort = () => reject(signal?.reason);
      // Checked before `serve` is called: a request that is aborted already never reaches the
      // network.
      if (signal?.aborted) return abort();
      signal?.addEventListener("abort", abort);
      // An abort rejects the promise but doesn't stop `serve`; its later answer is ignored, as a
      // promise settles once. If `serve` throws directly, the promise rejects too.
      Promise.resolve(phone.serve(url, init)).then(resolve, reject);
    });

  const device: Device = {
    clock,
    random: () => 0.5,
    // The same id at every call, so records that a test makes this way share it.
    uuid: () => "11111111-1111-4111-8111-111111111111",
    randomBytes: (length) => crypto.getRandomValues(new Uint8Array(length)),
    // Depends on the length alone: any two inputs of 3 bytes share "digest of 3 bytes".
    sha256: async (bytes) => `digest of ${bytes.byteLength} bytes`,
    events: createEvents(target),
    storage: {
      getItem: (key) => keep.get(key) ?? null,
      setItem: (key, value) => void keep.set(key, value),
      removeItem: (key) => void keep.delete(key),
      keys: () => [...keep.keys()],
    },
    cache: {
      get: async (key) => cache.get(key),
      // Keeps the very object it is given, without a copy, so a later change to that object shows
      // in the cache too.
      put: async (key, value) => void cache.set(key, value),
      remove: async (key) => void cache.delete(key),
      keys: async () => [...cache.keys()],
      // The map is empty as soon as this is called, before the promise is awaited, so a read that
      // starts afterwards finds nothing.
      clear: async () => cache.clear(),
    },
    network: {
      online: () => phone.online,
      onOnline: () => () => {},
      type: () => "",
      onType: () => () => {},
      fetch,
      post({ url, headers, body }, hear) {
        const ended = new AbortController();
        // The failure handler stands beside the success handler, so an error thrown by `hear.done`
        // isn't reported as a network failure. `uploaded` comes with the answer, just before
        // `done`.
        fetch(url, { method: "POST", headers, body, signal: ended.signal }).then(
          async (answer) => {
            hear.uploaded();
            hear.done(answer.status, await answer.text());
          },
          () => hear.failed(ended.signal.aborted ? "aborted" : "network"),
        );
        // Returned before any answer comes; calling `abort` on it makes `hear.failed` say
        // "aborted".
        return ended;
      },
      socket(url, protocols) {
        const socket = new TestSocket(url, protocols);
        sockets.push(socket);
        return socket;
      },
    },
    page: {
      origin: "https://app.test",
      userAgent: "",
      visible: () => isVisible,
      onVisibility(run) {
        watchers.add(run);
        return () => void watchers.delete(run);
      },
      onLeave: () => () => {},
      onActivity: () => () => {},
      pauseMedia: () => {},
      claim: async () => () => {},
    },
    media: {
      offers: () => false,
      microphone: missing,
      camera: missing,
      screen: missing,
      blackPicture: missing,
      stream: missing,
      records: () => false,
      recorder: missing,
      sound: missing,
      peer: missing,
    },
    native: { shell: false, appInfo: async () => undefined, ...native },
    identity: {
      userId: () => phone.user,
      onChange: () => () => {},
      // Gives undefined while nobody is signed in, and "token-of-sara" for "sara".
      token: async () => phone.user && `token-of-${phone.user}`,
    },
  };
  function show(next: boolean): void {
    isVisible = next;
    // Runs over a copy, since a watcher may unsubscribe while it runs. `isVisible` is set first,
    // so watchers that ask `visible()` get the new state.
    for (const run of [...watchers]) run(next);
  }
  return { device, phone, cache, keep, sockets, pass: clock.pass, show };
}

/**
 * The test plays the server: it calls `open` to connect, and calls `onmessage` itself to deliver
 * something. `readyState` goes from 0 to 1 on opening and to 3 on closing, as in a browser's
 * WebSocket. What is sent before opening is recorded as well.
 */
class TestSocket implements Socket {
  readyState = 0;
  onopen: Socket["onopen"] = null;
  onmessage: Socket["onmessage"] = null;
  onclose: Socket["onclose"] = null;
  onerror: Socket["onerror"] = null;
  sent: string[] = [];
  closedWith: string | undefined;
  constructor(
    readonly url: string,
    readonly protocols: string[],
  ) {}
  open(): void {
    this.readyState = 1;
    this.onopen?.();
  }
  send(text: string): void {
    this.sent.push(text);
  }
  close(_code?: number, reason = ""): void {
    this.closedWith = reason;
    this.readyState = 3;
    this.onclose?.();
  }
}

function createTestClock(): Clock & { pass(ms: number): Promise<void> } {
  let now = 1_700_000_000_000;
  const timers = new Set<{ at: number; every?: number; run(): void }>();
  const add = (timer: { at: number; every?: number; run(): void }) => {
    timers.add(timer);
    return () => void timers.delete(timer);
  };
  // What has begun gets to its next wait for time or network.
  const settle = async () => {
    // Real timeouts let whole chains of promises finish between turns, which awaiting a single
    // promise wouldn't.
    for (let turn = 0; turn < 3; turn++) await new Promise((resume) => setTimeout(resume));
  };
  return {
    now: () => now,
    after: (ms, run) => add({ at: now + ms, run }),
    every: (ms, run) => add({ at: now + ms, every: ms, run }),
    async pass(ms) {
      const end = now + ms;
      // Work already begun may still have to set its timers; settling first makes them count in
      // this pass.
      await settle();
      for (;;) {
        // Chosen anew each round, so a timer set by another one runs in the same pass if it is due
        // by `end`. With `every(40)`, `pass(100)` runs it at 40 and 80, leaves it due at 120, and
        // ends at 100. Timers due at the same moment run in the order they were added.
        const [next] = [...timers].filter(({ at }) => at <= end).sort((one, other) => one.at - other.at);
        if (!next) break;
        now = next.at;
        // Moved on before `run`, and a single timer is deleted before it, so a callback that
        // cancels or sets timers meets a settled list.
        if (next.every) next.at += next.every;
        else timers.delete(next);
        next.run();
        await settle();
      }
      now = end;
    },
  };
}

/** A secure store that works. `clear` also changes the data key. */
export function createTestSecureStore(): SecureStorePlugin & { entries: Map<string, string> } {
  const entries = new Map<string, string>();
  const newKey = () => btoa(String.fromCharCode(...crypto.getRandomValues(new Uint8Array(32))));
  let key = newKey();
  return {
    entries,
    set: async (entry) => void entries.set(entry.key, entry.value),
    get: async (entry) => ({ value: entries.get(entry.key) }),
    remove: async (entry) => void entries.delete(entry.key),
    async clear() {
      entries.clear();
      // Whatever was sealed with the old key can't be opened from here on; `dataKey` hands out the
      // new one.
      key = newKey();
    },
    dataKey: async () => ({ key }),
  };
}
