/** So long, and so near, whoever presses once more means what they have just pressed. */
const AGAIN_MS = 700;
const AGAIN_PX = 40;

const KEYS = "button, a, label, [role=button]";

/**
 * The second of two quick presses is meant for the key that the first one met. When that is gone or covered, what has come
 * under the finger must not take it: the microphone in the place of the send button, the page under a dialog, or the answer
 * to a question that nobody has read yet. What must not happen twice by impatience wears `data-once`.
 */
export function dropStrayTaps(): void {
  let last: { key: Element; time: number; x: number; y: number } | undefined;
  let isStray = false;

  function judge({ pointerType, timeStamp, clientX, clientY }: PointerEvent): boolean {
    if (pointerType !== "touch" || !last || timeStamp - last.time > AGAIN_MS) return false;
    if (Math.hypot(clientX - last.x, clientY - last.y) > AGAIN_PX) return false;
    const isThere = last.key.contains(document.elementFromPoint(last.x, last.y));
    if (isThere && !last.key.closest("[data-once]")) return false;
    // Some go on until something happens.
    last.time = timeStamp;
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
