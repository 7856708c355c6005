import { mayPass, retryDelay } from "./pending";

/** A message that is ready to be posted. */
export interface Departure {
  /** when it was written; a file has none: it was long on its way and goes behind all that stand there */
  writtenAt?: number | undefined;
  /** The server answers, but has trouble with this very message: it holds up nobody. */
  isDoubtful(): boolean;
  /** Gives what went wrong when it may leave later all the same; nothing when it has left or is to go no further. */
  post(tries: number): Promise<unknown>;
  giveUp(error: unknown, tries: number): void;
}

interface Line {
  waiting: (Departure & { done(): void })[];
  /** in a row, in which nothing has left */
  failures: number;
}

/**
 * Lets the messages of each chat leave one after the other, in the order in which they were written. One that gets no
 * answer is tried again before all that stand behind it, and when it gives up, they do so too.
 */
export function createLines(retries: number, wait: (ms: number) => Promise<unknown>) {
  const lines = new Map<string, Line>();

  function remove(line: Line, one: Line["waiting"][number]): void {
    line.waiting.splice(line.waiting.indexOf(one), 1);
    one.done();
  }

  /** Tries one after the other while that makes sense. Gives what went wrong. */
  async function tryEach(line: Line): Promise<unknown> {
    const stuck = new Set<Departure>();
    let trouble: unknown;
    for (;;) {
      const next = line.waiting.find((one) => !stuck.has(one));
      if (!next) return trouble;
      const error = await next.post(line.failures + 1);
      if (error === undefined) {
        line.failures = 0;
        remove(line, next);
        continue;
      }
      trouble = error;
      stuck.add(next);
      if (!next.isDoubtful()) return trouble;
    }
  }

  async function move(chat: string, line: Line): Promise<void> {
    // All that start together stand in their order first.
    await undefined;
    while (line.waiting.length > 0) {
      const trouble = await tryEach(line);
      if (line.waiting.length === 0) break;
      const tries = ++line.failures;
      if (tries <= retries && mayPass(trouble)) await wait(retryDelay(tries - 1));
      else
        for (const one of [...line.waiting]) {
          one.giveUp(trouble, tries);
          remove(line, one);
        }
    }
    if (lines.get(chat) === line) lines.delete(chat);
  }

  return {
    /** Resolves when it has left, has given up or is to go no further. */
    leave(chat: string, departure: Departure): Promise<void> {
      return new Promise((done) => {
        const line = lines.get(chat) ?? { waiting: [], failures: 0 };
        const { writtenAt = Number.POSITIVE_INFINITY } = departure;
        const behind = line.waiting.findIndex((one) => one.writtenAt !== undefined && one.writtenAt > writtenAt);
        line.waiting.splice(behind < 0 ? line.waiting.length : behind, 0, { ...departure, done });
        // Somebody is writing: there may be a network again.
        if (departure.writtenAt !== undefined) line.failures = 0;
        if (lines.has(chat)) return;
        lines.set(chat, line);
        void move(chat, line);
      });
    },
    /** What stands in a line is let go by itself; who comes next doesn't wait for it. */
    forget: () => lines.clear(),
  };
}
