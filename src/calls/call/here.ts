import type { Device } from "../../core/device";

const HERE_KEY = "zorva2.calls.here";

/**
 * Remembers which call this phone is in, so that the app can end it after it was killed. A browser's page has the time
 * to say so when it goes, and there may be others of the same account beside it.
 */
export function createCallMemory({ native, storage }: Pick<Device, "native" | "storage">) {
  return {
    read(): string {
      try {
        return (native.shell && storage.getItem(HERE_KEY)) || "";
      } catch {
        return "";
      }
    },
    keep(id?: string): void {
      if (!native.shell) return;
      try {
        if (id) storage.setItem(HERE_KEY, id);
        else storage.removeItem(HERE_KEY);
      } catch {
        // The other side notices by itself, only later.
      }
    },
  };
}
