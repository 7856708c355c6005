/*
 * Shows what has happened to a ticket as a row with a count that opens into a list. TicketLog
 * keeps only whether it is open, and Entry turns one event into its text, who did it, when, and
 * any detail.
 */
import { ScrollText } from "lucide-react";
import { useState } from "react";
import { StaffEmblems } from "../../../people/badges/StaffEmblems";
import { formatDateTime } from "../../../settings/language/format";
import { Count } from "../../../ui/Count";
import { noI18n } from "../../../ui/noI18n";
import { Group, Row } from "../../../ui/rows";
import type { TicketEvent } from "../records";
import { priorityText, TICKET_EVENT_TEXT } from "./texts";
import "./TicketLog.css";

/**
 * The entries are rendered only while the log is open, in the order in which they were given; the
 * count shows either way.
 */
export function TicketLog({ events }: { events: readonly TicketEvent[] }) {
  const [isOpen, setOpen] = useState(false);
  return (
    <Group>
      <Row
        icon={<ScrollText />}
        title="سجل التذكرة"
        trailing={<Count of={events.length} quiet />}
        expanded={isOpen}
        onClick={() => setOpen(!isOpen)}
      />
      {isOpen && (
        <ol className="zv-support-log">
          {events.map((event) => (
            <Entry key={event.id} {...event} />
          ))}
        </ol>
      )}
    </Group>
  );
}

function Entry(event: TicketEvent) {
  const { action, actor_name, actorRoleLabel, actorStaffCode, staffIdentity, created_at, detail } = event;
  // A detail is either a priority or somebody's own words. A known priority is shown by its text;
  // anything else has none and appears as it was written, marked with noI18n.
  const priority = priorityText(detail);
  // An action without a text of its own shows its raw name, and an event without an actor's name
  // shows a general word instead.
  return (
    <li>
      <b>{TICKET_EVENT_TEXT[action] ?? action}</b>
      <small>
        {actor_name ? <bdi {...noI18n(true)}>{actor_name}</bdi> : <span>الحساب</span>}
        {actorRoleLabel && (
          <>
            {" · "}
            <span>{actorRoleLabel}</span>
          </>
        )}
        {actorStaffCode && (
          <>
            {" · "}
            <bdi dir="ltr" {...noI18n(true)}>
              {actorStaffCode}
            </bdi>
          </>
        )}
        {` · ${formatDateTime(created_at)}`}
      </small>
      <StaffEmblems identity={staffIdentity} still />
      {detail && (
        <p dir="auto" {...noI18n(!priority)}>
          {priority ?? detail}
        </p>
      )}
    </li>
  );
}
