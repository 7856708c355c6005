import type { CacheStore } from "../device";

const STORE = "cache";

/** The browser's indexed database that holds the local cache. */
export function createCacheStore(): CacheStore {
  let opened: Promise<IDBDatabase> | undefined;

  function open(): Promise<IDBDatabase> {
    if (opened) return opened;
    const opening = new Promise<IDBDatabase>((resolve, reject) => {
      const request = indexedDB.open("zorva-device-v2", 1);
      request.onupgradeneeded = () => request.result.createObjectStore(STORE);
      request.onsuccess = () => {
        // The browser may close a database that was idle or cleared.
        request.result.onclose = forget;
        resolve(request.result);
      };
      request.onerror = () => reject(request.error);
    });
    const forget = () => {
      if (opened === opening) opened = undefined;
    };
    opening.catch(forget);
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
