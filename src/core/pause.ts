/*
 * Turns the clock's `after` callback into a promise to await.
 */
import type { Clock } from "./device";

export const pause = (clock: Pick<Clock, "after">, ms: number): Promise<void> =>
  new Promise((resume) => void clock.after(ms, resume));
