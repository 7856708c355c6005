/*
 * Runs a short-lived room between two tabs that meet on a BroadcastChannel named after the room's
 * key. The host creates a key and waits; the guest reads the invitation and posts join, and the
 * host's accept opens the room on both sides. Texts then go into the view store, which together
 * with secondsLeft is what the outside can read. A room is over when end has closed the channel,
 * stopped the timers and dropped the messages. Blocked keys outlast a room, but not the object
 * that holds them.
 */
import type { Device } from "../../core/device";
import type { Undo } from "../../core/events";
import { everyVisible } from "../../core/everyVisible";
import { createStore, type Readable } from "../../core/store";
import { randomHex } from "./secrets";

export const ALIAS_NAMES = { host: "اسم مستعار أ", guest: "اسم مستعار ب" };
type AliasSide = keyof typeof ALIAS_NAMES;

interface AliasText {
  id: string;
  body: string;
  side: AliasSide;
}

/** How long a room may last. */
const LONGEST_ROOM_MS = 300_000;
export const LONGEST_TEXT = 500;
const MOST_TEXTS = 40;
const TICK_MS = 250;

interface Invite {
  key: string;
  until: number;
  side: AliasSide;
}

export interface Room extends Invite {
  /** what the other side needs to come in */
  invitation: string;
  lasts: number;
  phase: "pending" | "open";
  messages: AliasText[];
}

interface AliasView {
  room?: Room;
  /** why there is no room any more */
  said?: string;
  error?: string;
}

/**
 * Each message names the side it comes from, and a "say" also carries a text with its id.
 */
type Sent = { side: AliasSide } & ({ kind: "join" | "accept" | "end" | "blocked" } | ({ kind: "say" } & AliasText));

/** Reads what somebody was given to come in; nothing once its time is over. */
export function parseAliasInvite(text: string, now: number): Invite | undefined {
  // Without a match the empty array leaves match undefined, and so the result too.
  const [match, key = "", time] = /^([\da-f]{36})\.(\d{13})$/.exec(text.trim()) ?? [];
  const until = Number(time);
  // An end that is further off than a room may last is refused, so an edited invitation can't
  // stretch the time.
  return match && until > now && until <= now + LONGEST_ROOM_MS ? { key, until, side: "guest" } : undefined;
}

const KINDS = ["join", "accept", "say", "end", "blocked"];

export function isAliasRoomMessage(value: unknown): value is Sent {
  if (typeof value !== "object" || value === null) return false;
  const { kind, side, id, body } = value as Record<string, unknown>;
  // Own keys only, since a plain lookup would also find inherited names such as "toString".
  if (typeof side !== "string" || !Object.hasOwn(ALIAS_NAMES, side) || !KINDS.includes(kind as string)) return false;
  if (kind !== "say") return true;
  const isId = typeof id === "string" && /^[\da-f]{16}$/.test(id);
  return isId && typeof body === "string" && body.trim() !== "" && body.length <= LONGEST_TEXT;
}

export type Channel = Pick<BroadcastChannel, "postMessage" | "close"> & {
  onmessage: ((event: MessageEvent) => void) | null;
};

const EXPIRED = "انتهت مدة الغرفة وانمسحت الرسائل.";
const CLOSED = "الغرفة أُغلقت وانمسحت رسائلها.";

export interface AliasRooms {
  view: Readable<AliasView>;
  secondsLeft: Readable<number>;
  create(ms: number): void;
  accept(invitation: string): void;
  forgetError(): void;
  /** false when it was not sent */
  send(text: string): boolean;
  close(): void;
  block(): void;
  /** The tool is closed: the other side stays until the time is over. */
  leave(): void;
}

