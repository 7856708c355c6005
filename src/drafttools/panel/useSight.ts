import { type RefObject, useEffect, useEffectEvent, useLayoutEffect, useRef } from "react";
import { bringIntoSight } from "../kit/sight";

const LOW = "(max-height: 560px)";

/**
 * What stands at the drawer's upper edge whenever another `place` in it opens. Above the keyboard, where there is less room,
 * `firstWhenLow` does, or the field in which somebody types. Whoever has gone on to a result keeps it in sight.
 */
export function useSight(
  box: RefObject<HTMLElement | null>,
  place: unknown,
  first: string,
  firstWhenLow: string,
): void {
  const brought = useRef(0);
  const fieldTypedIn = () => {
    const typed = document.activeElement;
    return matchMedia(LOW).matches && typed?.matches("input, textarea") && box.current?.contains(typed) && typed;
  };
  const bring = () => {
    const drawer = box.current;
    if (!drawer) return;
    const typed = fieldTypedIn();
    if (typed) return bringIntoSight(typed.closest("label") ?? typed, "start");
    drawer.scrollTop =
      drawer.querySelector<HTMLElement>(matchMedia(LOW).matches ? firstWhenLow : first)?.offsetTop ?? 0;
    brought.current = drawer.scrollTop;
  };
  // biome-ignore lint/correctness/useExhaustiveDependencies: a place is brought into sight once
  useLayoutEffect(bring, [place]);
  const bringAgain = useEffectEvent(() => {
    if (fieldTypedIn() || box.current?.scrollTop === brought.current) return bring();
    const results = box.current?.querySelector<HTMLElement>(".dt-results:not(:empty)");
    // Somebody who reads on in a long one stays there.
    if (results && box.current && results.offsetTop > box.current.scrollTop) bringIntoSight(results, "nearest");
  });
  useEffect(() => {
    const low = matchMedia(LOW);
    const follow = () => bringAgain();
    low.addEventListener("change", follow);
    return () => low.removeEventListener("change", follow);
  }, []);
}
