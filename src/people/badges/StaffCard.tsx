/*
 * Lays out one staff identity: picture and name, staff code, whether `verified` is set, then the
 * role chips and a note. The identity's fields are its own props, so a caller spreads an already
 * parsed identity into it, as nothing here checks the values again.
 */
import { ShieldAlert, ShieldCheck } from "lucide-react";
import type { StaffIdentity } from "../../core/records";
import { ChatAvatar } from "../../ui/ChatAvatar";
import { noI18n } from "../../ui/noI18n";
import { Note } from "../../ui/rows";
import { RoleChips } from "./RoleChips";
import "./cards.css";

/** Who somebody is on the staff, and whether the server vouches for it. */
export function StaffCard(person: StaffIdentity & { avatarUrl?: string | undefined }) {
  // An empty `displayName` or a missing `avatarUrl` leaves out its element; the code and the
  // vouching line are drawn either way.
  const { displayName, staffCode, roles, verified, avatarUrl } = person;
  return (
    <>
      <div className="zv-medal">
        {avatarUrl && <ChatAvatar person={{ avatarUrl }} />}
        {displayName && (
          <b dir="auto" {...noI18n(true)}>
            {displayName}
          </b>
        )}
        <code dir="ltr" {...noI18n(true)}>
          {staffCode}
        </code>
        <span className={verified ? "zv-vouched is-good" : "zv-vouched"}>
          {verified ? <ShieldCheck aria-hidden="true" /> : <ShieldAlert aria-hidden="true" />}
          {verified ? "هوية موثقة من خادم زورفا" : "هوية غير موثقة"}
        </span>
      </div>
      <RoleChips roles={roles} />
      <Note>الرتب للتعريف؛ الصلاحيات يتحقق منها الخادم.</Note>
    </>
  );
}
