import type { PendingMessage } from "../send/pending";
import { keepIfSameItems } from "./keep";
import type { RefreshNow, ThreadContext } from "./state";
import type { RowMessage, Sendable } from "./types";

/** The person's own messages on their way out of this chat. The send queue owns them; the thread shows what it says. */
export function createOutgoing({ deps, chat, get, set, isOpen }: ThreadContext, refreshNow: RefreshNow) {
  const { queue, device } = deps;
  let known = new Set<string>();

  function show(): void {
    if (!isOpen()) return;
    const pending = queue.unsentIn(chat);
    const sent = new Set(pending.flatMap(({ id, phase }) => (phase === "sent" ? id : [])));
    const isNews = [...sent].some((id) => !known.has(id));
    known = sent;
    const { sightings } = get();
    const confirmed = queue.confirmed();
    set({
      pending: keepIfSameItems(get().pending, pending),
      sightings: sightings.confirmed === confirmed ? sightings : { ...sightings, confirmed },
    });
    if (isNews) refreshNow();
  }

  const clientIdOf = (row: RowMessage) => ("clientId" in row ? row.clientId : "");

  return {
    /** `createdAt`: later than all that stands in the list, so that the row comes last whatever the phone's clock says. */
    compose(content: Sendable & { text: string; replyTo?: string }, createdAt: number): void {
      const clientId = device.uuid();
      const { text, payload, file, options, replyTo } = content;
      const { id: sender, name } = chat.me;
      const after = get().history.latest.at(-1)?.created_at ?? 0;
      const fields = { text, payload, file, options, replyTo, sender, name, created_at: createdAt, after };
      const row: PendingMessage = { id: `pending-${clientId}`, clientId, ...fields, phase: "sending" };
      void queue.send(chat, row);
    },

    /** Follows the queue until the undo is called. What was left unsent goes out. */
    open() {
      known = new Set();
      const stop = queue.watch(chat, show);
      show();
      void queue.restoreOutbox(chat, chat.me.id).then(show);
      return stop;
    },

    /** Also goes on with a paused row. */
    retry: (row: RowMessage) => queue.retry(clientIdOf(row)),
    pause: (row: RowMessage) => void queue.pause(clientIdOf(row)),
    cancel: (row: RowMessage) => queue.cancel(clientIdOf(row)),
  };
}
