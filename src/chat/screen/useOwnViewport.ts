import { type RefObject, useLayoutEffect, useRef } from "react";

/** The screen has the focus when it opens, and ends where the phone's keyboard begins. */
export function useOwnViewport(): RefObject<HTMLElement | null> {
  const screen = useRef<HTMLElement>(null);
  useLayoutEffect(() => {
    screen.current?.focus({ preventScroll: true });
    const { style } = document.documentElement;
    const fill = () => style.setProperty("--chat-height", `${window.visualViewport?.height ?? window.innerHeight}px`);
    fill();
    window.visualViewport?.addEventListener("resize", fill);
    return () => {
      window.visualViewport?.removeEventListener("resize", fill);
      style.removeProperty("--chat-height");
    };
  }, []);
  return screen;
}
