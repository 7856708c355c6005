import type { ReactNode } from "react";
import "./named.css";

/** A whole tool, under its own name for those who meet it by ear. */
export const NamedTool = ({ name, children }: { name: string; children: ReactNode }) => (
  <section className="dt-named" aria-label={name}>
    {children}
  </section>
);
