import { byId, keep, wantsCalm, write } from "../dom";

export const field = (id: string): HTMLInputElement => byId<HTMLInputElement>(id);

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
  if (wantsCalm()) return Promise.resolve();
  return element.animate(frames, { duration, easing: "cubic-bezier(0.2, 0.8, 0.2, 1)" }).finished;
}
