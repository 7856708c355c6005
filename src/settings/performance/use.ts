import type { Undo } from "../../core/events";
import { withinInputWindow } from "./frames";

const INPUTS = ["touchstart", "touchmove", "pointerdown", "wheel", "keydown", "scroll"];

interface Follower {
  /** whether frames are wanted at all; asked at every input and frame */
  wanted(): boolean;
  /** the person has begun to use the page again */
  burst(): void;
  frame(time: number): void;
}

/** Follows the frames while the page is used and a moment longer. A page that nobody touches costs nothing. */
export function followUse({ wanted, burst, frame }: Follower): Undo {
  let lastInput = 0;
  let next: number | undefined;

  const onFrame = (time: number) => {
    next = undefined;
    if (!wanted() || !withinInputWindow(lastInput, time)) return;
    frame(time);
    next = requestAnimationFrame(onFrame);
  };
  const onInput = () => {
    lastInput = performance.now();
    if (next !== undefined || !wanted()) return;
    burst();
    next = requestAnimationFrame(onFrame);
  };

  const options = { capture: true, passive: true };
  for (const input of INPUTS) window.addEventListener(input, onInput, options);
  return () => {
    for (const input of INPUTS) window.removeEventListener(input, onInput, options);
    if (next !== undefined) cancelAnimationFrame(next);
  };
}
