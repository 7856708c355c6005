/** Small helpers for pages that are drawn again and again without ever replacing what a finger is on. */

export const byId = <E extends HTMLElement = HTMLElement>(id: string): E => document.getElementById(id) as E;

export function write(element: Element | null | undefined, text: string): void {
  if (element && element.textContent !== text) element.textContent = text;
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

export function scrollTo(element: Element, block: ScrollLogicalPosition = "start"): void {
  element.scrollIntoView({ behavior: wantsCalm() ? "auto" : "smooth", block });
}
