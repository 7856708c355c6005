import type { AppUser, Ticket } from "../../core/records";
import type { Notify } from "../../state/actions";
import { NotYet } from "../kit/NotYet";

interface SupportProps {
  profile: AppUser;
  openTicket?: Ticket | undefined;
  onOpenTicket(ticket: Ticket | undefined): void;
  notify: Notify;
  /** tickets are drafted with a kind, fields and evidence */
  workflowEnabled: boolean;
}

export function Support(_: SupportProps) {
  return <NotYet />;
}
