import type { Clock } from "../../core/device";
import type { Undo } from "../../core/events";

/** so long after the last press the person counts as busy with the chat */
export const BUSY_MS = 60_000;

export interface Pace {
  /** the live socket tells of news */
  live: boolean;
  busy: boolean;
  /** answers in a row that brought nothing new */
  quiet: number;
}

/** The wait before an open chat asks for news again. */
export function chatPollInterval({ live, busy, quiet }: Pace): number {
  if (live) return 15_000;
  if (!busy) return quiet < 4 ? 4_000 : 8_000;
  if (quiet < 3) return 1_500;
  return quiet < 10 ? 2_500 : 4_000;
}

/** Repeats a task with a wait that is chosen anew each time. */
export function createPoll(clock: Clock, wait: () => number, task: () => void) {
  let timer: Undo | undefined;
  function start(): void {
    timer?.();
    timer = clock.after(wait(), () => {
      task();
      start();
    });
  }
  return {
    start,
    stop(): void {
      timer?.();
      timer = undefined;
    },
  };
}
