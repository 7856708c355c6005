/** Small helpers for a screen that is redrawn several times a second without ever replacing what a finger is on. */

export const byId = <T extends HTMLElement = HTMLElement>(id: string) => document.getElementById(id) as T;

export function setText(element: HTMLElement, text: string): void {
  if (element.textContent === text) return;
  // On its own, a user name keeps its "@" in front, in a line of Arabic too.
  const parts = text
    .split(/(@\S+)/)
    .map((part, i) => (i % 2 ? Object.assign(document.createElement("bdi"), { textContent: part }) : part));
  element.replaceChildren(...parts.filter(Boolean));
}

/** One button for each [id, text...]: made anew only when the offer has changed. */
export function offer(box: HTMLElement, items: [id: string, ...lines: string[]][], press: (id: string) => void): void {
  const key = JSON.stringify(items);
  if (box.dataset.offer === key) return;
  box.dataset.offer = key;
  const buttons = items.map(([id, ...lines]) => {
    const button = document.createElement("button");
    button.type = "button";
    button.value = id;
    button.append(...lines.map((line) => Object.assign(document.createElement("span"), { textContent: line })));
    button.addEventListener("click", () => press(id));
    return button;
  });
  box.replaceChildren(...buttons);
}

export const wantsCalm = () => matchMedia("(prefers-reduced-motion: reduce)").matches;

/** Brings the match into sight, in this page alone: the page that frames it stays where it is. */
export function showMatch(): void {
  const { top } = byId("play").getBoundingClientRect();
  window.scrollBy({ top: top - 8, behavior: wantsCalm() ? "auto" : "smooth" });
}
