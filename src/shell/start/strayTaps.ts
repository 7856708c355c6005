/** The longest double tap, and how far its two taps lie apart. */
const DOUBLE_TAP_MS = 350;
const DOUBLE_TAP_PX = 40;

/**
 * The second of two quick taps is meant for what the first one met. When that is gone or covered, what has come under the
 * finger must not take it: the microphone in the place of the send button, the page under a dialog, or the answer to a
 * question that nobody has read yet. What must not happen twice by impatience wears `data-once`, and takes no second tap.
 */
export function dropStrayTaps(): void {
  let last: { met: Element; time: number; x: number; y: number } | undefined;
  let isStray = false;

  const judge = ({ pointerType, timeStamp, clientX, clientY }: PointerEvent) =>
    pointerType === "touch" &&
    last !== undefined &&
    (!last.met.isConnected || last.met.closest("[inert], [data-once]") !== null) &&
    timeStamp - last.time < DOUBLE_TAP_MS &&
    Math.hypot(clientX - last.x, clientY - last.y) < DOUBLE_TAP_PX;

  for (const type of ["pointerdown", "pointerup", "click"] as const)
    addEventListener(
      type,
      (event) => {
        if (type === "pointerdown") isStray = judge(event);
        if (isStray) {
          event.stopPropagation();
          event.preventDefault();
        } else if (type === "click" && event.target instanceof Element) {
          const { target, timeStamp, clientX, clientY } = event;
          // A button may change its picture when it is pressed.
          last = { met: target.closest("button, a, label") ?? target, time: timeStamp, x: clientX, y: clientY };
        }
      },
      true,
    );
}
