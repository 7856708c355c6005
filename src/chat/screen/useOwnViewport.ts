import { type RefObject, useLayoutEffect, useRef } from "react";

/** The screen has the focus while it is open, and ends where the phone's keyboard begins. */
export function useOwnViewport(): RefObject<HTMLElement | null> {
  const screen = useRef<HTMLElement>(null);
  useLayoutEffect(() => {
    const focusedBefore = document.activeElement;
    screen.current?.focus({ preventScroll: true });
    const { style } = document.documentElement;
    const fill = () => style.setProperty("--chat-height", `${window.visualViewport?.height ?? window.innerHeight}px`);
    fill();
    window.visualViewport?.addEventListener("resize", fill);
    return () => {
      window.visualViewport?.removeEventListener("resize", fill);
      style.removeProperty("--chat-height");
      if (focusedBefore instanceof HTMLElement) focusedBefore.focus({ preventScroll: true });
    };
  }, []);
  return screen;
}
