/*
 * Keeps the app's entries as one JSON text, which each change reads, alters and writes back whole,
 * so that changing an entry leaves the data key as it was.
 */
import type { KeyValue, SecureStorePlugin } from "../../src/core/device";

const KEY = "phone.secure";

/** Entries and data key lie in one text of the given storage. */
export function createSecureStore(
  storage: Pick<KeyValue, "getItem" | "setItem" | "removeItem">,
  randomBytes: (length: number) => Uint8Array,
): SecureStorePlugin {
  const read = (): { dataKey?: string; entries: Record<string, string> } =>
    JSON.parse(storage.getItem(KEY) ?? '{"entries":{}}');
  const write = (held: ReturnType<typeof read>) => storage.setItem(KEY, JSON.stringify(held));
  return {
    async set({ key, value }) {
      const held = read();
      held.entries[key] = value;
      write(held);
    },
    get: async ({ key }) => ({ value: read().entries[key] }),
    async remove({ key }) {
      const held = read();
      delete held.entries[key];
      write(held);
    },
    clear: async () => storage.removeItem(KEY),
    async dataKey() {
      const held = read();
      // The key is made at the first request and stored, so later calls get the same one. Clearing
      // removes it with the entries, and the next request makes another.
      if (!held.dataKey) write(Object.assign(held, { dataKey: btoa(String.fromCharCode(...randomBytes(32))) }));
      return { key: held.dataKey ?? "" };
    },
  };
}
