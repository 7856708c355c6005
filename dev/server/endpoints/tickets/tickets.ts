/*
 * Answers the requests about support tickets: listing, reading, opening, handling, rating and
 * downloading them. A request that names a ticket goes through `ticketOf`, which refuses whoever
 * may not see it, and the staff's tools go through `ticketFor`, which also checks that the tool is
 * on offer at this moment. Handlers change the stored record directly and then add to its log with
 * `note`. Closing takes two steps: the handler sets "closing", and `due` later makes it "closed",
 * which rating, reopening and the PDF wait for.
 */
import type { TicketAnswer, TicketsAnswer } from "../../../../src/admin/support/records";
import { Bytes, type Call, type Endpoints, refuse, type Sentence } from "../../call";
import type { Family } from "../../families";
import { findPerson } from "../../people";
import { forbid, may } from "../../staff";
import { archiveOf } from "./archive";
import {
  findEmployee,
  newTicket,
  nextNumber,
  note,
  openChat,
  readsAsStaff,
  sees,
  setStatus,
  shown,
  staffPerson,
  type TicketRecord,
  ticketOf,
  tickets,
  toolsOf,
} from "./desk";
import { delegationsOf, workflowOf } from "./workflow";

/**
 * How long a ticket stays "closing" before `due` may finish it.
 */
const ARCHIVE_MS = 4_000;
const MOST_LISTED = 300;
const PRIORITIES = ["low", "normal", "high", "urgent"] as const;

/**
 * The filters that a list can be asked for by name. A ticket counts as delegated even after its
 * delegations have ended, or if it was ever transferred.
 */
const VIEWS: Record<string, (ticket: TicketRecord) => boolean> = {
  waiting: ({ status, waitingFor }) => status === "open" && Boolean(waitingFor),
  delegated: ({ delegations, log }) => delegations.length > 0 || log.some(({ action }) => action === "transfer"),
  archived: ({ status }) => status === "closed",
  appeals: ({ appeal }) => Boolean(appeal),
};

export const overview: Family["overview"] = ({ desk }) => ({
  summary: { tickets: tickets(desk.state).filter(({ isDraft, status }) => !isDraft && status !== "closed").length },
});

/** What was closed is archived a moment later. Who may no longer see a ticket has no place in its chat, either. */
export const due: Family["due"] = (desk) => {
  for (const ticket of tickets(desk.state)) {
    // A ticket closed at 10,000 has `archivedAt` 14,000, so the first run at or after that time
    // closes it.
    if (ticket.status === "closing" && (ticket.archivedAt ?? 0) <= desk.now()) setStatus({ desk }, ticket, "closed");
    const members = desk.state.chats.get(`ticket:${ticket.id}`)?.members;
    // Deleting from a Map while walking its keys is allowed: the walk goes on with those that
    // remain. Accounts that no longer exist lose their place too.
    for (const id of members?.keys() ?? []) {
      const me = desk.state.accounts.get(id);
      if (!me || !sees({ desk, me }, ticket)) members?.delete(id);
    }
  }
};

function listed(call: Call): TicketsAnswer {
  const { desk, me, text } = call;
  const canBanned = may(call, "tickets.banned");
  const wantsBanned = text("banned") === "1";
  if (wantsBanned && !canBanned) forbid();
  const isOfBanned = ({ owner }: TicketRecord) => Boolean(desk.state.accounts.get(owner)?.banned);
  // A view that isn't known, or none at all, filters nothing out.
  const isWanted = VIEWS[text("view")] ?? (() => true);
  // Tickets of banned owners and all others are never mixed: a request gets one kind or the other.
  // So a banned person who lists their own tickets without `banned` doesn't find them, though
  // `sees` would let them.
  const found = tickets(desk.state).filter(
    (ticket) =>
      !ticket.isDraft &&
      isOfBanned(ticket) === wantsBanned &&
      sees({ desk, me }, ticket) &&
      ticket.number.startsWith(text("number")) &&
      isWanted(ticket),
  );
  return { tickets: found.slice(0, MOST_LISTED).map((ticket) => shown(call, ticket)), canBanned };
}

/**
 * The full answer for one ticket, with names looked up at the time of reading.
 */
