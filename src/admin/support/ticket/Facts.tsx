/*
 * Shows facts as a description list, where Facts is the list and each Fact groups one name with
 * its value.
 */
import type { ReactNode } from "react";
import "./Facts.css";

/** Short facts, two to a line. */
export function Facts({ children }: { children: ReactNode }) {
  return <dl className="zv-support-facts">{children}</dl>;
}

export function Fact({ name, children }: { name: string; children: ReactNode }) {
  return (
    <div>
      <dt>{name}</dt>
      <dd>{children}</dd>
    </div>
  );
}
