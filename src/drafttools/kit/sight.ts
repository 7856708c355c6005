/**
 * Scrolls the drawer, and only the drawer, until an element is in sight: at its upper edge, or as little as that takes.
 * The platform's own way would move the chat around it, too.
 */
export function bringIntoSight(element: Element, to: "start" | "nearest"): void {
  const drawer = element.closest(".dt");
  if (!drawer) return;
  const [frame, own] = [drawer.getBoundingClientRect(), element.getBoundingClientRect()];
  const toStart = own.top - frame.top;
  const toEnd = own.bottom - frame.bottom;
  if (to === "start") drawer.scrollTop += toStart;
  else if (toStart < 0) drawer.scrollTop += toStart;
  else if (toEnd > 0) drawer.scrollTop += Math.min(toStart, toEnd);
}

const whenItCame = (to: "start" | "nearest") => (element: Element | null) =>
  void requestAnimationFrame(() => {
    if (element) bringIntoSight(element, to);
  });

// The same once all that comes with the element has taken its place. As a `ref`: when the element comes.
export const bringToTop = whenItCame("start");
export const comeIntoSight = whenItCame("nearest");
