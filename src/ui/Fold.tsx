import { ChevronDown } from "lucide-react";
import type { ReactNode } from "react";
import "./Fold.css";

/** What few people need lies folded under its title. */
export function Fold({ title, children }: { title: string; children: ReactNode }) {
  return (
    <details className="zv-folded">
      <summary>
        {title}
        <ChevronDown aria-hidden="true" />
      </summary>
      {children}
    </details>
  );
}
