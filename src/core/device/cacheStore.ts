import type { CacheStore, Clock } from "../device";

const STORE = "cache";
const PATIENCE_S = 5;

/**
 * The browser's indexed database that holds the local cache. Now and then one never answers until the phone or the
 * browser is started anew: then everything fails at once with a "TimeoutError", after one wait for all.
 */
export function createCacheStore(clock: Pick<Clock, "every">): CacheStore {
  let opened: Promise<IDBDatabase> | undefined;

  function open(): Promise<IDBDatabase> {
    if (opened) return opened;
    const opening = new Promise<IDBDatabase>((resolve, reject) => {
      const request = indexedDB.open("zorva-device-v2", 1);
      request.onupgradeneeded = () => request.result.createObjectStore(STORE);
      request.onsuccess = () => {
        stopWaiting();
        if (seconds >= PATIENCE_S) {
          // It was only slow: whoever asks next opens it anew.
          request.result.close();
          return forget();
        }
        // The browser may close a database that was idle or cleared.
        request.result.onclose = forget;
        resolve(request.result);
      };
      request.onerror = () => {
        stopWaiting();
        forget();
        reject(request.error);
      };
      // Counted: after a phone has slept, any time would be over.
      let seconds = 0;
      const stopWaiting = clock.every(1_000, () => {
        if (++seconds < PATIENCE_S) return;
        stopWaiting();
        reject(new DOMException("The database doesn't answer.", "TimeoutError"));
      });
    });
    const forget = () => {
      if (opened === opening) opened = undefined;
    };
    opened = opening;
    return opening;
  }

  async function run<Result>(
    mode: IDBTransactionMode,
    act: (store: IDBObjectStore) => IDBRequest<Result>,
  ): Promise<Result> {
    const database = await open();
    return new Promise((resolve, reject) => {
      const transaction = database.transaction(STORE, mode);
      const request = act(transaction.objectStore(STORE));
      transaction.oncomplete = () => resolve(request.result);
      transaction.onabort = () => reject(transaction.error);
    });
  }

  return {
    get: (key) => run("readonly", (store) => store.get(key)),
    async put(key, value) {
      await run("readwrite", (store) => store.put(value, key));
    },
    remove: (key) => run("readwrite", (store) => store.delete(key)),
    keys: () => run("readonly", (store) => store.getAllKeys()),
    clear: () => run("readwrite", (store) => store.clear()),
  };
}
