import type { Device } from "./device";
import type { Undo } from "./events";

/** what a timer may be early by */
export const EVERY_VISIBLE_SLACK_MS = 250;

/**
 * Repeats a task while the page is visible, and runs it at once on return when it is due. Behind another app no timer
 * runs, so that nothing wakes the phone.
 */
export function everyVisible({ clock, page }: Pick<Device, "clock" | "page">, task: () => void, ms: number): Undo {
  let last = clock.now();
  let stop: Undo = () => {};
  const run = () => {
    last = clock.now();
    wait(ms);
    task();
  };
  const wait = (rest: number) => {
    stop = clock.after(rest, run);
  };
  const follow = () => {
    stop();
    if (!page.visible()) return;
    // The phone's clock may have been turned back meanwhile.
    const rest = Math.min(ms, last + ms - clock.now());
    if (rest <= EVERY_VISIBLE_SLACK_MS) run();
    else wait(rest);
  };
  follow();
  const undo = page.onVisibility(follow);
  return () => {
    undo();
    stop();
  };
}
