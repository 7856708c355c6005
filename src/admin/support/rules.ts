/*
 * Works out from a viewer's role or ticketPowers what they may do with a ticket, and narrows lists
 * of tickets by chip and search. Reading is the base right: leading a ticket needs it too, and
 * ticketTools builds on both unless the server has sent its own list. For a list, listQuery turns
 * the chip and a full ticket number into the request, and findTickets then filters the loaded
 * tickets by chip first and by search second. Nothing here keeps state.
 */
import type { AccountRole, AppUser, Ticket } from "../../core/records";
import { searchOf, searchText } from "../../core/searchText";

// Who sees what of the tickets, and which of them a list shows.

type Viewer = Pick<AppUser, "id" | "role" | "ticketPowers">;

/**
 * The roles that assign are derived from this list, so a role added here may also assign unless it
 * is filtered out below.
 */
export const TICKET_READER_ROLES: readonly AccountRole[] = [
  "support",
  "support_lead",
  "moderator",
  "admin",
  "director",
  "deputy",
  "owner",
];
export const TICKET_ASSIGNER_ROLES = TICKET_READER_ROLES.filter((role) => role !== "support");

/**
 * A viewer without a role is in no list and depends on ticketPowers alone.
 */
const has = (roles: readonly AccountRole[], { role }: Viewer) => role !== undefined && roles.includes(role);

export const readsTickets = (viewer: Viewer): boolean =>
  has(TICKET_READER_ROLES, viewer) || viewer.ticketPowers?.read === true;

/**
 * This right doesn't include reading. Somebody with assign but not read passes here and is stopped
 * in leadsTicket.
 */
const assignsTickets = (viewer: Viewer) => has(TICKET_ASSIGNER_ROLES, viewer) || viewer.ticketPowers?.assign === true;

/**
 * Whoever follows a ticket leads it without the right to assign, but only as long as they may read
 * tickets.
 */
const leadsTicket = (viewer: Viewer, ticket: Ticket) =>
  readsTickets(viewer) && (assignsTickets(viewer) || ticket.assigned === viewer.id);

/**
 * A ticket that names no owner counts as the viewer's own.
 */
export const ownsTicket = ({ id }: Viewer, { owner }: Ticket): boolean => !owner || owner === id;

const isClosed = ({ status }: Ticket) => status === "closed";
/**
 * "closing" is still ongoing; only "closed" ends it.
 */
export const isOngoing = (ticket: Ticket): boolean => !isClosed(ticket);

/**
 * ticketStatus doesn't give "urgent"; the ticket's head uses it for an escalated one.
 */
export type StatusTone = "done" | "wait" | "open" | "urgent";

export function ticketStatus({ status, assigned }: Ticket): { label: string; tone: StatusTone } {
  // The status goes before the assignee, so a closed or closing ticket that somebody follows isn't
  // shown as being worked on.
  if (status === "closed") return { label: "تم الحل", tone: "done" };
  if (status === "closing") return { label: "قيد الإغلاق", tone: "wait" };
  return assigned ? { label: "قيد المتابعة", tone: "open" } : { label: "بانتظار الاستلام", tone: "wait" };
}

// The tools of the staff

/** In the order of their keys. */
export const TICKET_ACTION_TEXT = {
  claim: "استلام التذكرة",
  transfer: "تحويل لموظف",
  "participant-add": "إضافة مشارك",
  "participant-remove": "إزالة مشارك",
  priority: "تغيير الأولوية",
  escalate: "تصعيد للإدارة",
  close: "إغلاق وأرشفة PDF",
  reopen: "إعادة فتح",
};
/**
 * Taken from the keys of the texts, so a new key there becomes a tool that isTool accepts as well.
 */
export type TicketTool = keyof typeof TICKET_ACTION_TEXT;

/**
 * Only own keys count, or inherited names such as "toString" would pass for tools.
 */
const isTool = (name: unknown): name is TicketTool =>
  typeof name === "string" && Object.hasOwn(TICKET_ACTION_TEXT, name);

/** What a viewer may do with a ticket. With the formal workflow the server says it. */
export function ticketTools(viewer: Viewer, ticket: Ticket, allowed?: readonly unknown[]): TicketTool[] {
  // Any list replaces the rights below, even an empty one. Only undefined leads on to the role.
  if (allowed) return allowed.filter(isTool);
  if (!readsTickets(viewer)) return [];
  const leads = leadsTicket(viewer, ticket);
  if (isClosed(ticket)) return leads ? ["reopen"] : [];
  const more: TicketTool[] = ["transfer", "participant-add", "participant-remove", "priority", "escalate", "close"];
  // Claiming needs only the right to read, and nobody following the ticket yet. For a free ticket
  // plain support gets just "claim", and a support lead gets "claim" and the other six.
  return [...(ticket.assigned ? [] : (["claim"] as const)), ...(leads ? more : [])];
}

