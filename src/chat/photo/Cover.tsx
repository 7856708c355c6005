/*
 * Puts its children into a modal dialog at the end of the page's body. Mounting moves the focus
 * into it and starts listening for "back"; unmounting ends both and returns the focus to where it
 * was. Escape and "back" only call `onBack`: closing is up to the parent, which stops rendering
 * it.
 */
import { type KeyboardEvent, type ReactNode, useEffect, useEffectEvent, useRef } from "react";
import { createPortal } from "react-dom";
import { listen } from "../../core/events";
import { keepFocusInside } from "../../ui/Dialog";

interface CoverProps {
  label: string;
  className: string;
  onBack(): void;
  children: ReactNode;
}

/** Lies over the whole screen and keeps the focus while it does. */
export function Cover({ label, className, onBack, children }: CoverProps) {
  const cover = useRef<HTMLElement>(null);
  // The effect below runs once, yet this calls the `onBack` of the latest render.
  const backLatest = useEffectEvent(() => onBack());

  useEffect(() => {
    const focusedBefore = document.activeElement;
    cover.current?.focus({ preventScroll: true });
    const undo = listen("back", (_, event) => {
      event.preventDefault();
      backLatest();
    });
    return () => {
      undo();
      // The active element can also be null or no HTML element.
      if (focusedBefore instanceof HTMLElement) focusedBefore.focus({ preventScroll: true });
    };
  }, []);

  const onKeyDown = (event: KeyboardEvent) => {
    // What opened the cover hears the keys too, wherever on the page it stands.
    event.stopPropagation();
    if (event.key === "Escape") onBack();
    else if (event.key === "Tab" && cover.current && keepFocusInside(cover.current, event.shiftKey))
      event.preventDefault();
  };
  return createPortal(
    <section
      ref={cover}
      className={className}
      role="dialog"
      aria-modal="true"
      aria-label={label}
      tabIndex={-1}
      onKeyDown={onKeyDown}
    >
      {children}
    </section>,
    document.body,
  );
}
