import { ChevronDown } from "lucide-react";
import { type ReactNode, useState } from "react";
import "./Fold.css";

interface FoldProps {
  title: ReactNode;
  /** What lies in it begins anew each time that it is opened, and ends when it is closed. */
  fresh?: boolean;
  startsOpen?: boolean;
  children: ReactNode;
}

/** What few people need lies folded under its title. */
export function Fold({ title, fresh = false, startsOpen = false, children }: FoldProps) {
  const [isOpen, setOpen] = useState(startsOpen);
  return (
    <details className="zv-folded" open={startsOpen} onToggle={({ currentTarget }) => setOpen(currentTarget.open)}>
      <summary>
        {title}
        <ChevronDown aria-hidden="true" />
      </summary>
      {(isOpen || !fresh) && children}
    </details>
  );
}
