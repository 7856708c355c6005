/** The longest double tap, and how far its two taps lie apart. */
const DOUBLE_TAP_MS = 350;
const DOUBLE_TAP_PX = 40;
/** So long one goes on pressing what seems to have done nothing. */
const IMPATIENT_MS = 700;

const KEYS = "button, a, label, [role=button]";

/**
 * The second of two quick presses is meant for the key that the first one met. When that is gone or covered, what has come
 * under the finger must not take it: the microphone in the place of the send button, the page under a dialog, or the answer
 * to a question that nobody has read yet. Whoever goes back or on by several presses in one place means each of them, and is
 * slower. What must not happen by impatience wears `data-once`.
 */
export function dropStrayTaps(): void {
  let last: { key: Element; time: number; x: number; y: number } | undefined;
  let isStray = false;

  function judge({ pointerType, timeStamp, clientX, clientY }: PointerEvent): boolean {
    if (pointerType !== "touch" || !last || Math.hypot(clientX - last.x, clientY - last.y) > DOUBLE_TAP_PX)
      return false;
    const met = document.elementFromPoint(last.x, last.y);
    const isOnce = !!met?.closest("[data-once]");
    if (last.key.contains(met) && !isOnce) return false;
    // Behind a question all is inert.
    const isLong = isOnce || !!last.key.closest("[inert]");
    if (timeStamp - last.time > (isLong ? IMPATIENT_MS : DOUBLE_TAP_MS)) return false;
    // Some go on until something happens.
    if (isOnce) last.time = timeStamp;
    return true;
  }

  for (const type of ["pointerdown", "pointerup", "click"] as const)
    addEventListener(
      type,
      (event) => {
        // By keys one presses what has the focus.
        if (event.pointerId < 0) return;
        // The key may go while the finger is down.
        if (type !== "pointerup") isStray = judge(event) || (type === "click" && isStray);
        if (isStray) {
          event.stopPropagation();
          event.preventDefault();
        } else if (type === "click" && event.target instanceof Element) {
          const { target, timeStamp, clientX, clientY } = event;
          // A button may change its picture when it is pressed.
          const key = target.closest(KEYS);
          last = key ? { key, time: timeStamp, x: clientX, y: clientY } : undefined;
        }
      },
      true,
    );
}
