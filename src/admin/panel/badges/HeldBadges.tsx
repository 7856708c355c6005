/*
 * Lists the badges of one account, each with its term, giver and reason, and a button to withdraw
 * it. Each held badge carries only a type's id, so its picture, its name and the right to revoke
 * it are looked up in types.
 */
import { BadgeArt } from "../../../people/badges/BadgeArt";
import type { BadgeType } from "../../../people/badges/badgeTypes";
import { Pill } from "../../../ui/buttons";
import { noI18n } from "../../../ui/noI18n";
import { Group, Note, Row } from "../../../ui/rows";
import { Skeleton } from "../../../ui/states";
import { Facts } from "../../kit/marks";
import type { HeldBadge } from "./office";
import { badgeTermText } from "./tables";

interface HeldBadgesProps {
  /** whose they are, when that is known */
  name: string | undefined;
  /** nothing while they are on their way */
  held: readonly HeldBadge[] | undefined;
  types: readonly BadgeType[];
  busy: boolean;
  onRevoke(badge: string): void;
}

export function HeldBadges({ name, held, types, busy, onRevoke }: HeldBadgesProps) {
  const title = name ? `شارات ${name}` : "شارات الحساب";
  // Undefined means still loading and shows a skeleton; an empty list is an answer and shows the
  // note.
  if (!held?.length)
    return (
      <Group title={title}>
        <div className="zv-panel">{held ? <Note>لا يحمل هذا الحساب أي شارة.</Note> : <Skeleton rows={1} />}</div>
      </Group>
    );
  return (
    <Group title={title}>
      {held.map((one) => {
        // May find nothing, since readOffice drops types it can't parse. The row then shows the
        // bare id without a picture, and its button is disabled.
        const type = types.find(({ id }) => id === one.badge);
        return (
          <Row
            key={one.badge}
            lead={type && <BadgeArt type={type} size={26} />}
            title={type?.name.ar ?? one.badge}
            noI18n="title"
            hint={<HeldFacts held={one} />}
            trailing={
              <Pill mini kind="danger" disabled={busy || !type?.canGrant} onClick={() => onRevoke(one.badge)}>
                سحب
              </Pill>
            }
          />
        );
      })}
    </Group>
  );
}

function HeldFacts({ held: { expired, expiresAt, grantedBy, reason } }: { held: HeldBadge }) {
  // An expired badge shows no date. Otherwise the term is put in the log's notation for
  // badgeTermText; a null or absent expiresAt counts as permanent.
  const term = expired ? "انتهت" : badgeTermText(expiresAt ? `until:${expiresAt}` : "permanent");
  return <Facts of={[term, grantedBy && `منحها ${grantedBy}`, reason && <bdi {...noI18n(true)}>{reason}</bdi>]} />;
}
