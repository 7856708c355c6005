import type { PendingMessage } from "../send/pending";
import type { SendWatcher } from "../send/queue";
import type { RefreshNow, ThreadContext } from "./state";
import type { RowMessage, Sendable } from "./types";

/** The person's own messages on their way out of this chat. */
export function createOutgoing({ deps, chat, get, set, isOpen }: ThreadContext, refreshNow: RefreshNow) {
  const { queue, outbox, device } = deps;
  /** by client id */
  const operations = new Map<string, PendingMessage>();
  const hook = { forget: (clientId: string) => outbox.dropFromOutbox(chat.me.id, clientId) };

  const watcher: SendWatcher = {
    changed(operation) {
      if (!isOpen()) return;
      const { clientId, id, phase } = operation;
      operations.set(clientId, operation);
      const { pending, keys } = get();
      set({
        pending: [...pending.filter((row) => row.clientId !== clientId), { ...operation }],
        ...(phase === "sent" && { keys: new Map(keys).set(id, clientId) }),
      });
    },
    sent({ clientId }) {
      operations.delete(clientId);
      if (isOpen()) refreshNow();
    },
    dropped: forget,
  };

  function forget(clientId: string): void {
    operations.delete(clientId);
    if (isOpen()) set({ pending: get().pending.filter((row) => row.clientId !== clientId) });
  }

  function enqueueSend(row: PendingMessage): void {
    if (get().rights.closed) return;
    operations.set(row.clientId, row);
    void queue.send(chat, row, watcher, hook);
  }

  /** The row under the thread's control; a screen only has copies. */
  const operationOf = (row: RowMessage) => ("clientId" in row ? operations.get(row.clientId) : undefined);

  return {
    /** `createdAt`: later than all that stands in the list, so that the row comes last whatever the phone's clock says. */
    compose(content: Sendable & { text: string; replyTo?: string }, createdAt: number): void {
      const clientId = device.uuid();
      const { text, payload, file, options, replyTo } = content;
      const { id: sender, name } = chat.me;
      const after = get().history.latest.at(-1)?.created_at ?? 0;
      const fields = { text, payload, file, options, replyTo, sender, name, created_at: createdAt, after };
      const row: PendingMessage = { id: `pending-${clientId}`, clientId, ...fields, phase: "sending" };
      outbox.saveToOutbox(chat, row);
      enqueueSend(row);
    },

    /** Takes up what an earlier opening of the chat, or an earlier run of the app, left unsent. */
    async restoreOutbox(): Promise<void> {
      if (get().rights.closed) return;
      const isNew = ({ clientId }: PendingMessage) => !operations.has(clientId);
      for (const operation of queue.liveFor(chat)) enqueueSend(operation);
      for (const operation of queue.pausedFor(chat)) watcher.changed(operation);
      for (const row of outbox.textsOf(chat, chat.me.id).filter(isNew)) enqueueSend(row);
      const files = await outbox.filesOf(chat, chat.me.id);
      if (isOpen()) for (const row of files.filter(isNew)) enqueueSend(row);
    },

    /** The phone has found a network again. */
    resendFailed(): void {
      for (const operation of [...operations.values()])
        if (operation.phase === "failed" && !operation.final) enqueueSend(operation);
    },

    /** Also goes on with a paused row. */
    retry(row: RowMessage): void {
      const operation = operationOf(row);
      if (operation) enqueueSend(operation);
    },

    pause(row: RowMessage): void {
      if ("clientId" in row) queue.pause(row.clientId);
    },

    cancel(row: RowMessage): void {
      const operation = operationOf(row);
      if (!operation || queue.cancel(operation.clientId)) return;
      if (operation.phase !== "failed" && operation.phase !== "paused") return;
      queue.discard(operation.clientId);
      hook.forget(operation.clientId);
      forget(operation.clientId);
    },

    forgetAll: () => operations.clear(),
    /** The sends themselves go on. */
    close(): void {
      queue.unwatch(watcher);
      operations.clear();
    },
  };
}
