import { useEffect } from "react";
import { createStore, type Readable, useStore } from "../core/store";
import { actions } from "./app";

const dialogs = createStore(0);
/** Whether a dialog tells of what fails: the page behind it needn't say the same. */
export const errorIsShown: Readable<boolean> = { get: () => dialogs.get() > 0, subscribe: dialogs.subscribe };

/** For a dialog whose actions may fail: it tells of its own failures only, and the page behind it of none of them. */
export function useOwnError(): string {
  useEffect(() => {
    actions.setError("");
    dialogs.set((count) => count + 1);
    return () => {
      actions.setError("");
      dialogs.set((count) => count - 1);
    };
  }, []);
  return useStore(actions, ({ error }) => error);
}
