import type { CSSProperties, ReactNode } from "react";
import "./TimeLeft.css";

interface TimeLeftProps {
  /** from 1 down to 0 */
  share: number;
  children: ReactNode;
}

/** A time that runs out. It isn't read aloud: it changes every second. */
export const TimeLeft = ({ share, children }: TimeLeftProps) => (
  <p className="dt-left" style={{ "--left": `${share * 100}%` } as CSSProperties}>
    <span data-tpl="">{children}</span>
  </p>
);
