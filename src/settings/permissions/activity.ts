import type { Clock, Page } from "../../core/device";
import type { Undo } from "../../core/events";
import { everyVisible } from "../../core/everyVisible";
import { readLocalJson } from "../../core/storage/localJson";

interface ActivityEvent {
  id: string;
  at: number;
}

export interface ActivityDeps {
  clock: Clock;
  page: Page;
  storage: { getItem(key: string): string | null; setItem(key: string, value: string): void };
  api<Answer>(path: string): Promise<Answer>;
  /** while the screen is hidden on purpose, nothing may tell of news */
  pendingManualLock(): boolean;
  notifyNewActivity(): Promise<unknown>;
}

const ACTIVITY_MS = 20_000;
const OVERLAP_MS = 3_000;
/** So long it may take, on a weak network, until the server knows that a message was read as it came. */
const READING_MS = 5_000;
const SEEN_MAX = 100;

/** Asks for new activity of one account and raises one notification for each batch of it. */
export function startActivity(deps: ActivityDeps, userId: string): Undo {
  const { clock, storage, api, pendingManualLock } = deps;
  const key = `zorva2.notifications.cursor.${userId}`;
  let { cursor, seen } = readCursor(storage, key, clock.now());
  let running = false;
  let ended = false;

  const poll = async () => {
    if (running || !deps.page.visible() || pendingManualLock()) return;
    running = true;
    try {
      const { events = [] } = await api<{ events?: ActivityEvent[] }>(
        `/activity?after=${Math.max(0, cursor - OVERLAP_MS)}`,
      );
      if (ended || pendingManualLock()) return;
      const settled = events.filter(({ at }) => at <= clock.now() - READING_MS);
      const fresh = settled.filter(({ id }) => !seen.has(id));
      for (const { id, at } of settled) {
        seen.add(id);
        cursor = Math.max(cursor, at);
      }
      seen = new Set([...seen].slice(-SEEN_MAX));
      if (fresh.length > 0) void deps.notifyNewActivity();
      storage.setItem(key, JSON.stringify({ cursor, seen: [...seen] }));
    } catch {
      // The next turn asks again from the same place.
    } finally {
      running = false;
    }
  };

  void poll();
  const stop = everyVisible(deps, () => void poll(), ACTIVITY_MS);
  return () => {
    ended = true;
    stop();
  };
}

function readCursor(storage: ActivityDeps["storage"], key: string, now: number) {
  const kept = readLocalJson(key, storage) as { cursor?: unknown; seen?: unknown } | null;
  return {
    cursor: typeof kept?.cursor === "number" ? kept.cursor : now,
    seen: new Set<string>(Array.isArray(kept?.seen) ? kept.seen : []),
  };
}
