import { Check } from "lucide-react";
import type { ReactNode } from "react";
import type { StatusTone } from "./rules";
import "./StatusPill.css";

/** Leans while it lasts; what is done stands upright. */
export function StatusPill({ tone, children }: { tone: StatusTone; children: ReactNode }) {
  return (
    <span className={`zv-status is-${tone}`}>
      {tone === "done" && <Check aria-hidden="true" />}
      {children}
    </span>
  );
}
