/** Small helpers for pages that are drawn again and again without ever replacing what a finger is on. */

export const byId = <E extends HTMLElement = HTMLElement>(id: string): E => document.getElementById(id) as E;

/** On its own, a user name keeps its "@" in front and an amount of XP its plus sign, in a line of Arabic too. */
const LATIN = /(@\S*[^\s.,:!?،؛]|\+?\d+(?: \/ \d+)? XP)/;

export function write(element: Element | null | undefined, text: string): void {
  if (!element || element.textContent === text) return;
  const parts = text
    .split(LATIN)
    .map((part, place) => (place % 2 ? Object.assign(document.createElement("bdi"), { textContent: part }) : part));
  element.replaceChildren(...parts.filter(Boolean));
}

/** One element for each key, in this order. Those that stay are not touched: a tap that began on one ends on it. */
export function keep(host: HTMLElement, keys: readonly string[], make: (key: string) => HTMLElement): HTMLElement[] {
  const before = new Map(Array.from(host.children as Iterable<HTMLElement>, (child) => [child.dataset.key, child]));
  const elements = keys.map((key) => {
    const element = before.get(key) ?? make(key);
    element.dataset.key = key;
    return element;
  });
  for (const child of before.values()) if (!elements.includes(child)) child.remove();
  elements.forEach((element, index) => {
    const place = host.children[index] ?? null;
    if (place !== element) host.insertBefore(element, place);
  });
  return elements;
}

export const wantsCalm = (): boolean => matchMedia("(prefers-reduced-motion: reduce)").matches;

/** Brings a place into sight, in this page alone: the page that frames it stays where it is. */
export function goTo(place: Element, block: "start" | "center" | "nearest" = "start"): void {
  const { top, bottom } = place.getBoundingClientRect();
  const { scrollMarginTop, scrollMarginBottom } = getComputedStyle(place);
  const above = top - Number.parseFloat(scrollMarginTop);
  const below = bottom + Number.parseFloat(scrollMarginBottom) - window.innerHeight;
  const isOutside = above < 0 === below < 0;
  const nearest = isOutside ? (above < 0 ? Math.max(above, below) : Math.min(above, below)) : 0;
  const way = { start: above, center: (top + bottom - window.innerHeight) / 2, nearest }[block];
  window.scrollBy({ top: way, behavior: wantsCalm() ? "auto" : "smooth" });
}
