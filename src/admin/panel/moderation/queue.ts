import type { Ticket } from "../../../core/records";

// All that waits for a decision of the staff, in one line.

export interface ReportRow {
  id: string;
  /** "open" waits */
  status: string;
  created_at: number;
  /** begins with "user:" when a person was reported, not a message */
  message_id: string;
  /** what the message said */
  snapshot?: string;
  reason: string;
  target_name?: string;
  /** how often this person has been reported */
  target_reports: number;
  reporter_name?: string;
}

export interface AppealRow {
  id: string;
  /** "pending" waits */
  appeal_status: string;
  appeal_at?: number;
  created_at: number;
  /** whose it is */
  name?: string;
  /** what they were warned or banned for */
  reason: string;
  appeal_text: string;
}

/** What is missing couldn't be had. */
export interface Sources {
  reports?: readonly ReportRow[] | undefined;
  appeals?: readonly AppealRow[] | undefined;
  tickets?: readonly Ticket[] | undefined;
}

export type QueueItem =
  | { kind: "report"; time: number; row: ReportRow }
  | { kind: "appeal"; time: number; row: AppealRow }
  | { kind: "ticket"; time: number; row: Ticket };
export type QueueKind = QueueItem["kind"];

export function queueOf({ reports = [], appeals = [], tickets = [] }: Sources): QueueItem[] {
  const items: QueueItem[] = [
    ...reports
      .filter(({ status }) => status === "open")
      .map((row) => ({ kind: "report" as const, time: row.created_at, row })),
    ...appeals
      .filter(({ appeal_status }) => appeal_status === "pending")
      .map((row) => ({ kind: "appeal" as const, time: row.appeal_at || row.created_at, row })),
    ...tickets
      .filter(({ status, assigned }) => status === "open" && !assigned)
      .map((row) => ({ kind: "ticket" as const, time: row.created_at, row })),
  ];
  return items.sort((one, other) => (other.time || 0) - (one.time || 0));
}

export const isAboutPerson = ({ message_id }: ReportRow): boolean => message_id.startsWith("user:");
