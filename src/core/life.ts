import type { Undo } from "./events";

/** The span of one thing, like a call: what belongs to it ends with it, and what comes too late never goes on. */
export type Life = ReturnType<typeof createLife>;

/** Fails when it ends. */
export const untilEnd = (life: Life): Promise<never> =>
  new Promise((_, reject) => life.own(() => reject(new Error("over"))));

export function createLife() {
  const undos = new Set<Undo>();
  const ended = new AbortController();
  let isOver = false;

  return {
    isOver: () => isOver,
    /** fires at the end */
    ended: ended.signal,
    /** Runs at the end, unless it is run before. */
    own(undo: Undo): Undo {
      const run = () => {
        if (undos.delete(run)) undo();
      };
      undos.add(run);
      if (isOver) run();
      return run;
    },
    /** Waits for a task. After the end nobody hears of it any more, and `release` gets what it brings. */
    until<Result>(task: Promise<Result>, release?: (late: Result) => void): Promise<Result> {
      return new Promise((resolve, reject) => {
        task.then(
          (result) => (isOver ? release?.(result) : resolve(result)),
          (error) => {
            if (!isOver) reject(error);
          },
        );
      });
    },
    end(): void {
      isOver = true;
      ended.abort();
      for (const undo of [...undos].reverse()) undo();
    },
  };
}
