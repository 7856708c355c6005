/** So long, and so near, whoever presses once more means what they have just pressed. */
const AGAIN_MS = 700;
const AGAIN_PX = 40;
/** Nobody who goes on so fast has looked in between. */
const QUICK_MS = 250;

const KEYS = "button, a, label, [role=button]";
const LAYER = ".zv-layer";

interface Press {
  /** the key, or the layer for whoever pressed beside its keys */
  met: Element;
  /** of the key */
  look: string | null;
  /** all that were open */
  layers: Element[];
  x: number;
  y: number;
  until: number;
}

/**
 * The second of two quick presses is meant for what the first one met. When that is gone or covered, what has come under the
 * finger must not take it: the microphone in the place of the send button, the page under a dialog, or the answer to a
 * question that nobody has read yet. Its like is meant, too: the key of the next row, or of the page before. What must not
 * happen by impatience, as where a key asks to be pressed again, wears `data-once`.
 */
export function dropStrayTaps(): void {
  let last: Press | undefined;
  let isStray = false;

  function judge({ pointerType, timeStamp, clientX, clientY, target }: PointerEvent): boolean {
    if (pointerType !== "touch" || !last || timeStamp > last.until) return false;
    if (Math.hypot(clientX - last.x, clientY - last.y) > AGAIN_PX) return false;
    const isOnce = last.met.matches("[data-once]");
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
          last = pressOf(event, event.target);
        }
      },
      true,
    );
}

function pressOf({ clientX: x, clientY: y }: PointerEvent, target: Element): Press | undefined {
  // A button may change its picture when it is pressed.
  const key = target.closest(KEYS);
  const met = key ?? target.closest(LAYER);
  if (!met) return undefined;
  const layers = [...document.querySelectorAll(LAYER)];
  const press = { met, look: key && lookOf(key), layers, x, y, until: Number.POSITIVE_INFINITY };
  // On a slow phone it takes a while until one sees what came of it.
  requestAnimationFrame(() => {
    press.until = performance.now() + AGAIN_MS;
  });
  return press;
}

function isMeant({ met, look, layers, x, y }: Press, target: Element): boolean {
  if (met.contains(target) || met.contains(document.elementFromPoint(x, y))) return true;
  const key = target.closest(KEYS);
  const layer = target.closest(LAYER);
  return key !== null && lookOf(key) === look && (!layer || layers.includes(layer));
}

/** What one sees of a key, but for what people wrote: rows, and one status after the other, differ in nothing else. */
function lookOf(key: Element): string {
  const words = [...key.querySelectorAll("[data-no-i18n]")].map((own) => own.textContent);
  const text = words.reduce((left, own) => left.replace(own, ""), key.textContent);
  return text + (key.querySelector("svg")?.innerHTML ?? "");
}
