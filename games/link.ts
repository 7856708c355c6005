/** What the host of the game pages hands over when it opens or resumes one. */
interface HostConfig {
  /** The host's interface language. */
  locale?: string;
  /** "solo" keeps a page in its solo game even when a room is present. */
  mode?: string;
  room?: GameRoom;
}

/** The copy of the solo progress kept in the player's account, as the page last sent it. */
export interface HostSave {
  state?: unknown;
}

export interface RoomPlayer {
  seat: number;
  username: string;
  you?: boolean;
  status?: string;
  connected?: boolean;
}

/** The server's room of one online match. `view` is the match as this player may see it. */
export interface GameRoom<View = unknown> {
  id: string;
  gameId: string;
  /** "active" while the match runs, "cancelled" when the room was closed, anything else: ended. */
  state: string;
  stateVersion?: number;
  serverNow?: number;
  mySeat: number;
  players: RoomPlayer[];
  result?: { reason?: string; players: { seat: number; outcome: string; xp: number }[] } | null;
  view?: View | null;
}

interface GameLinkHandlers {
  init?(config: HostConfig | undefined, save: HostSave | undefined, type: "init" | "resume"): void;
  room?(room: GameRoom): void;
  voice?(state: string): void;
}

/** Why a move failed, with the host's code beside the message. */
export interface MoveError extends Error {
  code: string;
}

/** The page's one connection to its host. Without a host it stays silent and the page plays solo. */
interface GameLink {
  readonly embedded: boolean;
  /** Set by a page's online mode when it enters a room, and never set back. */
  online: boolean;
  start(gameId: string, handlers: GameLinkHandlers): void;
  /** Proposes a move; completes with the room that the server answers, or fails with a `MoveError`. */
  move(event: object): Promise<GameRoom>;
  /** Offers the solo progress for the account: at once, or every 30 seconds at most. */
  save(state: unknown, immediate?: boolean): void;
  voice(): void;
  exit(): void;
  /** The server's time as far as this page knows it, for countdowns. */
  now(): number;
}

declare global {
  var ZorvaLink: GameLink;
}

const CHANNEL = "zorva-game-sdk";
const MOVE_TIMEOUT_MS = 20_000;
const SAVE_EVERY_MS = 30_000;
const EXIT_GRACE_MS = 4_000;

type Fields = Record<string, unknown>;

const isObject = (value: unknown): value is Fields => typeof value === "object" && value !== null;
const objectOrNone = <T>(value: unknown) => (isObject(value) ? (value as T) : undefined);
const text = (value: unknown) => (value == null ? "" : String(value));
const moveError = (message: string, code: string): MoveError => Object.assign(new Error(message), { code });

export function createLink(page: Window): GameLink {
  const host = page.parent !== page ? page.parent : null;
  const pending = new Map<string, { done(room: GameRoom): void; fail(error: MoveError): void }>();
  let gameId = "";
  let handlers: GameLinkHandlers = {};
  let moves = 0;
  let newestVersion = -1;
  let clockOffset = 0;
  let lastSave = 0;
  let saveTimer: ReturnType<typeof setTimeout> | undefined;
  let queued: { state: unknown } | undefined;

  const post = (type: string, fields: Fields = {}) =>
    host?.postMessage({ channel: CHANNEL, type, gameId, ...fields }, "*");

  const flushSave = () => {
    clearTimeout(saveTimer);
    saveTimer = undefined;
    if (!queued) return;
    lastSave = Date.now();
    post("save", { state: queued.state, version: 1 });
    queued = undefined;
  };

  const followClock = (room: unknown) => {
    const serverNow = isObject(room) ? room.serverNow : undefined;
    if (Number.isFinite(serverNow)) clockOffset = (serverNow as number) - Date.now();
  };

  const receive: Record<string, (message: Fields) => void> = {
    init: opened,
    resume: opened,
    "room-state"({ room, ref }) {
      if (!isObject(room)) return;
      followClock(room);
      const state = room as unknown as GameRoom;
      pending.get(ref as string)?.done(state);
      const version = Number.isFinite(state.stateVersion) ? (state.stateVersion as number) : newestVersion;
      if (version < newestVersion) return;
      newestVersion = version;
      handlers.room?.(state);
    },
    "event-rejected"({ ref, message, code }) {
      const reason = typeof message === "string" && message ? message : "رفض الخادم هذه الحركة.";
      pending.get(ref as string)?.fail(moveError(reason, text(code) || "error"));
    },
    "voice-state"({ state }) {
      handlers.voice?.(text(state));
    },
  };

  function opened({ config, save, type }: Fields) {
    followClock(isObject(config) ? config.room : undefined);
    handlers.init?.(objectOrNone(config), objectOrNone(save), type as "init" | "resume");
  }

  page.addEventListener("pagehide", flushSave);
  page.document.addEventListener("visibilitychange", () => {
    if (page.document.visibilityState === "hidden") flushSave();
  });

  // Another account has come to the phone: this page would go on with the last one's game, and keep it as theirs.
  page.addEventListener("storage", ({ key }) => {
    if (key !== "zorva.player") return;
    queued = undefined;
    page.location.reload();
  });

  return {
    embedded: host !== null,
    online: false,
    start(id, its) {
      gameId = id;
      handlers = its;
      page.addEventListener("message", ({ source, data }) => {
        if (!host || source !== host || !isObject(data)) return;
        if (data.channel !== CHANNEL || data.gameId !== gameId || typeof data.type !== "string") return;
        if (Object.hasOwn(receive, data.type)) receive[data.type]?.(data);
      });
      post("ready");
    },
    move(event) {
      moves += 1;
      const ref = `m${moves}`;
      return new Promise((resolve, reject) => {
        const settle = () => {
          clearTimeout(timer);
          pending.delete(ref);
        };
        const fail = (error: MoveError) => {
          settle();
          reject(error);
        };
        const timer = setTimeout(
          () => fail(moveError("لم يصل رد الخادم. تحقق من الاتصال.", "timeout")),
          MOVE_TIMEOUT_MS,
        );
        pending.set(ref, {
          fail,
          done(room) {
            settle();
            resolve(room);
          },
        });
        post("event", { event, ref });
      });
    },
    save(state, immediate = false) {
      if (!host) return;
      queued = { state };
      const wait = lastSave + SAVE_EVERY_MS - Date.now();
      if (immediate || wait <= 0) flushSave();
      else saveTimer ??= setTimeout(flushSave, wait);
    },
    voice: () => void post("voice-request"),
    exit() {
      post("exit");
      // The host closes the page. One that has gone silent doesn't: the page opens anew, in its solo game.
      if (host) setTimeout(() => page.location.reload(), EXIT_GRACE_MS);
    },
    now: () => Date.now() + clockOffset,
  };
}

if (typeof window !== "undefined") window.ZorvaLink = createLink(window);
