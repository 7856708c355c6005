import type { ReactNode } from "react";
import "./desk.css";
import "./Decide.css";

/** What one decides about a card, at its foot and always in the same places: `Pill`s, each with its icon. */
export function Decide({ children }: { children: ReactNode }) {
  return <div className="zv-decide">{children}</div>;
}
