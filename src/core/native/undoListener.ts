import type { Undo } from "../events";

/** Ends what listens to a plug-in, also while the listener is still being made. */
export const undoListener =
  (listener: Promise<{ remove(): Promise<void> }>): Undo =>
  () =>
    void listener
      .then((handle) => handle.remove())
      .catch(() => {
        // What is over can't end twice.
      });
