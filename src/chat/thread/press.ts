/*
 * Tells a long press from a tap on a message row. `hold` starts a timer, `move` or `cancelHold`
 * stops it, and `tap` must know whether the timer has fired.
 */
import type { Clock } from "../../core/device";
import type { Undo } from "../../core/events";
import { isPending } from "./rows";
import type { PressEvent, RowMessage } from "./types";

const HOLD_MS = 380;
/**
 * A finger is never quite still: 9 px across and 7 down (about 11.4) keeps the press, 9 and 9
 * (about 12.7) ends it.
 */
const STEADY_PX = 12;
const NOT_TAPPED = "a, input, textarea, audio, video";
/**
 * Wider than the list for taps: a button can't start a long press, yet a tap on it still toggles
 * the row while selecting.
 */
const NOT_HELD = `button, [role="slider"], ${NOT_TAPPED}`;

const isOn = ({ target }: PressEvent, elements: string) =>
  typeof Element !== "undefined" && target instanceof Element && target.closest(elements) !== null;

interface Selection {
  add(id: string): void;
  toggle(id: string): void;
  /** a long press has selected a row */
  felt(): void;
}

/** A long press selects a row; after that, a tap does. */
export function createPress(clock: Clock, selection: Selection) {
  let start: { x: number; y: number; cancel: Undo } | undefined;
  // Outlives `cancelHold`, so lifting the finger doesn't lose it before the click.
  let held: string | undefined;

  function cancelHold(): void {
    start?.cancel();
    start = undefined;
  }

  return {
    hold(event: PressEvent, message: RowMessage): void {
      cancelHold();
      held = undefined;
      if (isPending(message) || event.button !== 0 || isOn(event, NOT_HELD)) return;
      const select = () => {
        start = undefined;
        held = message.id;
        selection.add(message.id);
        selection.felt();
      };
      start = { x: event.clientX, y: event.clientY, cancel: clock.after(HOLD_MS, select) };
    },

    move({ clientX, clientY }: PressEvent): void {
      if (start && Math.hypot(clientX - start.x, clientY - start.y) > STEADY_PX) cancelHold();
    },

    cancelHold,

    tap(event: PressEvent, message: RowMessage, selecting: boolean): void {
      // The finger that selected the row by a long press ends in a click.
      const endsHold = held === message.id;
      held = undefined;
      if (endsHold || !selecting || isPending(message) || isOn(event, NOT_TAPPED)) return;
      selection.toggle(message.id);
    },
  };
}
