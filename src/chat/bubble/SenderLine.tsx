/*
 * Draws the line that names the sender: "أنت" for own messages, else the name, followed by badges
 * in groups, staff emblems and a rank.
 */
import { roleTitle } from "../../core/people/roles";
import { StaffEmblems } from "../../people/badges/StaffEmblems";
import { UserBadges } from "../../people/badges/UserBadges";
import type { BubblePartProps } from "./props";

/** Who wrote the message, and who that is. */
export function SenderLine({ message, isOwn, scope, selecting }: BubblePartProps) {
  // A staff identity takes the place of the rank, so the two never stand together. A role without
  // a title is shown by its raw name, and "member" not at all.
  const { name, sender, sender_role, staffIdentity } = message;
  return (
    <span className="v2-sender">
      {isOwn ? <b data-ui="">أنت</b> : <b dir="auto">{name}</b>}
      {scope === "group" && !isOwn && <UserBadges userId={sender} size={13} still />}
      {!selecting && <StaffEmblems identity={staffIdentity} />}
      {!staffIdentity && sender_role && sender_role !== "member" && (
        <span className={`v2-rank rk-${sender_role}`} data-ui="">
          {roleTitle(sender_role) ?? sender_role}
        </span>
      )}
    </span>
  );
}
