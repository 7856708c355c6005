import { statusOf } from "../../core/server/answer";

/** After so many troubles they are the message's own, and not the server's, which may be starting anew. */
const DOUBTFUL_AFTER = 20;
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
  let isResting = false;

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
      const ms = Math.min(LONGEST_REST_MS, REST_MS * 2 ** rests);
      const latest = ++rests;
      isResting = true;
      void wait(ms).then(() => {
        if (rests === latest) isResting = false;
      });
    },
    isResting: () => isResting,
    hasRested: () => rests > 0,
    isDoubtful: () => troubles >= DOUBTFUL_AFTER,
  };
}
