import type { Undo } from "../../core/events";
import type { Message, Receipt } from "../../core/records";
import type { History } from "./history";
import type { ThreadContext } from "./state";

/** How far the server knows that the person has come, as message times. */
export interface Marks {
  delivered: number;
  read: number;
}

const NO_MARKS: Marks = { delivered: 0, read: 0 };

/** So long after the last press somebody still looks. A page may lie open for days, and its person reads elsewhere. */
const LOOKED_AT_MS = 5 * 60_000;

export interface Arrivals {
  /** the time of the newest message of all, and of the newest from somebody else; 0: none */
  newest: number;
  incoming: number;
}

function arrivalsOf(latest: Message[], me: string): Arrivals {
  let incoming = 0;
  for (const { sender, created_at } of latest) if (sender !== me) incoming = created_at;
  return { newest: latest.at(-1)?.created_at ?? 0, incoming };
}

/** The marks with what the person did on other devices, and whether a delivery has to be told. */
function reviseMarks(
  marks: Marks,
  { incoming }: Arrivals,
  own: Receipt | undefined,
): { marks: Marks; tellDelivery: boolean } {
  const readAt = own?.read_at || 0;
  const delivered = Math.max(marks.delivered, own?.delivered_at || 0, readAt);
  const isReadElsewhere = readAt > marks.read && readAt >= incoming;
  return {
    marks: { delivered: Math.max(delivered, incoming), read: isReadElsewhere ? readAt : marks.read },
    tellDelivery: incoming > delivered,
  };
}

/** Tells the server what has arrived on this phone and what the person has read. */
export function createMarks({ deps, chat, get, isOpen }: ThreadContext) {
  let marks = NO_MARKS;
  let arrivals: Arrivals = { newest: 0, incoming: 0 };
  /** while somebody still looks; by a timer, as the clock may be set right meanwhile */
  let stopLooking: Undo | undefined;
  /** The server hasn't heard what was read: until it answers anything, each key and each scroll would ask in vain. */
  let isUnheard = false;

  const tell = (action: "delivered" | "read") =>
    deps.api("/messages", { action, scope: chat.scope, scopeId: chat.scopeId, timestamp: arrivals.newest });

  function markRead(): void {
    const { reader, isCovered } = get();
    const isSeen = isOpen() && stopLooking && reader.atBottom && !isCovered && deps.device.page.visible();
    if (!isSeen || isUnheard || arrivals.incoming <= marks.read) return;
    marks = { ...marks, read: arrivals.newest };
    tell("read").catch(() => {
      marks = { ...marks, read: 0 };
      isUnheard = true;
      const stop = deps.device.events.listen("server-answered", () => {
        stop();
        isUnheard = false;
        markRead();
      });
    });
  }

  return {
    markRead,

    noteActivity(): void {
      stopLooking?.();
      stopLooking = deps.device.clock.after(LOOKED_AT_MS, () => {
        stopLooking = undefined;
      });
      markRead();
    },
    /** Whoever leaves may not be back soon: what the server hasn't heard is told once more. */
    leave(): void {
      isUnheard = false;
      markRead();
      stopLooking?.();
    },

    reset(): void {
      marks = NO_MARKS;
      arrivals = { newest: 0, incoming: 0 };
    },

    /** Fails when the delivery couldn't be told; the next answer brings another try. */
    async afterAnswer({ latest, receipts, offline }: History): Promise<void> {
      arrivals = arrivalsOf(latest, chat.me.id);
      if (offline || arrivals.newest === 0) return;
      const own = receipts.find(({ user_id }) => user_id === chat.me.id);
      const revised = reviseMarks(marks, arrivals, own);
      marks = revised.marks;
      if (revised.tellDelivery)
        await tell("delivered").catch((error) => {
          marks = { ...marks, delivered: 0 };
          throw error;
        });
      markRead();
    },
  };
}
