/*
 * Keeps support tickets in a list that belongs to the server's state, and opens a chat beside each
 * one. The two are tied together only by the chat's key, `ticket:` and the ticket's id, so both
 * must be stored under the same id. Who may read a ticket is decided on each request: its owner,
 * or an account with the "tickets" right.
 */
import type { Ticket } from "../../../src/core/records";
import { type Endpoints, refuse, type Sentence } from "../call";
import type { Family, Town } from "../families";
import { accountOf } from "../people";
import { idOf } from "../seed/people";
import { may } from "../staff";
import { type Account, newChat, newMember, newMessage, records, type State } from "../state";

const MINUTE_MS = 60_000;

interface OwnedTicket extends Ticket {
  owner: string;
}

/** the newest first */
const tickets = records<State, OwnedTicket[]>(() => []);

export function seed({ state, now }: Town): void {
  // `map` gives an array of unknown length, so the cast tells the compiler that there are exactly
  // two accounts.
  const [sara, zaid] = ["sara", "zaid"].map((username) => accountOf(state, idOf(username))) as [Account, Account];
  const id = "5a7a0000-0000-4000-8000-000000001041";
  // 48 hours of 60 minutes, so the ticket is two days old and its answer comes 40 minutes after
  // that.
  const at = now - 48 * 60 * MINUTE_MS;
  const chat = newChat("ticket", id, new Map([sara, zaid].map((member) => [member.id, newMember()])));
  chat.messages = [
    { ...newMessage(`${id}-1`, sara.id, at), text: "الإشعارات تصلني متأخرة على هاتفي الجديد." },
    { ...newMessage(`${id}-2`, zaid.id, at + 40 * MINUTE_MS), text: "أهلاً سارة، هل توفير الطاقة مفعّل؟" },
  ];
  state.chats.set(`ticket:${id}`, chat);
  tickets(state).push({
    id,
    number: "ZV-1041",
    subject: "إشعارات متأخرة",
    category: "notifications",
    status: "open",
    priority: "normal",
    owner: sara.id,
    owner_name: sara.name,
    assigned: zaid.id,
    assigned_name: zaid.name,
    created_at: at,
  });
}

export const overview: Family["overview"] = ({ desk }) => ({
  summary: { tickets: tickets(desk.state).filter(({ status }) => status === "open").length },
});

export const endpoints: Endpoints = {
  "GET /tickets": ({ desk, me, text }) => {
    const isStaff = may({ desk, me }, "tickets");
    // One filter serves both the list and the single ticket, so a stranger who names an id gets
    // the same 404 as for one that doesn't exist.
    const visible = tickets(desk.state).filter(({ owner }) => isStaff || owner === me.id);
    if (!text("id")) return { tickets: visible, canBanned: may({ desk, me }, "tickets.banned") };
    const ticket = visible.find(({ id }) => id === text("id"));
    return ticket ? { ticket, events: [], participants: [] } : refuse(404, "هذه التذكرة غير موجودة.", "not-found");
  },

  "POST /tickets create": ({ desk, me, text }) => {
    const subject = text("subject").trim() || refuse(400, "اكتب عنوان التذكرة.", "bad-subject");
    const ticket: OwnedTicket = {
      id: desk.newId(),
      number: `ZV-${1042 + tickets(desk.state).length}`,
      subject,
      category: text("category"),
      status: "open",
      priority: "normal",
      owner: me.id,
      owner_name: me.name,
      created_at: desk.now(),
    };
    // Added after its number is made, because that number counts the tickets already here, and at
    // the front to keep the newest first.
    tickets(desk.state).unshift(ticket);
    const staff = [...desk.state.accounts.values()].filter((account) => may({ desk, me: account }, "tickets"));
    // Keyed by id, so a writer who is also on the staff gets one place. Staff who gain the right
    // later aren't added here.
    const members = new Map([me, ...staff].map(({ id }) => [id, newMember()]));
    desk.state.chats.set(`ticket:${ticket.id}`, newChat("ticket", ticket.id, members));
    return ticket;
  },
};

export const sentences: Sentence[] = [
  ["اكتب عنوان التذكرة.", "Enter the ticket's subject.", "Talebin konusunu yaz."],
  ["هذه التذكرة غير موجودة.", "This ticket doesn't exist.", "Böyle bir talep yok."],
];
