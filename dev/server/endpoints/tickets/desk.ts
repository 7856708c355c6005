import type { StaffPerson } from "../../../../src/admin/support/records";
import type { Release, Ticket } from "../../../../src/core/records";
import { staffRoleTitle } from "../../../../src/people/badges/staff";
import { type Call, refuse } from "../../call";
import { addMessage } from "../../chats";
import { DAY_MS } from "../../spans";
import { may } from "../../staff";
import { type Account, newChat, newMember, records, type State } from "../../state";

// A ticket as the desk keeps it, and who may do what with it.

const APPEAL_DAYS = 30;

export interface TicketRecord extends Ticket {
  owner: string;
  /** Written, but not sent: only its writer knows of it. */
  isDraft?: boolean;
  /** what the first message will say */
  description: string;
  participants: Set<string>;
  log: LoggedDeed[];
  /** The member of the staff whom it is about never sees it. */
  about?: string;
  /** its archive is being written until then */
  archivedAt?: number;
  closed?: { by: string; at: number };
  waitingFor?: "user" | "staff";
  appeal?: "pending" | "accepted" | "rejected";
  delegations: Delegation[];
  /** a build of the app for its owner alone */
  recovery?: { release: Release; reason: string; expiresAt: number; isApproved: boolean };
}

interface LoggedDeed {
  id: string;
  action: string;
  /** empty: the system */
  actor: string;
  at: number;
  detail: string;
}

export interface Delegation {
  id: string;
  to: string;
  by: string;
  instruction: string;
  at: number;
  endedAt?: number;
}

type Asking = Pick<Call, "desk" | "me">;

/** the newest first */
export const tickets = records<State, TicketRecord[]>(() => []);

export const newTicket = (ticket: Partial<TicketRecord> & Pick<TicketRecord, "id" | "number" | "owner">) => ({
  subject: "",
  status: "open" as const,
  priority: "normal" as const,
  created_at: 0,
  description: "",
  participants: new Set<string>(),
  log: [],
  delegations: [],
  ...ticket,
});

const isOnStaff = ({ role, staffIdentity }: Account) => role !== "member" || Boolean(staffIdentity);

/** A task ends with its employee's place on the staff. */
const isDelegate = ({ delegations }: TicketRecord, account: Account) =>
  isOnStaff(account) && delegations.some(({ to, endedAt }) => to === account.id && !endedAt);

const isBanned = ({ desk }: Asking, { owner }: TicketRecord) => Boolean(desk.state.accounts.get(owner)?.banned);

/** Reads it as one of the staff. */
export const readsAsStaff = (call: Asking, ticket: TicketRecord) =>
  !ticket.isDraft && ticket.about !== call.me.id && may(call, isBanned(call, ticket) ? "tickets.banned" : "tickets");

export const sees = (call: Asking, ticket: TicketRecord): boolean =>
  ticket.owner === call.me.id ||
  readsAsStaff(call, ticket) ||
  (!ticket.isDraft && (ticket.participants.has(call.me.id) || isDelegate(ticket, call.me)));

/** Leads it: whoever follows it, whoever is asked to, and those who give tickets out. */
export const leads = (call: Asking, ticket: TicketRecord): boolean =>
  isDelegate(ticket, call.me) ||
  (readsAsStaff(call, ticket) && (may(call, "tickets.assign") || ticket.assigned === call.me.id));

export const assigns = (call: Asking, ticket: TicketRecord): boolean =>
  readsAsStaff(call, ticket) && may(call, "tickets.assign");

/** The ticket that a request names. Whoever sees it has a place in its chat, and nobody else. */
export function ticketOf(call: Call, id = call.text("id")): TicketRecord {
  const ticket = tickets(call.desk.state).find((one) => one.id === id && !one.isDraft);
  const members = call.desk.state.chats.get(`ticket:${id}`)?.members;
  if (ticket && sees(call, ticket)) {
    if (members && !members.has(call.me.id)) members.set(call.me.id, newMember());
    return ticket;
  }
  members?.delete(call.me.id);
  return refuse(404, "هذه التذكرة غير موجودة.", "not-found");
}

