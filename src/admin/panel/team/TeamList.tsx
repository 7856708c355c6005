/*
 * Lists the members as rows with their emblems and hands the pressed one up through `onChoose`.
 * The choice itself is the parent's to keep: it comes back as an id, which only marks the row.
 */
import { StaffEmblems } from "../../../people/badges/StaffEmblems";
import { LongList } from "../../../ui/LongList";
import { PersonRow } from "../../kit/rows";
import type { TeamMember } from "./roles";
import "./team.css";

interface TeamListProps {
  members: readonly TeamMember[];
  /** the id of the one whose roles are open */
  chosen: string | undefined;
  disabled: boolean;
  onChoose(member: TeamMember): void;
}

export function TeamList({ members, chosen, disabled, onChoose }: TeamListProps) {
  // A protected member's row stays locked even while the list is free, and a fact on the row says
  // why.
  return (
    <div className="zv-team">
      <LongList items={members}>
        {(member) => (
          <div key={member.id} className={member.id === chosen ? "zv-member is-on" : "zv-member"}>
            <PersonRow
              name={member.name}
              username={member.username}
              facts={member.protected ? ["هوية محمية"] : []}
              disabled={disabled || member.protected}
              onClick={() => onChoose(member)}
            />
            <StaffEmblems identity={member.staffIdentity} />
          </div>
        )}
      </LongList>
    </div>
  );
}
