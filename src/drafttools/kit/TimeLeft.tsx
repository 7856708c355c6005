import type { CSSProperties, ReactNode } from "react";
import "./TimeLeft.css";

interface TimeLeftProps {
  /** from 1 down to 0 */
  share: number;
  children: ReactNode;
}

/** A time that runs out. A timer isn't read aloud each second. */
export const TimeLeft = ({ share, children }: TimeLeftProps) => (
  <p role="timer" className="dt-left" style={{ "--left": `${share * 100}%` } as CSSProperties}>
    <span data-tpl="">{children}</span>
  </p>
);
