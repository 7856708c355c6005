import { type ReactNode, useState } from "react";
import { Pill } from "../../ui/buttons";
import "./ArmedPill.css";

interface ArmedPillProps {
  children: ReactNode;
  /** what it says after the first press */
  again: string;
  onConfirm(): void;
}

/** A button for what can't be taken back: it keeps its place, and acts at the second press. */
export function ArmedPill({ children, again, onConfirm }: ArmedPillProps) {
  const [isArmed, setIsArmed] = useState(false);
  const press = () => {
    setIsArmed(!isArmed);
    if (isArmed) onConfirm();
  };
  return (
    <Pill
      kind="danger"
      className={isArmed ? "is-armed" : ""}
      data-once=""
      onClick={press}
      onBlur={() => setIsArmed(false)}
    >
      {isArmed ? again : children}
    </Pill>
  );
}
