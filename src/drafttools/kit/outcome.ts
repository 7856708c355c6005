import { useLayoutEffect, useState } from "react";

type State<Value> = { is: "none" } | { is: "busy" } | { is: "done"; value: Value } | { is: "failed"; error: unknown };

type Runs<Value> = {
  /** Begins anew. What comes of an earlier run is dropped; its signal tells it to stop. */
  run(task: (signal: AbortSignal) => Value | Promise<Value>): void;
  clear(): void;
};

export type Outcome<Value> = State<Value> & Runs<Value>;

interface Settings<Value> {
  /** Once one of these is another one, what was made of them is gone. */
  of?: readonly unknown[];
  /** Frees what a value holds, like a decoded picture, when it is replaced, comes too late or isn't shown any more. */
  letGo?(value: Value): void;
}

const NONE = { is: "none" } as const;

/** What a step of a tool has brought: a file that was read, a sound that was cleaned, a text that was looked through. */
export function useOutcome<Value>({ of = [], letGo }: Settings<Value> = {}): Outcome<Value> {
  const [state, setState] = useState<State<Value>>(NONE);
  const [runs] = useState(() => createRuns(setState, letGo));
  // biome-ignore lint/correctness/useExhaustiveDependencies: whoever uses it says what it depends on
  useLayoutEffect(() => runs.clear, of);
  return { ...state, ...runs };
}

function createRuns<Value>(show: (state: State<Value>) => void, letGo?: (value: Value) => void): Runs<Value> {
  let stop = new AbortController();
  let held: { value: Value } | undefined;

  function clear(): void {
    stop.abort();
    if (held) letGo?.(held.value);
    held = undefined;
    show(NONE);
  }

  return {
    clear,
    run(task) {
      clear();
      stop = new AbortController();
      const { signal } = stop;
      const done = (value: Value) => {
        if (signal.aborted) return letGo?.(value);
        held = { value };
        show({ is: "done", value });
      };
      const failed = (error: unknown) => {
        if (!signal.aborted) show({ is: "failed", error });
      };
      try {
        const result = task(signal);
        if (!(result instanceof Promise)) return done(result);
        show({ is: "busy" });
        result.then(done, failed);
      } catch (error) {
        failed(error);
      }
    },
  };
}
