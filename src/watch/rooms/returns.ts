import type { Device } from "../../core/device";
import { type Undo, undoAll } from "../../core/events";

const RETURN_MS = 700;

/**
 * The system pauses a film that nobody sees, and lets it go on by itself right after its page is back. Whatever follows a
 * touch is a person's doing.
 */
export function createReturns({ clock, page }: Pick<Device, "clock" | "page">) {
  let isReturning = false;
  let stopWaiting: Undo = () => {};
  const end = () => {
    isReturning = false;
  };
  return {
    isReturning: () => isReturning,
    start: (): Undo =>
      undoAll([
        () => stopWaiting(),
        page.onActivity(end),
        page.onVisibility((isVisible) => {
          isReturning = isVisible;
          stopWaiting();
          if (isVisible) stopWaiting = clock.after(RETURN_MS, end);
        }),
      ]),
  };
}