/** A room of two tabs of one browser, who meet on a channel that has the room's key in its name. */
export function createAliasRooms(
  device: Pick<Device, "clock" | "page">,
  openChannel: ((name: string) => Channel) | undefined,
): AliasRooms {
  const { clock } = device;
  const view = createStore<AliasView>({});
  const secondsLeft = createStore(0);
  const blocked = new Set<string>();
  let channel: Channel | undefined;
  let timers: Undo[] = [];

  // Keeps what is there, so an error can show beside a room that goes on.
  const fail = (error: string) => view.set((held) => ({ ...held, error }));
  // Builds the view anew, so an earlier error goes with the next change to the room. Without a
  // room it leaves the view empty.
  const change = (changes: Partial<Room>) => view.set(({ room }) => (room ? { room: { ...room, ...changes } } : {}));
  const post = (message: Sent) => channel?.postMessage(message);

  function enter(invite: Invite): void {
    const isBlocked = blocked.has(invite.key);
    if (isBlocked || !openChannel) {
      fail(isBlocked ? "هالغرفة محظورة بهالجلسة." : "هالمتصفح ما بيدعم تبادل الغرف المحلية.");
      return;
    }
    const lasts = invite.until - clock.now();
    const invitation = `${invite.key}.${invite.until}`;
    const count = () => {
      // Rounds up, so 1 ms still counts as a second and 0 is reached only when the time is really
      // over.
      const seconds = Math.max(0, Math.ceil((invite.until - clock.now()) / 1_000));
      secondsLeft.set(seconds);
      if (seconds === 0) end(EXPIRED);
    };
    try {
      const opened = openChannel(`zorva-private-room:v1:${invite.key}`);
      channel = opened;
      opened.onmessage = ({ data }) => {
        // Once end has let go of this channel, a late message on it must not reach whatever room
        // comes next.
        if (channel === opened) hear(data);
      };
      // Has to be set before join is posted, because hear ignores an answer while there is no
      // room.
      view.set({ room: { ...invite, invitation, lasts, phase: "pending", messages: [] } });
      // The other tab is out of sight, and forgets the messages in time all the same.
      timers = [everyVisible(device, count, TICK_MS), clock.after(lasts, () => end(EXPIRED))];
      count();
      if (invite.side === "guest") post({ kind: "join", side: "guest" });
    } catch {
      // Comes before fail, because end replaces the view and would wipe out the error.
      end();
      fail("تعذّر فتح الغرفة المؤقتة.");
    }
  }

  function hear(message: unknown): void {
    const { room } = view.get();
    // Also drops what carries this tab's own side, such as the join of a second guest that the
    // first one hears.
    if (!room || !isAliasRoomMessage(message) || message.side === room.side) return;
    const { side, phase, until } = room;
    // Looks at the clock as well, since a timer can be late and a text must not get in after the
    // end.
    if (clock.now() >= until) {
      end(EXPIRED);
      return;
    }
    // A host answers the first join only; for a later one the phase is already open, and that
    // guest stays pending.
    if (message.kind === "join" && side === "host" && phase === "pending") {
      change({ phase: "open" });
      post({ kind: "accept", side });
    }
    if (message.kind === "accept" && side === "guest" && phase === "pending") change({ phase: "open" });
    if (message.kind === "say" && phase === "open") add(message);
    if (message.kind === "end") end(CLOSED);
    if (message.kind === "blocked") {
      // The side that is told of the block remembers the key too, so neither can use the
      // invitation again.
      blocked.add(room.key);
      end("الغرفة أغلقت بسبب الحظر.");
    }
  }

  function add({ id, body, side }: AliasText): void {
    const { messages = [] } = view.get().room ?? {};
    if (messages.some((message) => message.id === id)) return;
    // Keeps the newest 40, so the 41st text pushes out the oldest.
    change({ messages: [...messages, { id, body, side }].slice(-MOST_TEXTS) });
  }

  // Can be called with no room as well, as when opening one has failed. Without a text the view
  // ends up empty.
  function end(said?: string): void {
    channel?.close();
    channel = undefined;
    // A timeout left running would end the next room at the time of this one.
    for (const stop of timers) stop();
    timers = [];
    secondsLeft.set(0);
    view.set(said ? { said } : {});
  }

  /** Who was never let in leaves in silence: the room belongs to two others. */
  function tell(kind: "end" | "blocked"): void {
    const { room } = view.get();
    if (room && (room.side === "host" || room.phase === "open")) post({ kind, side: room.side });
  }

  return {
    view,
    secondsLeft,
    create(ms) {
      let key: string;
      try {
        // May throw when no random bytes can be had; then no room is entered.
        key = randomHex();
      } catch {
        return fail("تعذّر إنشاء رمز آمن للغرفة.");
      }
      enter({ key, until: clock.now() + ms, side: "host" });
    },
    accept(invitation) {
      // The clock is read once for the whole check, and an invitation read here makes its reader
      // the guest.
      const invite = parseAliasInvite(invitation, clock.now());
      if (invite) enter(invite);
      else fail("رمز الدعوة غير صالح أو انتهت مدته.");
    },
    forgetError: () => view.set(({ error, ...rest }) => rest),
    send(text) {
      const { room } = view.get();
      const body = text.trim();
      // The length is measured after trimming, so blanks at the ends don't count towards the 500.
      if (room?.phase !== "open" || !body || body.length > LONGEST_TEXT) return false;
      if (clock.now() >= room.until) {
        end(EXPIRED);
        return false;
      }
      try {
        // 8 bytes give the 16 hex digits that the other side demands of an id.
        const message = { id: randomHex(8), body, side: room.side };
        // Posted before it is added, so a text that could not be sent doesn't show up here. The
        // channel doesn't bring a tab its own messages, hence the add.
        post({ kind: "say", ...message });
        add(message);
        return true;
      } catch {
        fail("تعذّر إرسال النص داخل الغرفة المحلية.");
        return false;
      }
    },
    close() {
      // Must come before end, which drops the room and the channel that the farewell needs.
      tell("end");
      end(CLOSED);
    },
    block() {
      const { room } = view.get();
      // Remembered even when the room is still pending and the other side is told nothing.
      if (room) blocked.add(room.key);
      tell("blocked");
      end("تم حظر هالدعوة بهالجلسة ومسح الرسائل.");
    },
    leave: () => end(),
  };
}
