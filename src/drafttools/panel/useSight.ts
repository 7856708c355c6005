import { type RefObject, useEffect, useEffectEvent, useLayoutEffect } from "react";
import { bringIntoSight } from "../kit/sight";

const LOW = "(max-height: 560px)";

/**
 * What stands at the drawer's upper edge whenever another `place` in it opens. Above the keyboard, where there is less room,
 * `firstWhenLow` does, or the field in which somebody types.
 */
export function useSight(
  box: RefObject<HTMLElement | null>,
  place: unknown,
  first: string,
  firstWhenLow: string,
): void {
  const bring = () => {
    const drawer = box.current;
    if (!drawer) return;
    const isLow = matchMedia(LOW).matches;
    const typed = isLow && document.activeElement?.matches("input, textarea") && document.activeElement;
    if (typed && drawer.contains(typed)) return bringIntoSight(typed.closest("label") ?? typed, "start");
    drawer.scrollTop = drawer.querySelector<HTMLElement>(isLow ? firstWhenLow : first)?.offsetTop ?? 0;
  };
  // biome-ignore lint/correctness/useExhaustiveDependencies: a place is brought into sight once
  useLayoutEffect(bring, [place]);
  const bringAgain = useEffectEvent(bring);
  useEffect(() => {
    const low = matchMedia(LOW);
    const follow = () => bringAgain();
    low.addEventListener("change", follow);
    return () => low.removeEventListener("change", follow);
  }, []);
}
