import { Avatar } from "../../ui/Avatar";
import type { StatusPerson } from "./status";
import "./StatusRing.css";

interface StatusRingProps {
  person: Pick<StatusPerson, "name" | "avatarUrl">;
  /** whole: one's own; cut: something new; grey: all seen; thin: just a face */
  ring: "plain" | "mine" | "new" | "seen";
}

/** Somebody's face. The name stands beside it. */
export function StatusRing({ person: { name, avatarUrl }, ring }: StatusRingProps) {
  return (
    <span className={`zv-ring is-${ring}`} aria-hidden="true">
      <Avatar person={{ name, avatarUrl }} />
    </span>
  );
}
