import type { Readable } from "../core/store";
import { closeOff, groundInSight } from "./layerStack";

/** What fills the screen by the browser's own means, and lies above every layer outside it. */
export const fullscreen: Readable<Element | null> = {
  get: () => document.fullscreenElement,
  subscribe(run) {
    document.addEventListener("fullscreenchange", run);
    return () => document.removeEventListener("fullscreenchange", run);
  },
};

/** Moves what is to be in sight whatever happens over whatever fills the screen. It keeps all that it holds. */
export function keepInSight(): void {
  const ground = groundInSight();
  fullscreen.subscribe(() => {
    const full = fullscreen.get();
    // Films and frames show nothing that is put into them. What lies above them can be seen, but not pressed.
    const isBare = full?.matches("video, iframe");
    // A popover has looks of its own, and a film's keys run from left to right.
    ground.style.cssText = "all: unset; display: contents";
    ground.dir = document.documentElement.dir;
    ground.popover = isBare ? "manual" : null;
    ((!isBare && full) || document.body).append(ground);
    // Old web views can't.
    if (isBare) ground.showPopover?.();
    closeOff();
  });
}
