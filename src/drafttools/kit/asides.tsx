import type { ComponentProps, ReactNode } from "react";
import "./asides.css";

// What stands small beside the one thing that a step is about.

/** A count or a length, read aloud when it changes. */
export function Fact({ children }: { children: ReactNode }) {
  return (
    <p className="dt-fact" role="status" data-tpl="">
      {children}
    </p>
  );
}

/** A button that takes something back, or does what few want. */
export function Aside({ icon, children, ...button }: ComponentProps<"button"> & { icon: ReactNode }) {
  return (
    <button type="button" className="dt-link" {...button}>
      {icon}
      {children}
    </button>
  );
}

/** Both in one line. */
export const Line = ({ children }: { children: ReactNode }) => <div className="dt-line">{children}</div>;
