/*
 * Fills a box with one button for each item and one span for each line of its text, and reports
 * the id of the button pressed.
 */
import { keep, write } from "../dom";

/** One button for each [id, text...]. */
export function offer(box: HTMLElement, items: [id: string, ...lines: string[]][], press: (id: string) => void): void {
  const buttons = keep(
    box,
    items.map(([id]) => id),
    (id) => {
      // The type `button` keeps a press from submitting a form around it.
      const button = Object.assign(document.createElement("button"), { type: "button", value: id });
      button.addEventListener("click", () => press(id));
      return button;
    },
  );
  for (const [place, [, ...lines]] of items.entries()) {
    const spans = keep(buttons[place] as HTMLElement, Object.keys(lines), () => document.createElement("span"));
    for (const [at, span] of spans.entries()) write(span, lines[at] ?? "");
  }
}
