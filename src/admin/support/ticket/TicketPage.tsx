/*
 * Puts one ticket together from its parts and keeps it fresh. The page starts with the ticket it
 * was given, replaces it with the server's answer, and derives from that answer and the profile
 * which parts appear. Deeds from the tools and the archive row go through one perform, while the
 * workflow and the rating get reload directly, which loads both this ticket and the list.
 */
import { FileDown } from "lucide-react";
import { Conversation } from "../../../chat/conversation/Conversation";
import { api } from "../../../core/app";
import type { AppUser, Ticket } from "../../../core/records";
import type { Notify } from "../../../state/actions";
import { useBackAction } from "../../../ui/back";
import { Note, Row } from "../../../ui/rows";
import { useQuestion } from "../../../ui/useQuestion";
import { savePrivateFile } from "../../kit/savePrivateFile";
import { WorkflowActions } from "../formal/WorkflowActions";
import type { TicketAnswer } from "../records";
import { ownsTicket, readsTickets, ticketTools } from "../rules";
import { TicketHead } from "./TicketHead";
import { TicketLog } from "./TicketLog";
import { TicketParticipants } from "./TicketParticipants";
import { GivenRating, TicketRating } from "./TicketRating";
import { TicketTools } from "./TicketTools";
import { useTicketDeeds } from "./useTicketDeeds";
import "./TicketPage.css";

/**
 * In milliseconds, so 8 seconds; it goes to useQuestion as the interval.
 */
const TICKET_MS = 8_000;

interface TicketPageProps {
  /** as the list or a link gave it */
  initial: Ticket;
  profile: AppUser;
  onBack(): void;
  /** loads the list anew */
  onChanged(): Promise<unknown>;
  notify: Notify;
  workflowEnabled: boolean;
}

/** One ticket: where it stands, what one may do with it, and its talk. Another ticket needs another key. */
export function TicketPage({ initial, profile, onBack, onChanged, notify, workflowEnabled }: TicketPageProps) {
  const { id } = initial;
  const question = useQuestion(() => api<TicketAnswer>(`/tickets?id=${id}`), { every: TICKET_MS });
  // Until an answer is there the page shows the initial ticket alone, with no events, participants
  // or workflow.
  const answer: TicketAnswer = question.answer ?? { ticket: initial };
  // Both are asked at the same time, and the promise is fulfilled only once both are done. If
  // either fails, it rejects.
  const reload = () => Promise.all([question.load(), onChanged()]);
  // The tools and the archive row share this busy state, so a download also counts as busy for the
  // tools.
  const { busy, error, perform } = useTicketDeeds(notify, reload);
  useBackAction(onBack);

  const { ticket, events = [], participants = [], workflow, delegations = [] } = answer;
  // Decides more than the tools: a reader sees the owner's name and the rating that was given,
  // while an owner who isn't a reader gets the form for rating.
  const isReader = readsTickets(profile);
  // "closing" doesn't count here, so rating and archive wait for the end, although the
  // conversation is already closed for any status but "open".
  const isClosed = ticket.status === "closed";
  // A failed deed goes before a failed load, as there is room for one problem only.
  const problem = error || question.error;
  // With the workflow on, a missing allowedActions becomes an empty list and not undefined.
  // Otherwise ticketTools would fall back to the viewer's role and offer tools that the server
  // hasn't allowed, for instance before the first answer.
  return (
    <div className="zv-page zv-desk has-talk">
      <TicketHead {...answer} isReader={isReader} />
      {problem && <Note tone="error">{problem}</Note>}
      <TicketTools
        id={id}
        tools={ticketTools(profile, ticket, workflowEnabled ? (workflow?.allowedActions ?? []) : undefined)}
        busy={busy}
        perform={perform}
      />
      {workflowEnabled && workflow && (
        <WorkflowActions id={id} workflow={workflow} delegations={delegations} onChanged={reload} notify={notify} />
      )}
      {isClosed && !isReader && ownsTicket(profile, ticket) && (
        <TicketRating ticket={ticket} onRated={reload} notify={notify} />
      )}
      {isClosed && isReader && <GivenRating ticket={ticket} />}
      {isClosed && (
        <Row
          icon={<FileDown />}
          title="تنزيل سجل التذكرة PDF"
          chevron={false}
          disabled={busy}
          onClick={() => void perform({ run: () => downloadTicketArchive(ticket), failure: "تعذر تنزيل الأرشيف." })}
        />
      )}
      <TicketParticipants participants={participants} />
      <div className="zv-ticket-talk">
        <Conversation
          // The composer comes and goes at once with the status.
          key={`${id} ${ticket.status}`}
          scope="ticket"
          scopeId={id}
          profile={profile}
          closed={ticket.status !== "open"}
        />
      </div>
      <TicketLog events={events} />
    </div>
  );
}

/** Saves the record of a closed ticket on the device. */
const downloadTicketArchive = ({ id, number }: Ticket): Promise<void> =>
  savePrivateFile(`/api/ticket-pdf/${id}`, `${number}.pdf`, "سجّل الدخول لحفظ الأرشيف.");
