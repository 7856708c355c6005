/*
 * Draws one ticket as a row: number, status, escalation mark and rating above the subject, then
 * category, owner, assignee and age in the hint. Number, subject and owner name are data rather
 * than interface text and carry the attributes from noI18n.
 */
import { Star } from "lucide-react";
import { memo } from "react";
import type { Ticket } from "../../core/records";
import { timeAgo } from "../../settings/language/timeAgo";
import { noI18n } from "../../ui/noI18n";
import { Row } from "../../ui/rows";
import { categoryIcon, categoryLabel } from "./categories";
import { ticketStatus } from "./rules";
import { StatusPill } from "./StatusPill";
import "./TicketRow.css";

interface TicketRowProps {
  ticket: Ticket;
  /** says whose it is, too */
  staff: boolean;
  onOpen(ticket: Ticket): void;
}

/**
 * memo skips a row whose ticket, staff and onOpen are the same by identity, so a parent that makes
 * a new onOpen for each render loses that gain. A rating of 0 or none draws no star; the ternary
 * keeps a bare 0 from being drawn.
 */
export const TicketRow = memo(function TicketRow({ ticket, staff, onOpen }: TicketRowProps) {
  const { label, tone } = ticketStatus(ticket);
  // An empty name drops out of the hint together with its separator.
  const owner = staff ? ticket.owner_name : "";
  return (
    <Row
      className="zv-support-ticket"
      icon={categoryIcon(ticket.category)}
      title={
        <>
          <span className="zv-support-top">
            <bdi dir="ltr" {...noI18n(true)}>
              {ticket.number}
            </bdi>
            <StatusPill tone={tone}>{label}</StatusPill>
            {ticket.escalated && <StatusPill tone="urgent">مُصعّدة</StatusPill>}
            {ticket.rating ? (
              <span className="zv-support-rated">
                <Star aria-hidden="true" />
                {ticket.rating}
              </span>
            ) : null}
          </span>
          <bdi dir="auto" {...noI18n(true)}>
            {ticket.subject}
          </bdi>
        </>
      }
      hint={
        <>
          <span>{categoryLabel(ticket.category)}</span>
          {owner && (
            <>
              {" · "}
              <bdi {...noI18n(true)}>{owner}</bdi>
            </>
          )}
          {ticket.assigned && (
            <>
              {" · "}
              <bdi data-tpl="">{`يتابعها ${ticket.assigned_name ?? ""}`}</bdi>
            </>
          )}
          {" · "}
          <span>{timeAgo(ticket.created_at)}</span>
        </>
      }
      onClick={() => onOpen(ticket)}
    />
  );
});
