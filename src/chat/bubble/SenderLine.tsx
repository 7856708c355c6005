import { roleTitle } from "../../core/people/roles";
import type { BubblePartProps } from "./props";

/** Who wrote the message, and who that is. */
export function SenderLine({ message, isOwn }: BubblePartProps) {
  const { name, sender_role } = message;
  return (
    <span className="v2-sender">
      {isOwn ? <b data-ui="">أنت</b> : <b dir="auto">{name}</b>}
      {sender_role && sender_role !== "member" && (
        <span className={`v2-rank rk-${sender_role}`} data-ui="">
          {roleTitle(sender_role) ?? sender_role}
        </span>
      )}
    </span>
  );
}
