import type { Clock } from "../../src/core/device";

interface Timer {
  at: number;
  run(): void;
  every?: number;
}

const settled = () => new Promise<void>((resume) => setImmediate(resume));

/** Time that passes only when it is told to, and as fast as the machine can. */
export function createSimulatedTime(start: number) {
  let now = start;
  /** the next one last; of two at the same time, the one that was set first */
  const timers: Timer[] = [];

  function add(timer: Timer): () => void {
    let place = timers.length;
    while (place > 0 && (timers[place - 1]?.at ?? 0) <= timer.at) place--;
    timers.splice(place, 0, timer);
    return () => {
      timer.run = () => {};
      const index = timers.indexOf(timer);
      if (index >= 0) timers.splice(index, 1);
      timer.every = undefined;
    };
  }

  /** Runs what is due next, and all that follows from it without time passing. */
  async function step(): Promise<void> {
    const timer = timers.pop();
    if (!timer) return;
    now = Math.max(now, timer.at);
    timer.run();
    if (timer.every !== undefined) add(Object.assign(timer, { at: now + timer.every }));
    await settled();
  }

  /** Runs until the condition holds; false when it still doesn't after so many milliseconds. */
  async function runUntil(isDone: () => boolean, limit: number): Promise<boolean> {
    const end = now + Math.ceil(limit);
    await settled();
    while (!isDone()) {
      if ((timers.at(-1)?.at ?? Number.POSITIVE_INFINITY) > end) {
        now = end;
        return isDone();
      }
      await step();
    }
    return true;
  }

  const clock: Clock = {
    now: () => now,
    after: (ms, run) => add({ at: now + Math.max(0, Math.round(ms)), run }),
    every: (ms, run) => add({ at: now + ms, run, every: ms }),
  };

  return {
    clock,
    runUntil,
    advance: async (ms: number): Promise<void> => void (await runUntil(() => false, ms)),
    /** Until nothing waits for its time any more, except what repeats for ever. */
    runUntilIdle: (limit: number) => runUntil(() => timers.every(({ every }) => every !== undefined), limit),
  };
}
