import { ShieldAlert, ShieldCheck } from "lucide-react";
import type { StaffIdentity } from "../../core/records";
import { ChatAvatar } from "../../ui/ChatAvatar";
import { Dialog } from "../../ui/Dialog";
import { noI18n } from "../../ui/noI18n";
import { Note } from "../../ui/rows";
import { RoleChips } from "./RoleChips";
import "./cards.css";

interface StaffCardProps {
  identity: StaffIdentity;
  avatarUrl?: string | undefined;
  onClose(): void;
}

/** Who somebody is on the staff, and whether the server vouches for it. */
export function StaffCard({ identity, avatarUrl, onClose }: StaffCardProps) {
  const { displayName, staffCode, roles, verified } = identity;
  return (
    <Dialog title="هوية زورفا الإدارية" onClose={onClose}>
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
        {verified ? (
          <span className="zv-vouched is-good">
            <ShieldCheck aria-hidden="true" />
            هوية موثقة من خادم زورفا
          </span>
        ) : (
          <span className="zv-vouched">
            <ShieldAlert aria-hidden="true" />
            هوية غير موثقة
          </span>
        )}
      </div>
      <RoleChips roles={roles} />
      <Note>الرتب للتعريف؛ الصلاحيات يتحقق منها الخادم.</Note>
    </Dialog>
  );
}
