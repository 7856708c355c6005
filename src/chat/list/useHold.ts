import { type MouseEvent, type PointerEvent, type TouchEvent, useEffect, useRef } from "react";

export const HOLD_MS = 480;
const HOLD_SLACK = 10;

type Press = PointerEvent<HTMLElement>;

/** A short press clicks and a long one holds, never both. While it lasts, the element carries `data-held`. */
export function useHold(onClick: () => void, onHold?: () => void) {
  const press = useRef({ x: 0, y: 0, timer: 0, held: false });
  useEffect(() => () => clearTimeout(press.current.timer), []);
  if (!onHold) return { onClick };

  const hold = () => {
    press.current.held = true;
    onHold();
  };
  const stop = ({ currentTarget }: Press | MouseEvent<HTMLElement>) => {
    clearTimeout(press.current.timer);
    delete currentTarget.dataset.held;
  };
  return {
    onPointerDown(event: Press) {
      stop(event);
      event.currentTarget.dataset.held = "";
      press.current = { x: event.clientX, y: event.clientY, timer: window.setTimeout(hold, HOLD_MS), held: false };
    },
    onPointerMove(event: Press) {
      const { x, y } = press.current;
      if (Math.abs(event.clientX - x) > HOLD_SLACK || Math.abs(event.clientY - y) > HOLD_SLACK) stop(event);
    },
    onPointerUp: stop,
    onPointerCancel: stop,
    onPointerLeave: stop,
    // What the hold opened lies under the finger now: lifting it must not press that.
    onTouchEnd(event: TouchEvent<HTMLElement>) {
      if (press.current.held) event.preventDefault();
    },
    onContextMenu(event: MouseEvent<HTMLElement>) {
      event.preventDefault();
      stop(event);
      hold();
    },
    onClick() {
      if (press.current.held) press.current.held = false;
      else onClick();
    },
  };
}