function whole(call: Call, record: TicketRecord): TicketAnswer {
  const { desk } = call;
  // A participant whose account is gone is left out, while the record keeps the id.
  const participants = [...record.participants].flatMap((id) => {
    const account = desk.state.accounts.get(id);
    return account ? [{ user_id: id, name: account.name, username: account.username ?? "" }] : [];
  });
  const events = record.log.map(({ id, action, actor, at, detail }) => {
    const account = desk.state.accounts.get(actor);
    // An empty actor is the system and gets no name. An actor whose account is gone gets the
    // substitute name from `staffPerson`.
    const { name, roleLabel, staffCode } = actor ? staffPerson(call, actor) : {};
    const staff = { actorRoleLabel: roleLabel, actorStaffCode: staffCode, staffIdentity: account?.staffIdentity };
    return { id, action, actor_name: name, ...staff, created_at: at, detail };
  });
  // Spreading `false` adds nothing, so without the feature both workflow fields are absent rather
  // than empty.
  return {
    ticket: shown(call, record),
    events,
    participants,
    assignedIdentity: desk.state.accounts.get(record.assigned ?? "")?.staffIdentity,
    ...(desk.state.settings.features.ticketWorkflowV2 && {
      workflow: workflowOf(call, record),
      delegations: delegationsOf(call, record),
    }),
  };
}

/**
 * Gives the ticket only if `toolsOf` offers this tool to the caller. The checks after that merely
 * choose the refusal, so their order matters: claiming a ticket that is both assigned and closing
 * is answered with "taken". Whatever is left is a missing right.
 */
function ticketFor(call: Call, tool: string): TicketRecord {
  const ticket = ticketOf(call);
  if (toolsOf(call, ticket).includes(tool)) return ticket;
  if (tool === "claim" && ticket.assigned) refuse(409, "استلم موظف آخر هذه التذكرة.", "taken");
  if (ticket.status === "closing") refuse(409, "التذكرة قيد الإغلاق.", "closing");
  return forbid();
}

/**
 * The trimmed reason must have 3 to 500 characters; longer ones get the same refusal as shorter
 * ones.
 */
function reasonOf({ text }: Call): string {
  const reason = text("reason").trim();
  return reason.length >= 3 && reason.length <= 500 ? reason : refuse(400, "اكتب السبب في 3 أحرف على الأقل.", "bad");
}

export const endpoints: Endpoints = {
  "GET /tickets": (call) => (call.text("id") ? whole(call, ticketOf(call)) : listed(call)),

  "POST /tickets create": (call) => {
    const { desk, me, text } = call;
    const subject = text("subject").trim();
    if (subject.length < 3 || subject.length > 100) refuse(400, "اكتب عنوان التذكرة.", "bad-subject");
    const ticket = newTicket({ id: desk.newId(), number: nextNumber(call), owner: me.id });
    Object.assign(ticket, { subject, category: text("category"), owner_name: me.name, created_at: desk.now() });
    // `nextNumber` adds one to the number of the first ticket in the list, so the new one must go
    // to the front: after ZV-1047 comes ZV-1048. Added at the end, it would leave the next ticket
    // with the same number.
    tickets(desk.state).unshift(ticket);
    openChat(call, ticket);
    note(call, ticket, "create");
    return shown(call, ticket);
  },

  "POST /tickets claim": (call) => {
    const ticket = ticketFor(call, "claim");
    ticket.assigned = call.me.id;
    note(call, ticket, "claim");
  },

  "POST /tickets transfer": (call) => {
    const ticket = ticketFor(call, "transfer");
    const employee = findEmployee(call, call.text("username"));
    // The right is checked as if the employee were asking. It fails for a ticket that is about
    // them, and for a banned owner's ticket if they may not read those.
    if (!readsAsStaff({ ...call, me: employee }, ticket)) refuse(409, "هذا الموظف لا يستلم هذه التذكرة.", "no-right");
    ticket.assigned = employee.id;
    note(call, ticket, "transfer", employee.name);
  },

  "POST /tickets participant-add": (call) => {
    const ticket = ticketFor(call, "participant-add");
    const person = findPerson(call.desk.state, call.text("username").trim().replace(/^@/, ""));
    // The person whom the ticket is about is answered like an unknown name.
    if (!person || person.banned || person.id === ticket.about) return refuse(404, "لا أحد بهذا الاسم.", "not-found");
    ticket.participants.add(person.id);
    note(call, ticket, "participant-add", person.name);
  },

  "POST /tickets participant-remove": (call) => {
    const ticket = ticketFor(call, "participant-remove");
    const person = findPerson(call.desk.state, call.text("username").trim().replace(/^@/, ""));
    // `delete` tells whether the person was there, so one call both checks and removes.
    if (!person || !ticket.participants.delete(person.id))
      return refuse(404, "هذا الشخص ليس من المشاركين.", "not-found");
    // Asked after the removal, since the person may still see the ticket as its owner, as staff or
    // through a delegation. Only without any of these do they lose their place in the chat.
    if (!sees({ ...call, me: person }, ticket))
      call.desk.state.chats.get(`ticket:${ticket.id}`)?.members.delete(person.id);
    note(call, ticket, "participant-remove", person.name);
  },

  "POST /tickets priority": (call) => {
    const ticket = ticketFor(call, "priority");
    // Looking the word up in the list, rather than storing what was sent, keeps unknown priorities
    // out of the record.
    const priority = PRIORITIES.find((one) => one === call.text("priority"));
    ticket.priority = priority ?? refuse(400, "هذه الأولوية غير معروفة.", "bad");
    note(call, ticket, "priority", ticket.priority);
  },

  "POST /tickets escalate": (call) => {
    const ticket = ticketFor(call, "escalate");
    const reason = reasonOf(call);
    ticket.escalated = true;
    note(call, ticket, "escalate", reason);
  },

  "POST /tickets close": (call) => {
    const ticket = ticketFor(call, "close");
    const now = call.desk.now();
    ticket.closed = { by: call.me.id, at: now };
    ticket.archivedAt = now + ARCHIVE_MS;
    // An old appeal or a pending answer doesn't outlive the closing. A "pending" appeal left here
    // would also keep `toolsOf` from offering "reopen".
    delete ticket.appeal;
    delete ticket.waitingFor;
    // This also closes the chat to new messages, before the ticket itself counts as closed.
    setStatus(call, ticket, "closing");
    // Unlike escalating and reopening, closing needs no reason, so this may be empty.
    note(call, ticket, "close", call.text("reason").trim());
  },

  "POST /tickets reopen": (call) => {
    const ticket = ticketFor(call, "reopen");
    const reason = reasonOf(call);
    setStatus(call, ticket, "open");
    note(call, ticket, "reopen", reason);
  },

  "POST /tickets rate": (call) => {
    // Not through `ticketFor`: rating belongs to the owner, who needn't lead the ticket, and it
    // isn't among the tools.
    const ticket = ticketOf(call);
    const rating = call.number("rating");
    if (ticket.owner !== call.me.id || ticket.status !== "closed") forbid();
    // Reopening doesn't clear the rating, so a ticket is rated once even if it is closed again.
    if (ticket.rating) refuse(409, "قيّمت هذه التذكرة من قبل.", "rated");
    if (![1, 2, 3, 4, 5].includes(rating)) refuse(400, "اختر من نجمة إلى خمس.", "bad");
    ticket.rating = rating;
    ticket.rating_note = call.text("note").trim().slice(0, 500);
    note(call, ticket, "rate");
  },

  "GET /ticket-pdf/*": (call) => {
    // The id comes from the path here, but the same check applies as for reading the ticket.
    const ticket = ticketOf(call, call.rest);
    // "closing" is refused as well, so the file is ready only after `due` has run.
    if (ticket.status !== "closed") refuse(409, "يُحفظ الأرشيف بعد إغلاق التذكرة.", "open");
    const chat = call.desk.state.chats.get(`ticket:${ticket.id}`);
    return new Bytes(archiveOf(ticket, chat?.messages ?? []), "application/pdf");
  },
};