// The chips over a list

/** What the server picks out; the other chips pick from what is there. */
export const WORKFLOW_VIEWS = ["waiting", "delegated", "archived", "appeals"] as const;

export type TicketFilter =
  "all" | "unassigned" | "open" | "escalated" | "closed" | "banned" | (typeof WORKFLOW_VIEWS)[number];

/**
 * A filter without an entry lets every ticket pass: "all", and those that the server has already
 * picked out, such as "banned" or "archived".
 */
const PICKS: Partial<Record<TicketFilter, (ticket: Ticket) => boolean>> = {
  // Stricter than "open": a closing ticket without an assignee is ongoing, but no longer waits to
  // be claimed.
  unassigned: ({ status, assigned }) => status === "open" && !assigned,
  open: isOngoing,
  escalated: (ticket) => isOngoing(ticket) && Boolean(ticket.escalated),
  closed: isClosed,
};

interface Chip {
  id: TicketFilter;
  label: string;
  /**
   * Set on staff chips that pick from the loaded list. "banned" and the workflow views lack it,
   * since they change the request instead.
   */
  counted?: true;
}

const ALL: Chip = { id: "all", label: "الكل" };
const OPEN: Chip = { id: "open", label: "مفتوحة" };
const CLOSED: Chip = { id: "closed", label: "مغلقة" };
const WAITING: Chip = { id: "waiting", label: "بانتظار الرد" };
const ARCHIVED: Chip = { id: "archived", label: "الأرشيف" };
const APPEALS: Chip = { id: "appeals", label: "الاعتراضات" };

interface ChipsFor {
  isStaff: boolean;
  canBanned: boolean;
  hasWorkflow: boolean;
}

/**
 * canBanned has an effect for staff only. Others aren't offered the unassigned, escalated, banned
 * or delegated chips, even with the workflow.
 */
export function ticketChips({ isStaff, canBanned, hasWorkflow }: ChipsFor): Chip[] {
  if (!isStaff) return [ALL, OPEN, CLOSED, ...(hasWorkflow ? [WAITING, ARCHIVED, APPEALS] : [])];
  return [
    { ...ALL, counted: true },
    { id: "unassigned", label: "غير مستلمة", counted: true },
    { ...OPEN, counted: true },
    { id: "escalated", label: "مُصعّدة", counted: true },
    { ...CLOSED, counted: true },
    ...(canBanned ? [{ id: "banned", label: "المحظورون" } as const] : []),
    ...(hasWorkflow ? [WAITING, { id: "delegated", label: "محوّلة أو مكلّفة" } as const, ARCHIVED, APPEALS] : []),
  ];
}

export const pickTickets = (tickets: readonly Ticket[], filter: TicketFilter): Ticket[] =>
  tickets.filter(PICKS[filter] ?? (() => true));

/**
 * A missing owner_name joins as an empty string, so it adds no "undefined" that a search could
 * find.
 */
const ticketsLike = searchOf(({ subject, number, owner_name }: Ticket) => [subject, number, owner_name].join(" "));

/** Those that a list shows for what is typed. */
export const findTickets = (tickets: readonly Ticket[], filter: TicketFilter, search: string): Ticket[] =>
  pickTickets(tickets, filter).filter(ticketsLike(search));

/** A ticket that the list lacks is asked for by its number. */
export function numberSearched(search: string): string {
  // The prefix is compared after searchText has evened out the input: "zv-1041 " becomes "ZV-1041"
  // and is asked for, while "1041" gives an empty string.
  const wanted = searchText(search);
  return wanted.startsWith("ZV-") ? wanted : "";
}

/** What the server is asked for a list. */
export function listQuery(filter: TicketFilter, number: string): string {
  // Chips that only filter on the device find no view and add nothing to the request. "delegated"
  // with no number gives "/tickets?number=&view=delegated".
  const view = WORKFLOW_VIEWS.find((one) => one === filter);
  return [
    `/tickets?number=${encodeURIComponent(number)}`,
    ...(filter === "banned" ? ["banned=1"] : []),
    ...(view ? [`view=${view}`] : []),
  ].join("&");
}
