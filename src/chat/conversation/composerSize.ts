export const COMPOSER_MIN_HEIGHT = 46;
export const COMPOSER_MAX_HEIGHT = 120;

/** How long each box's text was when it was last fitted. */
const fitted = new WeakMap<HTMLTextAreaElement, number>();

/** Lets the text box grow and shrink with its text; measures anew only where it may have to shrink. */
export function autosizeComposer(box: HTMLTextAreaElement): void {
  const { length } = box.value;
  const gotLonger = length > (fitted.get(box) ?? 0);
  fitted.set(box, length);
  const height = box.offsetHeight;
  if (box.scrollHeight <= height + 1) {
    if ((gotLonger && !box.value.includes("\n")) || height <= COMPOSER_MIN_HEIGHT) return;
    box.style.height = "auto";
  }
  const wanted = Math.min(Math.max(box.scrollHeight, COMPOSER_MIN_HEIGHT), COMPOSER_MAX_HEIGHT);
  box.style.height = `${wanted}px`;
}

/** Back to one line. */
export function forgetComposerSize(box: HTMLTextAreaElement): void {
  fitted.delete(box);
  box.style.height = "";
}
