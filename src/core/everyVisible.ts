import type { Undo } from "./events";

/** what a timer may be early by */
export const EVERY_VISIBLE_SLACK_MS = 250;

/** Repeats a task while the page is visible, and runs it at once on return when it is due. */
export function everyVisible(task: () => void, ms: number): Undo {
  let last = Date.now();
  const runIfDue = () => {
    if (document.visibilityState !== "visible" || Date.now() - last < ms - EVERY_VISIBLE_SLACK_MS) return;
    last = Date.now();
    task();
  };
  const timer = setInterval(runIfDue, ms);
  document.addEventListener("visibilitychange", runIfDue);
  return () => {
    clearInterval(timer);
    document.removeEventListener("visibilitychange", runIfDue);
  };
}
