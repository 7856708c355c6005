import type { Undo } from "../../core/events";
import { untilPageIsFree } from "../../core/restart";
import { watch } from "../../core/store";
import { fresh } from "../../state/app";

const STORAGE_KEY = "zorva.restart";

export const followRestart = (): Undo =>
  watch(
    fresh,
    ({ config }) => config?.restart,
    (counter) => void applyRemoteRestart(counter),
  );

/** The staff can make every app start afresh, by counting up. The first count that a phone sees is only remembered. */
async function applyRemoteRestart(counter: unknown): Promise<void> {
  if (typeof counter !== "number" || !Number.isFinite(counter) || counter <= 0) return;
  await untilPageIsFree();
  try {
    const seen = localStorage.getItem(STORAGE_KEY);
    if (seen === String(counter)) return;
    localStorage.setItem(STORAGE_KEY, String(counter));
    if (seen === null) return;
  } catch {
    // What can't be remembered would restart the app for ever.
    return;
  }
  await Promise.allSettled([deleteCaches(), forgetSession(), unregisterWorkers()]);
  location.reload();
}

async function deleteCaches(): Promise<void> {
  for (const name of await caches.keys()) await caches.delete(name);
}

async function forgetSession(): Promise<void> {
  sessionStorage.clear();
}

async function unregisterWorkers(): Promise<void> {
  for (const worker of await navigator.serviceWorker.getRegistrations()) await worker.unregister();
}
