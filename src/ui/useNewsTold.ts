import { type RefObject, useEffect } from "react";

/** so long what is there already comes in, from the phone and then from the server */
const OPENING_MS = 1_000;

/** A screen reader says what comes into a region, which begins with `aria-live="off"`; not what stands there at first. */
export function useNewsTold(region: RefObject<HTMLElement | null>, isTold: boolean): void {
  useEffect(() => {
    const own = region.current;
    if (!own || !isTold) return;
    const timer = setTimeout(() => {
      own.ariaLive = "polite";
    }, OPENING_MS);
    return () => {
      clearTimeout(timer);
      own.ariaLive = "off";
    };
  }, [region, isTold]);
}
