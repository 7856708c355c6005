/*
 * Takes the server's dictionary at once, then asks in paced rounds for its gaps to be filled,
 * showing what has come so far after every third round. A failed refetch is skipped, while a
 * failure of the first fetch or of a warming call rejects the whole run.
 */
import type { Clock } from "../../core/device";
import { pause } from "../../core/pause";

const ATTEMPTS = 70;
const ATTEMPT_DELAY = 1_500;
const HIDDEN_DELAY = 4_000;
const ENOUGH = 0.9;

interface ServerDictionaryParts {
  ask(path: string): Promise<{ out?: object; total?: number; done?: boolean }>;
  clock: Clock;
  isVisible(): boolean;
  /** `keep`: worth writing down */
  take(answer: unknown, keep: boolean): void;
}

/** Fetches the server's own dictionary and, while that has gaps, lets the server translate what it still lacks. */
export async function learnFromServer({ ask, clock, isVisible, take }: ServerDictionaryParts): Promise<void> {
  const fetchAgain = async (keep: boolean) => {
    const answer = await ask("/ai/dict").catch(() => undefined);
    if (answer) take(answer.out, keep);
  };

  const { out, total = 0 } = await ask("/ai/dict");
  take(out, true);
  if (total === 0 || Object.keys(out ?? {}).length >= total * ENOUGH) return;

  for (let attempt = 0; attempt < ATTEMPTS; attempt++) {
    // A hidden round uses up an attempt too: 70 of them last 280 seconds.
    if (!isVisible()) {
      await pause(clock, HIDDEN_DELAY);
      continue;
    }
    if ((await ask("/ai/warm")).done) break;
    if (attempt % 3 === 2) await fetchAgain(false);
    await pause(clock, ATTEMPT_DELAY);
  }
  await fetchAgain(true);
}
