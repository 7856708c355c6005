/** So long, and so near, whoever presses once more means what they have just pressed. */
const AGAIN_MS = 700;
const AGAIN_PX = 40;
/** Nobody who goes on so fast has looked in between. */
const QUICK_MS = 250;

const KEYS = "button, a, label, [role=button]";
const LAYER = ".zv-layer";

interface Press {
  key: Element;
  layer: Element | null;
  until: number;
  x: number;
  y: number;
}

/**
 * The second of two quick presses is meant for the key that the first one met. When that is gone or covered, what has come
 * under the finger must not take it: the microphone in the place of the send button, the page under a dialog, or the answer
 * to a question that nobody has read yet. What must not happen twice by impatience wears `data-once`.
 */
export function dropStrayTaps(): void {
  let last: Press | undefined;
  let isStray = false;

  function judge({ pointerType, timeStamp, clientX, clientY, target }: PointerEvent): boolean {
    if (pointerType !== "touch" || !last || timeStamp > last.until) return false;
    if (Math.hypot(clientX - last.x, clientY - last.y) > AGAIN_PX) return false;
    const isOnce = last.key.closest("[data-once]") !== null;
    if (!isOnce && isMeant(last, target as Element)) return false;
    // Some go on until something happens.
    last.until = Math.max(last.until, timeStamp + (isOnce ? AGAIN_MS : QUICK_MS));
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
          const { target, timeStamp, clientX: x, clientY: y } = event;
          // A button may change its picture when it is pressed.
          const key = target.closest(KEYS);
          last = key ? { key, layer: key.closest(LAYER), until: timeStamp + AGAIN_MS, x, y } : undefined;
        }
      },
      true,
    );
}

/** The key is still there, has only moved, or gave its place to its like: the next row's, or the page's before. */
function isMeant({ key, layer, x, y }: Press, target: Element): boolean {
  if (key.contains(target) || key.contains(document.elementFromPoint(x, y))) return true;
  const other = target.closest(KEYS);
  return other !== null && !key.isConnected && other.closest(LAYER) === layer && lookOf(other) === lookOf(key);
}

const lookOf = (key: Element) => `${key.className} ${key.getAttribute("aria-label") ?? key.textContent}`;
