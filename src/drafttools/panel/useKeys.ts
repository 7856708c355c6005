import { type RefObject, useLayoutEffect } from "react";

/**
 * Whoever opens the drawer by a key goes on in it, and comes back to the text box beside it: the button that opened it is
 * hidden by then. A finger moves no focus, which would call the keyboard.
 */
export function useKeys(box: RefObject<HTMLElement | null>, isOpenByKey: boolean): void {
  useLayoutEffect(() => {
    const drawer = box.current;
    if (!isOpenByKey || !drawer) return;
    const beside = drawer.parentElement;
    drawer.focus({ preventScroll: true });
    return () => {
      if (document.activeElement === document.body) beside?.querySelector("textarea")?.focus();
    };
  }, [box, isOpenByKey]);
}
