import type { CacheStore, Clock, Device, KeyValue, MessageDbPlugin, SecureStorePlugin } from "../../src/core/device";
import { createEvents, type Undo } from "../../src/core/events";
import { createMessageDb, type HeldChat } from "../phone/messageDb";
import { createSecureStore } from "../phone/secureStore";
import type { AppServer } from "../server/server";
import { makeIdToken, type SignIn } from "../server/tokens";
import { sha256 } from "./crypto";
import { type Capture, createMedia } from "./media/media";
import type { Air } from "./media/transport";
import { createNetwork } from "./network";
import { fair, type Place, type Weather } from "./weather";

/** So long a page may take to hear what another one did. */
const HEARD_AFTER_MS = 1_000;

/** so long a page that doesn't insist waits for what another one has */
const CLAIM_MS = 1_000;
const CLAIM_LOOK_MS = 50;

const RENEWAL_SHARE = 0.1;
const RENEWAL_MS = 2_000;

export interface PhoneOptions {
  /** the account id of who is signed in */
  account?: string;
  /** inside the Android shell, with its stores; a browser otherwise */
  shell?: boolean;
  weather?: Partial<Weather>;
  /** another page of the same browser: what is stored belongs to both, and so does the account */
  beside?: { browser: Browser };
}

type Browser = ReturnType<typeof openBrowser>;

const openBrowser = (signIn?: SignIn) => ({
  signIn,
  /** what tells each of its pages that the account has changed */
  pages: new Set<() => void>(),
  texts: new Map<string, string>(),
  cached: new Map<string, unknown>(),
  chats: new Map<string, HeldChat>(),
  /** what one page has at a time, with what tells it that another has taken it */
  claims: new Map<string, () => void>(),
});

export interface Town {
  server: AppServer;
  clock: Clock;
  random(): number;
  air: Air;
}

/** What a database gives back. Node's own copy of a file has lost its name. */
function copy(value: unknown): unknown {
  if (value instanceof Blob) return value;
  if (Array.isArray(value)) return value.map(copy);
  if (typeof value !== "object" || value === null) return value;
  return Object.fromEntries(Object.entries(value).map(([key, field]) => [key, copy(field)]));
}

