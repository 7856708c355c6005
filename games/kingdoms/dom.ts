export const byId = <E extends HTMLElement = HTMLElement>(id: string): E => document.getElementById(id) as E;

export const field = (id: string): HTMLInputElement => byId<HTMLInputElement>(id);

export function write(element: Element | null | undefined, text: string): void {
  if (element && element.textContent !== text) element.textContent = text;
}

/** An element whose parts are spans, or drawings from the page's symbols where a part begins with "#". */
export function build(tag: string, className: string, ...parts: string[]): HTMLElement {
  const element = document.createElement(tag);
  element.className = className;
  if (element instanceof HTMLButtonElement) element.type = "button";
  for (const part of parts) {
    if (part.startsWith("#")) {
      element.insertAdjacentHTML("beforeend", `<svg aria-hidden="true"><use href="${part}"/></svg>`);
    } else {
      element.append(document.createElement(part));
    }
  }
  return element;
}

/**
 * One element for each name, made anew only when the names change: a tap that began on an element must end on the
 * same one, whatever was drawn in between.
 */
export function keep(host: HTMLElement, names: readonly string[], make: (name: string) => HTMLElement): HTMLElement[] {
  const list = names.join();
  if (host.dataset.names !== list) {
    host.dataset.names = list;
    host.replaceChildren(...names.map(make));
  }
  return Array.from(host.children) as HTMLElement[];
}

export type Chip = { text: string; state?: "done" | "current" | undefined };

export function drawChips(host: HTMLElement, chips: readonly Chip[]): void {
  const elements = keep(host, Object.keys(chips), () => build("span", "chip"));
  chips.forEach(({ text, state = "" }, index) => {
    const element = elements[index];
    write(element, text);
    if (element && element.dataset.state !== state) element.dataset.state = state;
  });
}

/** Moves an element once, for people who like things to move. */
export function play(element: Element, frames: Keyframe[], duration: number): Promise<unknown> {
  if (matchMedia("(prefers-reduced-motion: reduce)").matches) return Promise.resolve();
  return element.animate(frames, { duration, easing: "cubic-bezier(0.2, 0.8, 0.2, 1)" }).finished;
}
