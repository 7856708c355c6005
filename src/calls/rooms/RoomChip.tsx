import type { ReactNode } from "react";
import "./RoomChip.css";

interface RoomChipProps {
  icon: ReactNode;
  tone?: "hot" | "warn";
  children: ReactNode;
}

/** A fact about a room, in a word or a number. */
export function RoomChip({ icon, tone, children }: RoomChipProps) {
  return (
    <span className={tone ? `rm-chip is-${tone}` : "rm-chip"}>
      {icon}
      <span>{children}</span>
    </span>
  );
}
