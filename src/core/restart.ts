import type { Undo } from "./events";
import { createStore, type Readable } from "./store";

const RESTARTED_KEY = "zorva-chunk-reload";
const AGAIN_AFTER_MS = 60_000;

const held = new Set<object>();
const isHeld = createStore(false);
const keepers = new Set<() => void>();

/** A new start would cut off what runs: a call, a room, a recording, an upload. */
export function holdPage(): Undo {
  const mine = {};
  const tell = () => isHeld.set(held.size > 0);
  held.add(mine);
  tell();
  return () => {
    held.delete(mine);
    tell();
  };
}

/** Whether something runs that must not be cut off. */
export const pageHold: Readable<boolean> = isHeld;

/** Until a new start would cut nothing off. */
export async function untilPageIsFree(): Promise<void> {
  while (isHeld.get())
    await new Promise<void>((goOn) => {
      const stop = isHeld.subscribe(() => {
        stop();
        goOn();
      });
    });
}

/** Keeps something over a new start that the app itself makes. */
export const beforeRestart = (keep: () => void): void => void keepers.add(keep);

/** Starts the page anew where only that can help: once a minute at most, and never in the middle of something. */
export function restartPage(reload: () => unknown = reloadWhereServed): boolean {
  if (isHeld.get()) return false;
  try {
    const last = Number(sessionStorage.getItem(RESTARTED_KEY));
    if (Date.now() - last < AGAIN_AFTER_MS) return false;
    sessionStorage.setItem(RESTARTED_KEY, String(Date.now()));
  } catch {
    return false; // unable to remember the restart, it might restart for ever
  }
  for (const keep of keepers) keep();
  void reload();
  return true;
}

/** Without a network a new start would find nothing at all; the card with its ways on stays. */
async function reloadWhereServed(): Promise<void> {
  const page = await fetch(location.href, { method: "HEAD", cache: "no-store" }).catch(() => undefined);
  if (page?.ok) location.reload();
}
