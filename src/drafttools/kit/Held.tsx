import type { ReactNode } from "react";
import "./held.css";

interface HeldProps {
  /** holds it only for a while */
  isHeld?: boolean;
  children: ReactNode;
}

/** A picture that stays in sight while one works below it. */
export const Held = ({ isHeld = true, children }: HeldProps) => (
  <div className={isHeld ? "dt-held" : undefined}>{children}</div>
);
