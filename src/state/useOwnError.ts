import { useEffect } from "react";
import { createStore, type Readable, useStore } from "../core/store";
import { actions } from "./app";

const tellers = createStore(0);
/** Whether something tells of what fails: the page's own line needn't say the same. */
export const errorIsShown: Readable<boolean> = { get: () => tellers.get() > 0, subscribe: tellers.subscribe };

/** For what stands in the place of something that couldn't be had, and says why. */
export function useToldError(): string {
  useEffect(() => {
    tellers.set((count) => count + 1);
    return () => tellers.set((count) => count - 1);
  }, []);
  return useStore(actions, ({ error }) => error);
}

/** For a dialog or a form whose actions may fail: it tells of its own failures only, and the page behind it of none. */
export function useOwnError(): string {
  useEffect(() => {
    actions.setError("");
    return () => actions.setError("");
  }, []);
  return useToldError();
}
