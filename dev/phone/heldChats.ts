/*
 * Keeps each chat as one IndexedDB record under its key, and turns the database's requests into
 * promises that all wait for the same opening.
 */
import type { HeldChat, HeldChats } from "./messageDb";

const STORE = "chats";

const settled = <Value>(request: IDBRequest<Value>) =>
  new Promise<Value>((resolve, reject) => {
    request.onsuccess = () => resolve(request.result);
    request.onerror = () => reject(request.error);
  });

/** The phone's message database, kept in a database of the page's own that the app knows nothing of. */
export function createHeldChats(): HeldChats {
  const opening = indexedDB.open("phone", 1);
  opening.onupgradeneeded = () => opening.result.createObjectStore(STORE);
  const opened = settled(opening);
  const store = async (mode: IDBTransactionMode) => (await opened).transaction(STORE, mode).objectStore(STORE);
  return {
    read: async (key) => settled<HeldChat | undefined>((await store("readonly")).get(key)),
    async change(key, apply) {
      // Reading and writing share one transaction, so two changes of a chat can't overwrite each
      // other's rows. The change must be computed without waiting, or the transaction would close
      // before the put.
      const chats = await store("readwrite");
      const held = await settled<HeldChat | undefined>(chats.get(key));
      await settled(chats.put(apply(held ?? { rows: [] }), key));
    },
    remove: async (key) => settled((await store("readwrite")).delete(key)),
    clear: async () => settled((await store("readwrite")).clear()),
  };
}
