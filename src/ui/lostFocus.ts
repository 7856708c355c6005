import { groundInSight, openerOf, uncoveredBox } from "./layerStack";

/** Who opens or closes something moves the focus itself, a moment later. */
const SETTLES_MS = 50;
const CONTROLS = "button, input, textarea, select, a[href]";

/** one step on the way from an element out to the page */
interface Place {
  parent: HTMLElement;
  before: Element | null;
  after: Element | null;
}

/** where the elements stood that have lost the focus, from inside out */
const places = new WeakMap<Element, Place[]>();

/**
 * A pressed button that goes or rests would leave the focus nowhere: the next Tab would begin at the top, and a screen
 * reader fall silent. It goes to what stands there now, and back to a button that has rested.
 */
export function keepLostFocus(): void {
  addEventListener("focusout", ({ target, relatedTarget }) => {
    if (!(target instanceof HTMLElement)) return;
    places.set(target, [...wayOut(target)]);
    if (!relatedTarget) setTimeout(() => find(target), SETTLES_MS);
  });
}

const isNowhere = () => document.activeElement === document.body;

/** The `ref` of what has the focus as soon as it is there. */
export const focusOn = (element: HTMLElement | null): void => element?.focus();

/** The `ref` of what comes in the place of the button that was pressed for it. */
export function takeLostFocus(element: HTMLElement | null): void {
  if (isNowhere()) element?.focus();
}

function find(lost: HTMLElement): void {
  if (!isNowhere()) return;
  if (!lost.isConnected) focusPlaceOf(lost);
  else if (lost.matches(":disabled")) focusAgain(lost);
}

function focusAgain(resting: HTMLElement): void {
  const observer = new MutationObserver(() => {
    if (isNowhere() && resting.isConnected && resting.matches(":disabled")) return;
    observer.disconnect();
    if (!isNowhere()) return;
    if (resting.isConnected) resting.focus({ preventScroll: true });
    else setTimeout(() => find(resting), SETTLES_MS);
  });
  observer.observe(document.body, { subtree: true, childList: true, attributeFilter: ["disabled"] });
}

/** Gives the focus to what stands where an element was. Never to a control: a second press would set it off. */
function focusPlaceOf(element: Element): void {
  const left = places.get(element)?.find(({ parent }) => parent.isConnected);
  if (!left) {
    const opener = openerOf(element);
    if (opener) focusPlaceOf(opener);
    else hold(uncoveredBox() ?? document.querySelector("main"));
    return;
  }
  const { parent, before, after } = left;
  const come = after?.isConnected ? after.previousElementSibling : parent.lastElementChild;
  const candidates = [come === before ? null : come, after, before, parent];
  hold(candidates.find((one) => one instanceof HTMLElement && one.isConnected && mayHold(one)));
}

function hold(place: Element | null | undefined): void {
  if (!(place instanceof HTMLElement)) return;
  if (!place.hasAttribute("tabindex")) {
    place.tabIndex = -1;
    place.addEventListener("blur", () => place.removeAttribute("tabindex"), { once: true });
  }
  place.focus({ preventScroll: true });
}

const mayHold = (element: Element) => !element.matches(CONTROLS) && element.getClientRects().length > 0;

function* wayOut(element: HTMLElement): Generator<Place> {
  // What only holds layers is no place.
  const ends = [document.body, groundInSight()];
  for (let at = element, parent = at.parentElement; parent && !ends.includes(parent); parent = at.parentElement) {
    yield { parent, before: at.previousElementSibling, after: at.nextElementSibling };
    at = parent;
  }
}
