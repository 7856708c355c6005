import type { Device } from "../../core/device";
import { CALL_ID_PATTERN } from "../../core/native/answerLatch";
import { pause } from "../../core/pause";
import { statusOf } from "../../core/server/answer";

/** how long a call that ended here stays over, whatever the server says */
export const CALL_OVER_MS = 900_000;
/** how long the server is told */
export const CALL_END_RETRY_MS = 180_000;
/** where the calls keep theirs */
export const ENDING_KEY = "zorva2.calls.ending";

const LONGEST_WAIT_MS = 15_000;
const FINAL = [403, 404, 409, 410];

export const callEndBackoff = (attempt: number): number => Math.min(LONGEST_WAIT_MS, 1_000 * 2 ** (attempt - 1));

/** The server has nothing to end any more, or nothing that this account may end. */
export const isFinalEndError = (error: unknown): boolean => FINAL.includes(statusOf(error) ?? 0);

interface EndingRules {
  /** what the server's ids look like */
  ids?: RegExp;
  /** The server is told however long it takes, and whatever the phone's clock says. */
  isPatient?: boolean;
}

export type CallEndingQueue = ReturnType<typeof createCallEndingQueue>;

/**
 * Makes sure that a call which ended on this device ends at the server too, over a failing network and a reload, and
 * that a late record doesn't bring it back.
 */
export function createCallEndingQueue(
  { clock, storage }: Pick<Device, "clock" | "storage">,
  /** where it keeps what it still owes: each queue has a place of its own */
  key: string,
  end: (id: string) => Promise<unknown>,
  { ids = CALL_ID_PATTERN, isPatient = false }: EndingRules = {},
) {
  const isId = (id: unknown): id is string => typeof id === "string" && ids.test(id);
  const over = new Map<string, number>();
  const owed = new Map(readOwed());
  const running = new Set<string>();
  /** Its account leaves: what can't be told now never is, or it would go out in the next one's name. */
  let isLeaving = false;
  for (const [id, since] of owed) over.set(id, since);

  function readOwed(): [id: string, since: number][] {
    try {
      const entries = Object.entries(JSON.parse(storage.getItem(key) ?? "{}"));
      return entries.flatMap(([id, kept]): [string, number][] => {
        const since = isPatient ? clock.now() : kept;
        return isId(id) && typeof since === "number" && clock.now() - since < CALL_END_RETRY_MS ? [[id, since]] : [];
      });
    } catch {
      return [];
    }
  }

  function write(): void {
    try {
      storage.setItem(key, JSON.stringify(Object.fromEntries(owed)));
    } catch {
      // The server is told as long as the page lives.
    }
  }

  function prune(): void {
    for (const [id, since] of over) if (clock.now() - since >= CALL_OVER_MS) over.delete(id);
  }

  function markOver(id?: string): void {
    prune();
    if (isId(id)) over.set(id, clock.now());
  }

  function settle(id: string): void {
    if (owed.delete(id)) write();
  }

  async function drain(id: string): Promise<void> {
    if (running.has(id)) return;
    running.add(id);
    for (let attempt = 1; owed.has(id); attempt++) {
      try {
        await end(id);
        settle(id);
      } catch (error) {
        const isTooLate = !isPatient && clock.now() - (owed.get(id) ?? 0) >= CALL_END_RETRY_MS;
        if (isLeaving || isTooLate || isFinalEndError(error)) settle(id);
        else await pause(clock, callEndBackoff(attempt));
      }
    }
    running.delete(id);
  }

  return {
    markOver,
    isOver(id: string): boolean {
      prune();
      return over.has(id);
    },
    /** Comes back when the server knows, or when there is no use in telling it. */
    async finish(id?: string): Promise<void> {
      if (!isId(id)) return;
      markOver(id);
      if (!owed.has(id)) {
        owed.set(id, clock.now());
        write();
      }
      await drain(id);
    },
    resume(): void {
      isLeaving = false;
      for (const id of owed.keys()) void drain(id);
    },
    owing: (): string[] => [...owed.keys()],
    endSession(): void {
      isLeaving = true;
      owed.clear();
      over.clear();
      write();
    },
  };
}
