import type { StaffIdentity, Ticket } from "../../core/records";

// What the server tells of a ticket.

/** The answer to a list of tickets. */
export interface TicketsAnswer {
  tickets?: Ticket[];
  /** may see those of people who are banned */
  canBanned?: boolean;
}

/** One ticket with all that belongs to it. */
export interface TicketAnswer {
  ticket: Ticket;
  events?: TicketEvent[];
  participants?: TicketParticipant[];
  /** of whoever follows it */
  assignedIdentity?: StaffIdentity;
  workflow?: TicketWorkflow;
  delegations?: TicketDelegation[];
}

export interface TicketEvent {
  id: string;
  action: string;
  /** empty for the system */
  actor_name?: string;
  actorRoleLabel?: string;
  actorStaffCode?: string;
  staffIdentity?: StaffIdentity;
  created_at: number;
  /** a priority, or somebody's own words */
  detail?: string;
}

export interface TicketParticipant {
  user_id: string;
  name: string;
  username: string;
}

/** Where a formal ticket stands, and what its reader may do. */
export interface TicketWorkflow {
  allowedActions?: string[];
  /** "user", or else the staff */
  waitingFor?: string;
  appealDeadline?: number;
  appealStatus?: string;
  canAppeal?: boolean;
  canDecideAppeal?: boolean;
  canDelegate?: boolean;
  canSetWaiting?: boolean;
  canRequestRecovery?: boolean;
  canApproveRecovery?: boolean;
  canRevokeRecovery?: boolean;
  recoveryStatus?: { version: string; state: string; expiresAt: number };
  /** a build made for the ticket's owner */
  recovery?: RecoveryBuild;
}

export interface RecoveryBuild {
  url: string;
  sha256: string;
  version_code: number;
  size: number;
  version: string;
  reason?: string;
}

export interface StaffPerson {
  name?: string;
  roleLabel?: string;
  staffCode?: string;
}

/** Somebody works on this ticket alone. */
export interface TicketDelegation {
  id: string;
  assignee?: StaffPerson;
  assignedBy?: StaffPerson;
  instruction?: string;
  createdAt: number;
  /** when it ended */
  revokedAt?: number;
}

/** What a new formal ticket asks for. */
export interface WorkflowConfig {
  /** by kind of ticket */
  forms?: Record<string, WorkflowField[]>;
  attachmentRules?: AttachmentRule[];
  maxAttachments?: number;
}

export interface WorkflowField {
  id: string;
  label: string;
  /** "select", "textarea", "date"; any other is one line of text */
  type: string;
  required?: boolean;
  options?: [value: string, label: string][];
  min?: number;
  max?: number;
}

export interface AttachmentRule {
  /** for the file's type in lower case */
  pattern: string;
  max: number;
  label: string;
}
