/*
 * Shows a group's picture, title and member count, with a button for more where the caller passes
 * onInfo.
 */
import type { GroupChat } from "../../core/records";
import { Pill } from "../../ui/buttons";
import { ChatAvatar } from "../../ui/ChatAvatar";
import { noI18n } from "../../ui/noI18n";

/** At the head of a group's first messages. */
export function GroupIntro({ group, onInfo }: { group: GroupChat; onInfo?: (() => void) | undefined }) {
  // The owner reads a sentence of the app, which may be translated; others read the group's name,
  // which noI18n(true) marks.
  const isOwner = group.role === "owner";
  return (
    <div className="v2-group-intro">
      <ChatAvatar person={group} group />
      <h2 dir="auto" {...noI18n(!isOwner)}>
        {isOwner ? "أنت أنشأت هذه المجموعة" : group.name}
      </h2>
      <p data-tpl="">{`مجموعة · ${group.memberCount} عضو`}</p>
      {onInfo && (
        <Pill mini onClick={onInfo}>
          عرض معلومات المجموعة وإضافة الأعضاء
        </Pill>
      )}
    </div>
  );
}
