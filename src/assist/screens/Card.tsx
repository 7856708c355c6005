import { type ReactNode, useLayoutEffect, useRef } from "react";
import { Note } from "../../ui/rows";
import "../../ui/rest.css";
import "./Card.css";

interface CardProps {
  label: string;
  role?: "dialog" | "alertdialog";
  className?: string;
  children: ReactNode;
}

/**
 * What remote help has to ask or to say. It comes by itself, and so no key of what one was typing may press its buttons.
 * A screen reader says what in it has the ids "as-title" and "as-line".
 */
export function Card({ label, role = "dialog", className = "", children }: CardProps) {
  const card = useRef<HTMLDivElement>(null);
  useLayoutEffect(() => card.current?.focus({ preventScroll: true }), []);
  return (
    <div className="as-veil">
      {/* biome-ignore lint/a11y/useAriaPropsSupportedByRole: it is one of two kinds of dialog */}
      <div
        ref={card}
        className={`as-card ${className}`.trim()}
        role={role}
        aria-modal="true"
        aria-label={label}
        aria-describedby="as-title as-line"
        tabIndex={-1}
      >
        {children}
      </div>
    </div>
  );
}

/** The next touch lies on the card's lower edge, whatever stands above it. */
export function CardFoot({ error, children }: { error?: string; children: ReactNode }) {
  return (
    <div className="as-foot">
      {error && <Note tone="error">{error}</Note>}
      {children}
    </div>
  );
}
