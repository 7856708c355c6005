import type { Device } from "./device";
import type { Undo } from "./events";

/** what a timer may be early by */
export const EVERY_VISIBLE_SLACK_MS = 250;

/** Repeats a task while the page is visible, and runs it at once on return when it is due. */
export function everyVisible({ clock, page }: Pick<Device, "clock" | "page">, task: () => void, ms: number): Undo {
  let last = clock.now();
  const runIfDue = () => {
    if (!page.visible() || clock.now() - last < ms - EVERY_VISIBLE_SLACK_MS) return;
    last = clock.now();
    task();
  };
  const undo = [clock.every(ms, runIfDue), page.onVisibility(runIfDue)];
  return () => {
    for (const stop of undo) stop();
  };
}