/** A phone in a simulated town. What is stored on it outlives the page; everything else ends with it. */
export function createSimulatedDevice(town: Town, options: PhoneOptions = {}) {
  const { account, shell = false, weather = {}, beside } = options;
  const { clock: world, random } = town;
  const signInOf = (id?: string): SignIn | undefined => (id ? { account: id, signedInAt: world.now() } : undefined);
  const browser = beside?.browser ?? openBrowser(signInOf(account));
  const { texts, cached, chats, claims } = browser;
  const randomBytes = (length: number) => Uint8Array.from({ length }, () => Math.floor(random() * 256));

  const storage: KeyValue = {
    getItem: (key) => texts.get(key) ?? null,
    setItem: (key, value) => void texts.set(key, value),
    removeItem: (key) => void texts.delete(key),
    keys: () => [...texts.keys()],
  };
  const cache: CacheStore = {
    get: async (key) => copy(cached.get(key)),
    put: async (key, value) => void cached.set(key, copy(value)),
    remove: async (key) => void cached.delete(key),
    keys: async () => [...cached.keys()].sort(),
    clear: async () => cached.clear(),
  };
  const secureStore: SecureStorePlugin = createSecureStore(storage, randomBytes);
  const messageDb: MessageDbPlugin = createMessageDb({
    read: async (key) => chats.get(key),
    change: async (key, apply) => void chats.set(key, apply(chats.get(key) ?? { rows: [] })),
    remove: async (key) => void chats.delete(key),
    clear: async () => chats.clear(),
  });

  let sky: Weather = { ...fair, ...weather };
  /** ms that the phone's clock is ahead of the world's */
  let ahead = 0;
  let page = openPage();

  function openPage() {
    let isOpen = true;
    let isVisible = true;
    const watchers = new Set<(visible: boolean) => void>();
    const touched = new Set<() => void>();
    const leaving = new Set<() => void>();
    const followers = new Set<(account: string | undefined) => void>();
    const claimed = new Set<Undo>();
    let known = browser.signIn;
    const hearSignIn = () =>
      clock.after(random() * HEARD_AFTER_MS, () => {
        known = browser.signIn;
        for (const run of [...followers]) run(known?.account);
      });
    const whileOpen = (run: () => void) => () => {
      if (isOpen) run();
    };
    const clock: Clock = {
      now: world.now,
      after: (ms, run) => world.after(ms, whileOpen(run)),
      every(ms, run) {
        const stop = world.every(ms, () => (isOpen ? run() : stop()));
        return stop;
      },
    };
    const place: Place = { random, world, page: clock, isOpen: () => isOpen, weather: () => sky };
    const network = createNetwork(town.server, place);
    const media = createMedia(town.air, place);
    const device: Device = {
      clock: { ...clock, now: () => world.now() + ahead },
      random,
      uuid() {
        const hex = Buffer.from(randomBytes(16)).toString("hex");
        return hex.replace(/^(.{8})(.{4}).(.{3}).(.{3})/, "$1-$2-4$3-a$4-");
      },
      randomBytes,
      sha256: async (bytes) => sha256(bytes),
      events: createEvents(new EventTarget()),
      storage,
      cache,
      network,
      page: {
        origin: "https://zorva.test",
        userAgent: "Mozilla/5.0 (Linux; Android 14; SM-A556B) Chrome/120.0",
        visible: () => isVisible,
        onVisibility(run) {
          watchers.add(run);
          return () => void watchers.delete(run);
        },
        onLeave(run) {
          leaving.add(run);
          return () => void leaving.delete(run);
        },
        onActivity(run) {
          touched.add(run);
          return () => void touched.delete(run);
        },
        pauseMedia: () => {},
        async claim(name, isInsisting, onLost) {
          for (let waited = 0; !isInsisting && claims.has(name); waited += CLAIM_LOOK_MS) {
            if (waited >= CLAIM_MS) return undefined;
            await new Promise<void>((go) => void clock.after(CLAIM_LOOK_MS, go));
          }
          const last = claims.get(name);
          const lose = () => clock.after(0, onLost);
          claims.set(name, lose);
          last?.();
          const release = () => void (claims.get(name) === lose && claims.delete(name));
          claimed.add(release);
          return release;
        },
      },
      media,
      native: {
        shell,
        ...(shell && { secureStore, messageDb }),
        appInfo: async () => (shell ? { id: "com.zorva.app", build: "7", version: "1.0.0" } : undefined),
      },
      identity: {
        userId: () => known?.account,
        onChange(run) {
          followers.add(run);
          clock.after(0, () => followers.has(run) && run(known?.account));
          return () => void followers.delete(run);
        },
        async token() {
          // Now and then the old one has run out and a new one is fetched first.
          if (random() < RENEWAL_SHARE) await new Promise<void>((go) => clock.after(random() * RENEWAL_MS, go));
          return known && makeIdToken(known, world.now());
        },
      },
    };
    browser.pages.add(hearSignIn);
    return {
      device,
      show(visible: boolean) {
        isVisible = visible;
        for (const run of [...watchers]) run(visible);
      },
      touch() {
        media.touch();
        for (const run of [...touched]) run();
      },
      changeWeather(before: Weather) {
        media.look();
        if (sky.online && !before.online) network.tell("online");
        if (sky.network === before.network) return;
        media.move();
        network.tell("type");
      },
      stillOpen: media.stillOpen,
      take: media.take,
      close() {
        // Some pages are killed before they can say a word.
        const hasTime = random() < 0.5;
        if (hasTime) for (const run of [...leaving]) run();
        network.close();
        browser.pages.delete(hearSignIn);
        for (const release of claimed) release();
        if (hasTime) media.close();
        isOpen = false;
        media.look();
      },
    };
  }

  return {
    browser,
    /** the device of the page that is open now */
    get device(): Device {
      return page.device;
    },
    /** Closes the page in the middle of whatever it does, and opens it again. */
    reload(): Device {
      page.close();
      page = openPage();
      return page.device;
    },
    show: (visible: boolean) => page.show(visible),
    changeWeather(change: Partial<Weather>) {
      const before = sky;
      sky = { ...sky, ...change };
      page.changeWeather(before);
    },
    /** every microphone, camera, screen, sound and peer that the app has not closed */
    stillOpen: () => page.stillOpen(),
    /** The system or the person ends a capture: the app only hears of it. */
    take: (what: Capture) => page.take(what),
    /** A finger on the page, before which a browser may refuse to play. */
    touch: () => page.touch(),
    /** Its clock jumps, forward or back; what waits for a time goes on waiting as long as it would have. */
    turnClock(ms: number) {
      ahead += ms;
    },
    /** Somebody signs in or out in another page of the phone; the open ones hear of it a moment later. */
    signIn(next: string | undefined) {
      browser.signIn = signInOf(next);
      for (const hear of browser.pages) hear();
    },
  };
}
