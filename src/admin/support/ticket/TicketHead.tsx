/*
 * Shows the top of a ticket: its number, state and subject, then short facts, then the road it
 * takes in three steps. The pill gets its label from ticketStatus, while Road works out its step
 * from the same status and assignee through stepOf, so a change to what a status means concerns
 * both. Nothing is kept here; it all follows from the props.
 */
import { Check } from "lucide-react";
import type { Ticket } from "../../../core/records";
import { StaffEmblems } from "../../../people/badges/StaffEmblems";
import { noI18n } from "../../../ui/noI18n";
import { categoryLabel } from "../categories";
import type { TicketAnswer } from "../records";
import { ticketStatus } from "../rules";
import { StatusPill } from "../StatusPill";
import { Fact, Facts } from "./Facts";
import { priorityText } from "./texts";
import "./TicketHead.css";

/**
 * Named as in TicketAnswer, so that the page can spread a whole answer into it.
 */
interface TicketHeadProps extends Pick<TicketAnswer, "ticket" | "assignedIdentity" | "workflow"> {
  isReader: boolean;
}

export function TicketHead({ ticket, assignedIdentity, workflow, isReader }: TicketHeadProps) {
  const { label, tone } = ticketStatus(ticket);
  // Without a workflow this is undefined and the fact is left out. Any value but "user" is shown
  // as the staff.
  const waitingFor = workflow?.waitingFor;
  return (
    <>
      <header className="zv-support-head">
        <p className="zv-support-top">
          <bdi dir="ltr" {...noI18n(true)}>
            {ticket.number}
          </bdi>
          <StatusPill tone={tone}>{label}</StatusPill>
          {ticket.escalated && <StatusPill tone="urgent">مُصعّدة للإدارة</StatusPill>}
        </p>
        <h1 {...noI18n(true)}>
          <bdi dir="auto">{ticket.subject}</bdi>
        </h1>
      </header>
      <Facts>
        <Fact name="التصنيف">{categoryLabel(ticket.category)}</Fact>
        <Fact name="الأولوية">{priorityText(ticket.priority) ?? "عادية"}</Fact>
        {isReader && ticket.owner_name && (
          <Fact name="صاحب التذكرة">
            <bdi {...noI18n(true)}>{ticket.owner_name}</bdi>
          </Fact>
        )}
        {ticket.assigned && (
          <Fact name="المسؤول">
            <bdi {...noI18n(true)}>{ticket.assigned_name}</bdi>
            <StaffEmblems identity={assignedIdentity} />
          </Fact>
        )}
        {waitingFor && <Fact name="بانتظار">{waitingFor === "user" ? "المستخدم" : "فريق المتابعة"}</Fact>}
      </Facts>
      <Road ticket={ticket} />
    </>
  );
}

/**
 * The order carries meaning: stepOf gives places in this list, counted from 1.
 */
const STEPS = ["استُلم طلبك", "قيد المتابعة", "تم الحل"];

/**
 * "closed" is looked at first, so a ticket closed without an assignee still reaches step 3. A
 * "closing" one stays at 2, or at 1 if nobody follows it.
 */
const stepOf = ({ status, assigned }: Ticket) => (status === "closed" ? 3 : assigned ? 2 : 1);

/** Done steps stand, the present one leans. */
function Road({ ticket }: { ticket: Ticket }) {
  // For an open ticket with an assignee this is 2: the first step is done, the second is the
  // present one, and the third still shows its number.
  const now = stepOf(ticket);
  return (
    <ol className="zv-support-road" aria-label="مراحل التذكرة">
      {STEPS.map((title, index) => {
        const step = index + 1;
        return (
          <li
            key={title}
            className={step < now ? "is-done" : step === now ? "is-now" : undefined}
            aria-current={step === now ? "step" : undefined}
          >
            <span>{step <= now ? <Check aria-hidden="true" /> : step}</span>
            {title}
          </li>
        );
      })}
    </ol>
  );
}