export function note({ desk, me }: Asking, ticket: TicketRecord, action: string, detail = ""): void {
  ticket.log.push({ id: desk.newId(), action, actor: me.id, at: desk.now(), detail });
}

/** Its chat takes messages only while it is open. */
export function setStatus({ desk }: Pick<Asking, "desk">, ticket: TicketRecord, status: Ticket["status"]): void {
  ticket.status = status;
  const chat = desk.state.chats.get(`ticket:${ticket.id}`);
  if (!chat) return;
  if (status === "open") delete chat.isClosed;
  else chat.isClosed = true;
}

export const appealDeadline = ({ closed }: TicketRecord) => (closed ? closed.at + APPEAL_DAYS * DAY_MS : 0);

/** By user name or staff number. */
export function findEmployee({ desk }: Pick<Asking, "desk">, name: string): Account {
  const wanted = name.trim().replace(/^@/, "");
  const found = [...desk.state.accounts.values()].find(
    ({ username, staffIdentity }) =>
      username === wanted.toLowerCase() || staffIdentity?.staffCode === wanted.toUpperCase(),
  );
  return found && isOnStaff(found) ? found : refuse(404, "لا موظف بهذا الاسم أو الرقم.", "not-found");
}

/** Somebody of the staff, as tickets name them. */
export function staffPerson({ desk }: Pick<Asking, "desk">, id: string): StaffPerson {
  const { name, staffIdentity } = desk.state.accounts.get(id) ?? { name: "حساب محذوف" };
  const [role] = staffIdentity?.roles ?? [];
  return { name, roleLabel: role && (role.label ?? staffRoleTitle(role.id)), staffCode: staffIdentity?.staffCode };
}

/** As its readers get it. */
export const shown = ({ desk }: Pick<Call, "desk">, record: TicketRecord): Ticket => {
  const { id, number, subject, status, category, priority, escalated, rating, rating_note, created_at } = record;
  const { assigned, owner, owner_name } = record;
  const assigned_name = assigned && desk.state.accounts.get(assigned)?.name;
  const said = { category, priority, escalated, rating, rating_note, created_at };
  return { id, number, subject, status, owner, owner_name, assigned, assigned_name, ...said };
};

/** What somebody may do with a ticket, in the order of their keys. */
export function toolsOf(call: Call, ticket: TicketRecord): string[] {
  const isLead = leads(call, ticket);
  if (ticket.status === "closing") return [];
  if (ticket.status === "closed") return isLead && ticket.appeal !== "pending" ? ["reopen"] : [];
  const claims = !ticket.assigned && readsAsStaff(call, ticket) ? ["claim"] : [];
  const more = ["transfer", "participant-add", "participant-remove", "priority", "escalate", "close"];
  return [...claims, ...(isLead ? more : [])];
}

/** The chat of a new ticket: its writer, and the staff who hear of it. */
export function openChat(call: Call, ticket: TicketRecord): void {
  const { desk, me } = call;
  const staff = [...desk.state.accounts.values()].filter((account) => readsAsStaff({ desk, me: account }, ticket));
  const known = desk.state.chats.get(`ticket:${ticket.id}`);
  const chat = known ?? newChat("ticket", ticket.id, new Map());
  for (const { id } of [me, ...staff]) if (!chat.members.has(id)) chat.members.set(id, newMember());
  desk.state.chats.set(`ticket:${ticket.id}`, chat);
  if (ticket.description) addMessage(desk, chat, me.id, { text: ticket.description });
}

export const nextNumber = ({ desk }: Pick<Call, "desk">) =>
  `ZV-${1 + Number(tickets(desk.state)[0]?.number.slice(3) ?? 1_000)}`;
