/*
 * Lists a ticket's participants as rows, each with the initial of the name, the name itself and
 * the username behind an @, under a heading that carries their number.
 */
import { nameInitial } from "../../../core/identity/profile";
import { noI18n } from "../../../ui/noI18n";
import { Group, Row } from "../../../ui/rows";
import type { TicketParticipant } from "../records";
import "./TicketParticipants.css";

/** Who else takes part, two to a line. */
export function TicketParticipants({ participants }: { participants: readonly TicketParticipant[] }) {
  // An empty list renders nothing, so a heading with a 0 never appears.
  if (participants.length === 0) return null;
  return (
    <Group title={`المشاركون ${participants.length}`} className="zv-support-joined">
      {participants.map(({ user_id, name, username }) => (
        <Row
          key={user_id}
          lead={
            <span className="zv-support-letter" aria-hidden="true" {...noI18n(true)}>
              {nameInitial(name)}
            </span>
          }
          title={name}
          titleDir="auto"
          hint={`@${username}`}
          hintDir="ltr"
          noI18n="text"
        />
      ))}
    </Group>
  );
}
