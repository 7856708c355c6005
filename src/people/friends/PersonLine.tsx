/*
 * Draws one person as a row: avatar, name with badges, a small second line, and whatever controls
 * the caller passes as children.
 */
import type { ReactNode } from "react";
import type { Person } from "../../core/records";
import { Avatar } from "../../ui/Avatar";
import { noI18n } from "../../ui/noI18n";
import { UserBadges } from "../badges/UserBadges";
import "./FriendsList.css";
import "./PersonLine.css";

interface PersonLineProps {
  person: Person;
  /** takes the user name's place */
  hint?: string;
  /** what one can do */
  children: ReactNode;
}

/**
 * An empty `hint` counts as none, so the user name shows instead. A person without a user name
 * leaves a bare "@" there, and the row keeps its two lines.
 */
export function PersonLine({ person, hint, children }: PersonLineProps) {
  return (
    <div className="zv-person">
      <Avatar person={person} />
      <span className="zv-person-text">
        <span className="zv-friend-name">
          <b dir="auto" {...noI18n(true)}>
            {person.name}
          </b>
          <UserBadges still person={person} />
        </span>
        {hint ? (
          <small data-tpl="">{hint}</small>
        ) : (
          <small dir="ltr" {...noI18n(true)}>
            {`@${person.username ?? ""}`}
          </small>
        )}
      </span>
      {children}
    </div>
  );
}
