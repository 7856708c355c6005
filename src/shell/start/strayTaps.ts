/** So long, and so near, whoever presses once more means what they have just pressed. */
const AGAIN_MS = 700;
const AGAIN_PX = 40;
/** Nobody who goes on so fast has looked in between. */
const QUICK_MS = 250;
/** Impatience taps. Whoever keeps the finger down so long holds what lies under it, */
const HELD_MS = 450;
/** and whoever moves it so far swipes or draws there. */
const MOVED_PX = 10;

const KEYS = "button, a, label, [role=button]";
const LAYER = ".zv-layer";

interface Press {
  /** the key that the finger went down on; for whoever pressed beside all keys, the layer or the page */
  met: Element;
  /** of the key */
  look: string | null;
  /** what lay under the finger */
  under: Element | null;
  /** the keys and layers that were there */
  around: WeakSet<Element>;
  x: number;
  y: number;
  until: number;
  /** since when one can look at what has come in the place of `met` */
  newSince: number;
}

/**
 * The second of two quick presses is meant for what the first one met, and a click for what its finger went down on. When
 * that is gone or covered, what has come under the finger must not take it: the microphone in the place of the send button,
 * the page under a dialog, or the answer to a question that nobody has read yet. Its like is meant, too: the key of the page
 * before, or of the next row once one can have read whom it is about. What must not happen by impatience, as where a key asks
 * to be pressed again, wears `data-once`.
 */
export function dropStrayTaps(): void {
  let last: Press | undefined;
  /** of the finger that is down: its key may act, and go, before the click */
  let own: Press | undefined;
  /** of a stray finger */
  let unheard: PointerEvent | undefined;
  let holding: ReturnType<typeof setTimeout> | undefined;
  /** what the key under a stray finger has heard after all */
  let late: PointerEvent | undefined;

  const changes = new MutationObserver(noteGone);
  /** A weak line takes its time until the key goes. */
  function noteGone(): void {
    if (!last || last.met.isConnected) return;
    last.newSince = performance.now();
    changes.disconnect();
  }

  function isAgain({ timeStamp, clientX, clientY, target }: PointerEvent): boolean {
    if (!last || timeStamp > Math.max(last.until, last.newSince + QUICK_MS)) return false;
    if (Math.hypot(clientX - last.x, clientY - last.y) > AGAIN_PX) return false;
    const isOnce = last.met.matches("[data-once]");
    if (!isOnce && isMeant(last, target as Element, timeStamp - last.newSince)) return false;
    // Some go on until something happens, and look at nothing meanwhile.
    last.newSince = timeStamp;
    if (isOnce) last.until = Math.max(last.until, timeStamp + AGAIN_MS);
    return true;
  }

  /** A key that is held takes the finger, as the microphone does right after a text was sent. That presses nothing yet. */
  function passOn(down: PointerEvent): void {
    clearTimeout(holding);
    late = new PointerEvent(down.type, down);
    down.target?.dispatchEvent(late);
  }

  /** Whether nobody else is to hear of it. */
  function drops(event: PointerEvent): boolean {
    const isTouch = event.pointerType === "touch";
    clearTimeout(holding);
    if (event.type === "pointerdown") {
      own = pressOf(event);
      late = undefined;
      unheard = isTouch && isAgain(event) ? event : undefined;
      if (unheard) holding = setTimeout(passOn, HELD_MS, unheard);
      return unheard !== undefined;
    }
    if (event.type !== "click") return unheard !== undefined && !late;
    if (unheard) return true;
    const isOther = isTouch && own !== undefined && !isFor(own, event.target as Element);
    // A finger may go down a little beside the key that it meets. The click lies on the key.
    follow(own && { ...own, x: event.clientX, y: event.clientY });
    return isOther;
  }

  function follow(press: Press | undefined): void {
    last = press;
    changes.disconnect();
    if (!press) return;
    changes.observe(document.body, { childList: true, subtree: true });
    noteGone();
    // On a slow phone it takes a while until one sees what came of it.
    requestAnimationFrame(() => {
      press.until = performance.now() + AGAIN_MS;
    });
  }

  for (const type of ["pointerdown", "pointerup", "pointercancel", "click"] as const)
    addEventListener(
      type,
      (event) => {
        // By keys one presses what has the focus.
        if (event.pointerId < 0 || event === late || !drops(event)) return;
        event.stopPropagation();
        event.preventDefault();
      },
      true,
    );
  addEventListener(
    "pointermove",
    ({ pointerId, clientX, clientY }) => {
      // On a key it has only trembled.
      if (pointerId !== unheard?.pointerId || late || own?.look !== null) return;
      if (Math.hypot(clientX - own.x, clientY - own.y) > MOVED_PX) passOn(unheard);
    },
    true,
  );
}

function pressOf({ clientX: x, clientY: y, target }: PointerEvent): Press | undefined {
  if (!(target instanceof Element)) return undefined;
  // A button may change its picture when it is pressed.
  const key = target.closest(KEYS);
  const met = key ?? target.closest(LAYER) ?? document.documentElement;
  const under = document.elementFromPoint(x, y);
  const around = new WeakSet(document.querySelectorAll(`${KEYS}, ${LAYER}`));
  return { met, look: key && lookOf(key), under, around, x, y, until: Number.POSITIVE_INFINITY, newSince: 0 };
}

/** Whether a click is for what its finger went down on. */
function isFor(press: Press, target: Element): boolean {
  // Between two keys the browser may take one for the finger and the other for the click.
  if (document.elementFromPoint(press.x, press.y) === press.under) return true;
  // Who went down beside all keys means none that has come since.
  return (press.look !== null || !target.closest(KEYS)) && isMeant(press, target, 0);
}

/** `seen`: for how many ms one could look at what has come. */
function isMeant({ met, look, around, x, y }: Press, target: Element, seen: number): boolean {
  if (met.contains(target) || met.contains(document.elementFromPoint(x, y))) return true;
  const key = target.closest(KEYS);
  const layer = target.closest(LAYER);
  if (!key || lookOf(key) !== look || (layer && !around.has(layer))) return false;
  // Nobody need look who goes on with the same key drawn anew, or back from a layer that went with its key.
  const wentAlone = met.isConnected || !met.closest(LAYER);
  return !around.has(key) || !wentAlone || seen >= QUICK_MS;
}

/** What one sees of a key, but for what people wrote: rows, and one status after the other, differ in nothing else. */
function lookOf(key: Element): string {
  const words = [...key.querySelectorAll("[data-no-i18n]")].map((own) => own.textContent);
  const text = words.reduce((left, own) => left.replace(own, ""), key.textContent);
  return text + (key.querySelector("svg")?.innerHTML ?? "");
}
