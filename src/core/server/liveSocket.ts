/*
 * Keeps a single live connection going: `connect` opens it, `drop` handles its end and
 * `scheduleReconnect` waits for the next try, until `stop`. The closure's variables are the whole
 * state: `current` is the socket in use, `opening` marks a try under way, and `retry` and `upkeep`
 * hold the timers. Callbacks of sockets may come late, so those that change this state first
 * compare their socket with `current`.
 */
import type { Clock, Device, Socket } from "../device";
import type { Undo } from "../events";
import type { LiveEvent } from "../records";
import { parseLiveEvent } from "./liveFrame";
import type { Server } from "./server";

const LIVE_PING_MS = 25_000;
const LIVE_RENEW_MS = 90 * 60_000;
const LIVE_BACKOFF_BASE_MS = 1_000;
const LIVE_BACKOFF_MAX_MS = 30_000;
const TYPING_SEND_MS = 3_000;
const OPEN = 1;
const NORMAL = 1000;

/** The wait before a reconnect; `random` from 0 to 1 spreads the phones of a whole city. */
export function liveBackoff(attempt: number, random: number): number {
  // The third failure in a row has `attempt` 2: 4 000 ms, times 0.75 to 1.25, gives 3 to 5
  // seconds. The cap comes before the spread, so the longest wait is 37.5 seconds.
  return Math.min(LIVE_BACKOFF_MAX_MS, LIVE_BACKOFF_BASE_MS * 2 ** Math.min(attempt, 6)) * (0.75 + random * 0.5);
}

interface LiveSocketOptions {
  /** a new connection, or nothing while nobody is signed in */
  open(): Promise<Socket | undefined>;
  onEvent(event: LiveEvent): void;
  onState(connected: boolean): void;
  clock: Clock;
  random(): number;
}

export type LiveSocket = ReturnType<typeof createLiveSocket>;

/** Keeps one connection to the server from `start` to `stop`, through every break. */
export function createLiveSocket({ open, onEvent, onState, clock, random }: LiveSocketOptions) {
  const lastNotes = new Map<string, number>();
  let running = false;
  // A fresh object for each try. Comparing it tells a try that was stopped and followed by another
  // from the present one, which a boolean couldn't.
  let opening: object | undefined;
  let connected = false;
  let attempt = 0;
  let current: Socket | undefined;
  let retry: Undo | undefined;
  let upkeep: Undo[] = [];

  function setConnected(now: boolean): void {
    // Listeners hear changes only; a failed try while disconnected stays silent.
    if (now === connected) return;
    connected = now;
    onState(now);
  }

  function clearTimers(): void {
    retry?.();
    retry = undefined;
    for (const stop of upkeep) stop();
    upkeep = [];
  }

  function scheduleReconnect(): void {
    if (!running || retry) return;
    retry = clock.after(liveBackoff(attempt++, random()), () => {
      retry = undefined;
      connect();
    });
  }

  async function connect(): Promise<void> {
    // `start` may be called repeatedly, as on coming back online; this keeps a second connection
    // from being opened beside the first.
    if (!running || current || opening) return;
    const mine = {};
    opening = mine;
    const socket = await open().catch(() => undefined);
    // Stopped meanwhile, perhaps for another account: this connection would be the last one's.
    if (opening !== mine) return close(socket, "stopped");
    opening = undefined;
    // Nobody signed in counts like a failed try, so it is tried again later.
    if (!socket) return scheduleReconnect();
    current = socket;
    socket.onopen = () => {
      if (socket !== current) return;
      // Only a connection that really opened resets the wait; one that fails before that keeps
      // lengthening it.
      attempt = 0;
      upkeep = [
        clock.every(LIVE_PING_MS, () => send(socket, "ping")),
        clock.after(LIVE_RENEW_MS, () => close(socket, "renew")),
      ];
      setConnected(true);
    };
    socket.onmessage = ({ data }) => {
      const event = parseLiveEvent(data);
      if (event) onEvent(event);
    };
    socket.onclose = () => drop(socket);
    socket.onerror = () => {
      close(socket);
      // Doesn't wait for a close event. If one follows, `drop` finds the socket no longer current
      // and does nothing.
      drop(socket);
    };
  }

  function drop(socket: Socket): void {
    // Makes sure that one break plans one reconnect.
    if (socket !== current) return;
    current = undefined;
    clearTimers();
    setConnected(false);
    scheduleReconnect();
  }

  return {
    start(): void {
      running = true;
      connect();
    },
    stop(): void {
      const last = current;
      running = false;
      // Cleared before the socket is closed, so that its close event can't pass for a break.
      current = undefined;
      opening = undefined;
      attempt = 0;
      clearTimers();
      setConnected(false);
      close(last, "stopped");
    },
    /** Tells the others in the chat that this person is typing. */
    typing(scope: string, scopeId: string): void {
      if (!connected || !current) return;
      const chat = `${scope}:${scopeId}`;
      const now = clock.now();
      // The time is kept per chat, and a chat without one always passes: minus infinity makes the
      // difference infinite.
      if (now - (lastNotes.get(chat) ?? Number.NEGATIVE_INFINITY) < TYPING_SEND_MS) return;
      if (send(current, JSON.stringify({ t: "typing", scope, scopeId }))) lastNotes.set(chat, now);
    },
    isConnected: () => connected,
  };
}

function send(socket: Socket, text: string): boolean {
  if (socket.readyState !== OPEN) return false;
  try {
    socket.send(text);
  } catch {
    // A broken connection reports itself.
  }
  return true;
}

function close(socket: Socket | undefined, reason?: string): void {
  try {
    if (reason) socket?.close(NORMAL, reason);
    else socket?.close();
  } catch {
    // It is closed already.
  }
}

/** Opens the signed-in person's connection to the server. */
export async function openLiveConnection(
  { identity, network }: Pick<Device, "identity" | "network">,
  server: Pick<Server, "ensureServerOrigin" | "origin">,
): Promise<Socket | undefined> {
  await server.ensureServerOrigin();
  // Read before the wait for the token, to be compared with whoever is signed in after it.
  const account = identity.userId();
  const token = await identity.token();
  // Somebody else may have signed in meanwhile.
  if (!token || (account && account !== identity.userId())) return undefined;
  // Turns http into ws and https into wss, as only the leading "http" is replaced. The token
  // travels as a subprotocol.
  return network.socket(`${server.origin().replace(/^http/, "ws")}/api/live`, ["zorva", `auth.${token}`]);
}
