/*
 * Gives a component the browser's connection state and draws it again when an online or offline
 * event changes it.
 */
import { useSyncExternalStore } from "react";

const subscribe = (run: () => void) => {
  addEventListener("online", run);
  addEventListener("offline", run);
  return () => {
    removeEventListener("online", run);
    removeEventListener("offline", run);
  };
};

export const useOnline = () => useSyncExternalStore(subscribe, () => navigator.onLine);
