/*
 * Measures the browser storage in use and deletes temporary files. useStorageUse measures on mount
 * and again after each successful deletion, so the figure shown follows it.
 */
import { useCallback, useEffect, useState } from "react";

interface StorageUse {
  usage: number;
  quota: number;
}

async function readUse(): Promise<StorageUse | undefined> {
  const { usage = 0, quota = 0 } = await navigator.storage.estimate();
  return { usage, quota };
}

/** Deletes what pages put aside for later. The preferences, the local cache and the messages stay. */
async function clearTemporaryFiles(): Promise<void> {
  // typeof doesn't throw where the browser has no such global.
  if (typeof caches !== "undefined") {
    const names = await caches.keys();
    await Promise.all(names.map((name) => caches.delete(name)));
  }
  sessionStorage.clear();
}

export function useStorageUse(onNotify: (text: string) => void) {
  const [use, setUse] = useState<StorageUse>();
  const [clearing, setClearing] = useState(false);

  const measure = useCallback(async () => {
    // Only pages from a safe origin have it.
    if (!navigator.storage?.estimate) return;
    // A failed estimate only empties the figure, so clear can still report success.
    setUse(await readUse().catch(() => undefined));
  }, []);
  useEffect(() => void measure(), [measure]);

  const clear = async () => {
    setClearing(true);
    try {
      await clearTemporaryFiles();
      await measure();
      onNotify("تم مسح الملفات المؤقتة.");
    } catch {
      onNotify("تعذر مسح الملفات المؤقتة.");
    } finally {
      // Runs after a failure too; otherwise the clear button would stay disabled.
      setClearing(false);
    }
  };
  return { use, clearing, clear };
}
