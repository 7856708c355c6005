/*
 * Keeps the marks of cleared chats for the current account in a store, with a copy in local
 * storage under the user's id. An event marks the chat at once with its summary's time, then again
 * with the time the server gives. Nothing is read or heard until start runs, and the undo it
 * returns ends both the account watch and the listening.
 */
import { messagesPath, splitChatRef } from "../../core/chatRef";
import type { Events, Undo } from "../../core/events";
import { undoAll } from "../../core/events";
import type { MessagesAnswer } from "../../core/records";
import { readLocalJson, tryLocalJson } from "../../core/storage/localJson";
import { createStore, type Readable, watch } from "../../core/store";
import type { Account } from "../../state/account/account";
import type { Fresh } from "../../state/fresh/fresh";
import { type ClearedChats, clearedKey, markChatCleared, readClearedChats } from "./cleared";

interface ClearedDeps {
  api<Answer>(path: string): Promise<Answer>;
  events: Events;
  storage: { getItem(key: string): string | null; setItem(key: string, value: string): void };
  account: Account;
  fresh: Fresh;
  /** drops what this device keeps of the chat, open or not */
  forget(key: string): Promise<unknown>;
}

/** Which chats this account cleared on this device, and up to when. */
export function createClearedChats({ api, events, storage, account, fresh, forget }: ClearedDeps) {
  const view = createStore<ClearedChats>({});
  const userId = () => account.get().user.id;

  const onCleared = async (key: string) => {
    const [scope, chatId] = splitChatRef(key) ?? [];
    if (!scope || !chatId) return;
    // Held from before the request, so that an answer arriving after a change of account marks
    // nothing for either user.
    const id = userId();
    const mark = (at: unknown) => {
      if (typeof at !== "number" || !(at > 0) || userId() !== id) return;
      // A mark only moves forward: 12 and then 15 gives 15, and a later 12 leaves it there.
      const cleared = markChatCleared(view.get(), key, Math.max(at, view.get()[key] ?? 0));
      view.set(cleared);
      tryLocalJson(clearedKey(id), cleared, storage);
    };
    mark(fresh.get().chats[key]?.at);
    void forget(key);
    try {
      const path = messagesPath(scope, chatId);
      const { cleared, serverTime } = await api<MessagesAnswer>(path);
      // A missing or zero time of clearing falls back to the server's clock.
      mark(cleared || serverTime);
    } catch {
      // The mark taken from the summary stands.
    }
    // Nobody awaits this handler, so a failed reload is swallowed here instead of surfacing as an
    // unhandled rejection.
    await fresh.loadChats().catch(() => {});
  };

  const start = (): Undo => {
    const undos = [
      watch(
        account,
        ({ user }) => user.id,
        (id) => view.set(readClearedChats(readLocalJson(clearedKey(id), storage))),
      ),
      events.listen("chat-cleared", (key) => void onCleared(key)),
    ];
    return undoAll(undos);
  };
  return { ...(view as Readable<ClearedChats>), start };
}
