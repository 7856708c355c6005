import { useEffect } from "react";
import { useStore } from "../core/store";
import { actions } from "./app";

/** For a dialog whose actions may fail: it tells of its own failures only, and the page behind it of none of them. */
export function useOwnError(): string {
  useEffect(() => {
    actions.setError("");
    return () => actions.setError("");
  }, []);
  return useStore(actions, ({ error }) => error);
}
