import type { ReactNode } from "react";
import "./PhoneSign.css";

interface PhoneSignProps {
  /** dark: the other person has nothing of it; seen: the sight of it, or of one app; held: a hand on it */
  is?: "dark" | "seen" | "seen is-one" | "held" | "knocking";
  isBig?: boolean;
  children?: ReactNode;
}

/** The owner's phone, and what the other person has of it at this moment. */
export function PhoneSign({ is = "dark", isBig, children }: PhoneSignProps) {
  return (
    <span className={`as-phone is-${is}${isBig ? " is-big" : ""}`} aria-hidden="true">
      {children}
    </span>
  );
}