/**
 * Each row starts with the exact words of a refusal in the handlers above or in the desk's
 * functions, so a change to one must be made in the other.
 */
export const sentences: Sentence[] = [
  ["اختر من نجمة إلى خمس.", "Choose one to five stars.", "Bir ile beş yıldız arasında seç."],
  ["استلم موظف آخر هذه التذكرة.", "Somebody else has taken this ticket.", "Bu talebi başka biri üstlendi."],
  ["اكتب السبب في 3 أحرف على الأقل.", "Enter a reason of at least 3 letters.", "En az 3 harflik bir neden yaz."],
  ["اكتب عنوان التذكرة.", "Enter the ticket's subject.", "Talebin konusunu yaz."],
  ["التذكرة قيد الإغلاق.", "This ticket is being closed.", "Bu talep kapatılıyor."],
  ["قيّمت هذه التذكرة من قبل.", "You have already rated this ticket.", "Bu talebi zaten değerlendirdin."],
  ["لا أحد بهذا الاسم.", "There is nobody with this name.", "Bu adda kimse yok."],
  ["لا موظف بهذا الاسم أو الرقم.", "No staff member has this name or number.", "Bu ad veya numarada çalışan yok."],
  ["هذا الشخص ليس من المشاركين.", "This person isn't a participant.", "Bu kişi katılımcı değil."],
  ["هذا الموظف لا يستلم هذه التذكرة.", "This staff member can't take this ticket.", "Bu çalışan bu talebi alamaz."],
  ["هذه الأولوية غير معروفة.", "This priority isn't known.", "Bu öncelik bilinmiyor."],
  ["هذه التذكرة غير موجودة.", "This ticket doesn't exist.", "Böyle bir talep yok."],
  [
    "يُحفظ الأرشيف بعد إغلاق التذكرة.",
    "The archive is written when the ticket is closed.",
    "Arşiv talep kapanınca yazılır.",
  ],
];
