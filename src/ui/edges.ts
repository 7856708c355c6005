import type { Undo } from "../core/events";

/** what brings the phone's keyboard */
export const TYPED_IN =
  'textarea, [contenteditable="true"], input:not([type="button"], [type="checkbox"], [type="range"], [type="file"])';

/**
 * For what floats at an edge of the screen, as its `ref`: all else makes room for it by the tokens of the edges, for as
 * long as it stands. `gap` is what lies between them.
 */
export const takesEdge =
  (token: `--${string}`, gap: number) =>
  (box: HTMLElement | null): Undo | undefined => {
    if (!box) return undefined;
    const { style } = document.documentElement;
    const observer = new ResizeObserver(() => style.setProperty(token, `${box.offsetHeight + gap}px`));
    observer.observe(box);
    return () => {
      observer.disconnect();
      style.removeProperty(token);
    };
  };

const takesKept = takesEdge("--kept", 0);

/** The `ref` of what stays at the foot of a long page: whatever gets the focus there comes clear of it. */
export function keepsInSight(box: HTMLElement | null): Undo | undefined {
  if (box) box.dataset.kept = "";
  return takesKept(box);
}
