import type { Undo } from "../core/events";

/** The `ref` of what answers a press and may stand out of sight, under the keyboard too. */
export const bringIntoView = (element: HTMLElement | null) => element?.scrollIntoView({ block: "nearest" });

/** Runs once, as soon as the element is on the screen or at most so many pixels away from it. */
export function whenNearScreen(
  element: Element,
  run: (change: IntersectionObserverEntry) => void,
  distance = 300,
): Undo {
  const observer = new IntersectionObserver(
    (changes) => {
      const change = changes.filter(({ isIntersecting }) => isIntersecting).at(-1);
      if (!change) return;
      observer.disconnect();
      run(change);
    },
    // A distance only counts around the root itself: around the page it would end at the edge of the list.
    { root: distance > 0 ? scrollerOf(element) : null, rootMargin: `${distance}px` },
  );
  observer.observe(element);
  return () => observer.disconnect();
}

function scrollerOf(element: Element): Element | null {
  for (let parent = element.parentElement; parent; parent = parent.parentElement)
    if (/auto|scroll/.test(getComputedStyle(parent).overflowY)) return parent;
  return null;
}

/** Runs something for as long as any part of the element is on the screen. */
export function whileOnScreen(element: Element, start: () => Undo): Undo {
  let stop: Undo | undefined;
  const end = () => {
    stop?.();
    stop = undefined;
  };
  const observer = new IntersectionObserver((changes) => {
    if (!changes.at(-1)?.isIntersecting) end();
    else stop ??= start();
  });
  observer.observe(element);
  return () => {
    observer.disconnect();
    end();
  };
}
