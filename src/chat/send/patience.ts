import { statusOf } from "../../core/server/answer";

/** After so many troubles they are the message's own, and not the server's, which may be starting anew. */
const DOUBTFUL_AFTER = 10;
const REST_MS = 30_000;
const LONGEST_REST_MS = 2 * 60_000;

export type Patience = ReturnType<typeof createPatience>;

/**
 * How long to put up with a message that goes on failing. Without a network nothing can be said of it. What fails though
 * the server answers may fail for ever: it rests between its tries, and in the end others may pass it.
 */
export function createPatience({
  wait,
  answers,
  retries,
}: {
  wait(ms: number): Promise<unknown>;
  answers(): number;
  retries: number;
}) {
  let troubles = 0;
  /** what the server had answered by the last failure */
  let heard = 0;
  let rests = 0;
  let resting: object | undefined;

  return {
    begin(): void {
      heard = answers();
    },
    noteFailure(error: unknown): void {
      const now = answers();
      if (statusOf(error) !== undefined || now > heard) troubles++;
      heard = now;
    },
    /** All its tries have failed. */
    rest(): void {
      if (troubles <= retries) return;
      const rest = {};
      resting = rest;
      void wait(Math.min(LONGEST_REST_MS, REST_MS * 2 ** rests++)).then(() => {
        if (resting === rest) resting = undefined;
      });
    },
    /** There is a new network, or its writer wants it to go now: it may go better than before. */
    wake(): void {
      rests = 0;
      resting = undefined;
    },
    isResting: () => resting !== undefined,
    hasRested: () => rests > 0,
    isDoubtful: () => troubles >= DOUBTFUL_AFTER,
  };
}
