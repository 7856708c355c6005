/** Small helpers for a screen that is redrawn several times a second without ever replacing what a finger is on. */

export const byId = <T extends HTMLElement = HTMLElement>(id: string) => document.getElementById(id) as T;

export function setText(element: HTMLElement, text: string): void {
  if (element.textContent !== text) element.textContent = text;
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

export function scrollTo(element: HTMLElement): void {
  element.scrollIntoView({ behavior: wantsCalm() ? "auto" : "smooth", block: "start" });
}
