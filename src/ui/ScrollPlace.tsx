import { type RefObject, useLayoutEffect } from "react";

/**
 * First among the children of what opens something in its own place, with another key for each: that starts at its top,
 * and what has `kept` is found where it was left.
 */
export function ScrollPlace({ kept }: { kept: RefObject<number> | undefined }) {
  useLayoutEffect(() => {
    window.scrollTo({ top: kept?.current ?? 0, behavior: "instant" });
    return () => {
      if (kept) kept.current = window.scrollY;
    };
  }, [kept]);
  return null;
}
