import { roleTitle } from "../../core/people/roles";
import type { BubblePartProps } from "./props";
import { slots } from "./slots";

/** Who wrote the message, and who that is. */
export function SenderLine({ message, isOwn, scope, selecting }: BubblePartProps) {
  const { sender, name, staffIdentity, sender_role } = message;
  const { UserBadges, StaffEmblems } = slots;
  const hasEmblems = staffIdentity && StaffEmblems;
  return (
    <span className="v2-sender">
      {isOwn ? <b data-ui="">أنت</b> : <b dir="auto">{name}</b>}
      {scope === "group" && !isOwn && sender && UserBadges && <UserBadges userId={sender} size={13} still />}
      {hasEmblems && !selecting && <StaffEmblems identity={staffIdentity} />}
      {!hasEmblems && sender_role && sender_role !== "member" && (
        <span className={`v2-rank rk-${sender_role}`} data-ui="">
          {roleTitle(sender_role) ?? sender_role}
        </span>
      )}
    </span>
  );
}
