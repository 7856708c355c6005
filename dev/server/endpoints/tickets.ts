import { type Endpoints, refuse } from "../call";
import { newChat, newMember } from "../state";

export const endpoints: Endpoints = {
  "GET /tickets": ({ desk: { state }, me, text }) => {
    const isStaff = me.role !== "member";
    const visible = state.tickets.filter(({ owner }) => isStaff || owner === me.id);
    if (!text("id")) return { tickets: visible, canBanned: isStaff };
    const ticket = visible.find(({ id }) => id === text("id"));
    return ticket ? { ticket, events: [], participants: [] } : refuse(404, "هذه التذكرة غير موجودة.", "not-found");
  },

  "POST /tickets create": ({ desk, me, text }) => {
    const subject = text("subject").trim() || refuse(400, "اكتب عنوان التذكرة.", "bad-subject");
    const ticket = {
      id: desk.newId(),
      number: `ZV-${1042 + desk.state.tickets.length}`,
      subject,
      category: text("category"),
      status: "open" as const,
      priority: "normal" as const,
      owner: me.id,
      owner_name: me.name,
      created_at: desk.now(),
    };
    desk.state.tickets.unshift(ticket);
    const staff = [...desk.state.accounts.values()].filter(({ role }) => role !== "member");
    const members = new Map([me, ...staff].map(({ id }) => [id, newMember()]));
    desk.state.chats.set(`ticket:${ticket.id}`, newChat("ticket", ticket.id, members));
    return ticket;
  },
};
