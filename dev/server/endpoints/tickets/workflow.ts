/*
 * Serves the steps of a ticket that go beyond its conversation: drafting, sending, appeals,
 * delegations, waiting and the lending of a release. A draft is stored together with its own chat,
 * collects files aimed at that chat, and becomes a real ticket on submit. After that, workflowOf
 * works out from the ticket, the caller and the clock what this person may do, and allowed asks it
 * again before an action changes anything, so what is shown and what is enforced can't drift
 * apart. Input is checked before the ticket is touched, and note comes after the change it
 * reports.
 */
import type { TicketDelegation, TicketWorkflow, WorkflowConfig } from "../../../../src/admin/support/records";
import { type Call, type Endpoints, refuse, type Sentence } from "../../call";
import { addMessage } from "../../chats";
import { accountOf } from "../../people";
import { DAY_MS } from "../../spans";
import { forbid, may } from "../../staff";
import { newChat, newMember } from "../../state";
import { lentReleases, releaseFor } from "../admin/releases";
import {
  appealDeadline,
  assigns,
  findEmployee,
  leads,
  newTicket,
  nextNumber,
  note,
  openChat,
  readsAsStaff,
  setStatus,
  shown,
  staffPerson,
  type TicketRecord,
  ticketOf,
  tickets,
  toolsOf,
} from "./desk";

/**
 * 1,024 × 1,024 bytes, so a limit of 12 * MB is 12,582,912 bytes.
 */
const MB = 1_048_576;
/**
 * Counted from the request for a recovery, not from its approval: what is approved on day 10 lasts
 * 4 more days.
 */
const FIX_DAYS = 14;

/**
 * Goes to the client as it stands, and the server reads the same object: the draft uses the forms
 * to find required answers and their labels, submit uses maxAttachments. The type makes these
 * three parts mandatory, so neither has to handle their absence.
 */
const CONFIG: WorkflowConfig & Required<Pick<WorkflowConfig, "forms" | "attachmentRules" | "maxAttachments">> = {
  forms: {
    technical: [
      {
        id: "area",
        label: "أين يظهر الخلل؟",
        type: "select",
        required: true,
        options: [
          ["chats", "المحادثات"],
          ["calls", "المكالمات"],
          ["games", "الألعاب"],
          ["else", "مكان آخر"],
        ],
      },
      { id: "since", label: "منذ متى؟", type: "date" },
      { id: "steps", label: "كيف يتكرر الخلل؟", type: "textarea", max: 500 },
    ],
    payment: [{ id: "receipt", label: "رقم العملية", type: "text", required: true, min: 4, max: 40 }],
    abuse: [{ id: "who", label: "اسم المستخدم المسيء", type: "text", required: true }],
  },
  attachmentRules: [
    { pattern: "^image/", max: 12 * MB, label: "صورة" },
    { pattern: "^video/", max: 60 * MB, label: "فيديو" },
    { pattern: "^audio/", max: 20 * MB, label: "صوت" },
    { pattern: "^(application/pdf|text/plain)$", max: 15 * MB, label: "مستند" },
  ],
  maxAttachments: 10,
};

/**
 * Nothing here is stored. Each call derives the flags afresh, so a right can lapse by time alone,
 * without any change to the ticket.
 */
export function workflowOf(call: Call, ticket: TicketRecord): TicketWorkflow {
  const { desk, me } = call;
  const { status, waitingFor, closed, appeal, recovery } = ticket;
  const isOpen = status === "open";
  const isOwner = ticket.owner === me.id;
  const isStaff = readsAsStaff(call, ticket);
  // The deadline itself is already too late, as in appealedBy, which refuses from that same moment
  // on.
  const isInTime = status === "closed" && desk.now() < appealDeadline(ticket);
  // Only the owner gets the release itself, and only between approval and expiry. Staff follow its
  // progress through recoveryStatus instead.
  const isOffered = recovery?.isApproved && recovery.expiresAt > desk.now() && isOwner;
  // Two people are kept out of deciding an appeal whatever their rank: the ticket's owner and
  // whoever closed it. A recovery has three states here: absent, requested (isApproved is false)
  // and approved. The strict comparison with false keeps an absent one from looking like a
  // request, and an approved one from being approved twice.
  return {
    allowedActions: toolsOf(call, ticket),
    waitingFor: isOpen ? waitingFor : undefined,
    appealDeadline: status === "closed" && closed ? appealDeadline(ticket) : undefined,
    appealStatus: appeal,
    canAppeal: isOwner && isInTime && !appeal,
    canDecideAppeal: assigns(call, ticket) && !isOwner && appeal === "pending" && closed?.by !== me.id,
    canDelegate: isOpen && assigns(call, ticket),
    canSetWaiting: isOpen && leads(call, ticket),
    canRequestRecovery: isOpen && leads(call, ticket) && !recovery,
    canApproveRecovery: isStaff && may(call, "releases") && recovery?.isApproved === false,
    canRevokeRecovery: isStaff && may(call, "releases") && Boolean(recovery),
    recoveryStatus:
      recovery && isStaff
        ? {
            version: recovery.release.version,
            state: recovery.isApproved ? "approved" : "requested",
            expiresAt: recovery.expiresAt,
          }
        : undefined,
    recovery: isOffered ? { ...recovery.release, reason: recovery.reason } : undefined,
  };
}

/** The owner doesn't learn who works for whom. */
export const delegationsOf = (call: Call, ticket: TicketRecord): TicketDelegation[] =>
  (leads(call, ticket) || readsAsStaff(call, ticket) ? ticket.delegations : []).map(
    ({ id, to, by, instruction, at, endedAt }) => ({
      id,
      assignee: staffPerson(call, to),
      assignedBy: staffPerson(call, by),
      instruction,
      createdAt: at,
      revokedAt: endedAt,
    }),
  );

/**
 * Finds the ticket that the request names and hands it over only if the named flag holds for this
 * caller. A new action needs its flag in workflowOf first. Flags left undefined count as a
 * refusal.
 */
function allowed(call: Call, right: keyof TicketWorkflow): TicketRecord {
  const ticket = ticketOf(call);
  return workflowOf(call, ticket)[right] ? ticket : forbid();
}

/**
 * Both bounds are inclusive and apply after trimming: with a least length of 3, "  ab  " counts as
 * 2 and is refused. The trimmed text is what callers store.
 */
function written({ text }: Call, field: string, least: number, most: number): string {
  const words = text(field).trim();
  if (words.length >= least && words.length <= most) return words;
  return refuse(400, "أحد الحقول أقصر أو أطول من اللازم.", "bad");
}

/** A draft of one's own. What was sent already counts too: the answer may not have arrived. */
function draftOf({ desk, me, text }: Call): TicketRecord {
  // The owner is part of the search, so somebody else's ticket gets the same 404 as one that
  // doesn't exist.
  const found = tickets(desk.state).find(({ id, owner }) => id === text("id") && owner === me.id);
  return found ?? refuse(404, "لم تعد هذه المسودة موجودة.", "not-found");
}

/** What an appeal is about: one's own ticket, closed not long ago. */
function appealedBy({ desk, me }: Call, number: string): TicketRecord {
  // The number may be typed in small letters. Only the caller's own tickets are searched.
  const found = tickets(desk.state).find((one) => one.number === number.toUpperCase() && one.owner === me.id);
  // A number that wasn't found has no status either, so this one check covers both a missing
  // ticket and one that isn't closed.
  if (found?.status !== "closed") return refuse(404, "لا تذكرة مغلقة لك بهذا الرقم.", "not-found");
  if (desk.now() >= appealDeadline(found)) refuse(409, "انتهت مهلة الاعتراض على هذه التذكرة.", "late");
  return found;
}

export const endpoints: Endpoints = {
  "GET /ticket-workflow": () => CONFIG,

  "POST /ticket-workflow draft": (call) => {
    const { desk, me, text, field } = call;
    const category = text("kind");
    const subject = written(call, "subject", 3, 100);
    const description = written(call, "description", 10, 4_000);
    // Without any answers this is an empty object, which passes only if the category's form
    // requires nothing.
    const given = (field("fields") ?? {}) as Record<string, string>;
    // A category without a form asks no extra questions.
    const asked = CONFIG.forms[category] ?? [];
    // An empty answer counts as none.
    if (asked.some(({ id, required }) => required && !given[id]))
      refuse(400, "أحد الحقول أقصر أو أطول من اللازم.", "bad");
    // Turns the answers into lines below the description, in the form's order. A choice is written
    // with its label: "calls" for the area gives the question followed by "المكالمات". A value
    // that matches no option is kept as sent, and unanswered questions leave no line.
    const said = asked.flatMap(({ id, label, options }) => {
      const value = options?.find(([one]) => one === given[id])?.[1] ?? given[id];
      return value ? [`${label} ${value}`] : [];
    });
    const ticket: TicketRecord = newTicket({
      id: desk.newId(),
      number: nextNumber(call),
      owner: me.id,
      owner_name: text("displayName").trim() || me.name,
      subject,
      category,
      description: [description, ...said].join("\n"),
      isDraft: true,
    });
    // Remembers whom the ticket concerns; delegate later refuses to hand it to that person.
    if (category === "staff_misconduct") ticket.about = findEmployee(call, text("reportedStaff")).id;
    // Whoever decided doesn't judge the decision.
    if (category === "ticket_appeal") ticket.about = appealedBy(call, text("previousTicket").trim()).closed?.by;
    // Newest first. The lookups above can still refuse, so the draft enters the list only after
    // them and a refusal leaves no half-made ticket there.
    tickets(desk.state).unshift(ticket);
    // The chat exists from the draft on, with the owner as its only member, under the same key
    // that attachments carry as their target.
    desk.state.chats.set(`ticket:${ticket.id}`, newChat("ticket", ticket.id, new Map([[me.id, newMember()]])));
    return { id: ticket.id, number: ticket.number };
  },

  "POST /ticket-workflow submit": (call) => {
    const { desk, me, field } = call;
    const ticket = draftOf(call);
    // Sending twice is harmless: the second request gets the ticket back, and the attachments
    // aren't posted again.
    if (!ticket.isDraft) return { ticket: shown(call, ticket) };
    const ids = (field("attachmentIds") ?? []) as string[];
    const files = ids.map((id) => desk.state.files.get(id));
    // An unknown id yields no file and fails the owner check too. A file must be the caller's own
    // and uploaded for this very ticket, not for another chat.
    if (files.some((file) => file?.owner !== me.id || file.target !== `ticket:${ticket.id}`))
      refuse(404, "لم يعد أحد المرفقات موجوداً.", "not-found");
    if (files.length > CONFIG.maxAttachments) refuse(400, "المرفقات أكثر من المسموح.", "too-many");
    // From here on it is no longer a draft. The checks stand above, so a refused submission can be
    // corrected and sent again.
    delete ticket.isDraft;
    // The ticket's age starts with sending, not with drafting.
    ticket.created_at = desk.now();
    openChat(call, ticket);
    const chat = desk.state.chats.get(`ticket:${ticket.id}`);
    // Each attachment becomes a message of its own, in the order in which the request names them.
    if (chat) for (const id of ids) addMessage(desk, chat, me.id, { file_id: id });
    note(call, ticket, "create");
    return { ticket: shown(call, ticket) };
  },

  "POST /ticket-workflow cancel-draft": (call) => {
    const { state } = call.desk;
    const draft = draftOf(call);
    // draftOf also finds tickets already sent, and those must not be deleted this way.
    if (!draft.isDraft) refuse(409, "أُرسلت هذه التذكرة من قبل.", "sent");
    tickets(state).splice(tickets(state).indexOf(draft), 1);
    state.chats.delete(`ticket:${draft.id}`);
    // The uploads were meant for this chat alone, so they go with it. The values are copied first
    // because the loop deletes from the same map.
    for (const { id, target } of [...state.files.values()]) if (target === `ticket:${draft.id}`) state.files.delete(id);
  },

  "POST /ticket-workflow appeal": (call) => {
    // While ticket.appeal holds any value, even "rejected", canAppeal is false, so this can't
    // overwrite an earlier decision.
    const ticket = allowed(call, "canAppeal");
    const reason = written(call, "description", 10, 4_000);
    ticket.appeal = "pending";
    note(call, ticket, "appeal", reason);
  },

  "POST /ticket-workflow appeal-decide": (call) => {
    const ticket = allowed(call, "canDecideAppeal");
    const reason = written(call, "reason", 3, 500);
    // Whatever isn't exactly "accepted" rejects the appeal.
    const isAccepted = call.text("decision") === "accepted";
    ticket.appeal = isAccepted ? "accepted" : "rejected";
    if (isAccepted) {
      // Whoever accepts the appeal takes over the reopened ticket. A rejection changes neither its
      // status nor its assignee.
      ticket.assigned = call.me.id;
      setStatus(call, ticket, "open");
    }
    note(call, ticket, `appeal-${ticket.appeal}`, reason);
  },

  "POST /ticket-workflow delegate": (call) => {
    const ticket = allowed(call, "canDelegate");
    const instruction = written(call, "instruction", 1, 500);
    const employee = findEmployee(call, call.text("employee"));
    // Neither the person the ticket is about nor its owner may work on it.
    if (employee.id === ticket.about || employee.id === ticket.owner)
      refuse(409, "هذا الموظف لا يستلم هذه التذكرة.", "no-right");
    const { desk, me } = call;
    // Delegations pile up as a record. Revoking one sets endedAt and keeps the entry.
    ticket.delegations.push({ id: desk.newId(), to: employee.id, by: me.id, instruction, at: desk.now() });
    note(call, ticket, "delegate", employee.name);
  },

  "POST /ticket-workflow revoke-delegation": (call) => {
    const ticket = allowed(call, "canDelegate");
    // One that has already ended isn't found, so its first endedAt stays.
    const found = ticket.delegations.find(({ id, endedAt }) => id === call.text("delegationId") && !endedAt);
    if (!found) return refuse(404, "انتهى هذا التكليف.", "not-found");
    found.endedAt = call.desk.now();
    note(call, ticket, "delegate-revoke", call.desk.state.accounts.get(found.to)?.name);
  },

  "POST /ticket-workflow waiting": (call) => {
    const ticket = allowed(call, "canSetWaiting");
    // Everything but "user" means that the staff are to act next.
    ticket.waitingFor = call.text("waitingFor") === "user" ? "user" : "staff";
    note(call, ticket, "waiting");
  },

  "POST /ticket-workflow request-recovery": (call) => {
    // This needs a ticket without a recovery, so another release can be proposed only after the
    // present one is revoked.
    const ticket = allowed(call, "canRequestRecovery");
    const reason = written(call, "reason", 1, 500);
    const release = releaseFor(call, call.text("releaseId").trim());
    if (!release) return refuse(404, "لا إصدار بهذا المعرف.", "not-found");
    const expiresAt = call.desk.now() + FIX_DAYS * DAY_MS;
    ticket.recovery = { release, reason, expiresAt, isApproved: false };
    note(call, ticket, "recovery-request", reason);
  },

  "POST /ticket-workflow approve-recovery": (call) => {
    const ticket = allowed(call, "canApproveRecovery");
    const owner = accountOf(call.desk.state, ticket.owner);
    if (ticket.recovery) {
      ticket.recovery.isApproved = true;
      // The loan ends at the moment fixed in the request. Approval doesn't extend it.
      lentReleases(owner).set(ticket.recovery.release.id, ticket.recovery.expiresAt);
    }
    note(call, ticket, "recovery-approve");
  },

  "POST /ticket-workflow revoke-recovery": (call) => {
    const ticket = allowed(call, "canRevokeRecovery");
    // Withdraws a pending request as well as an approved loan. The release id is read from the
    // recovery, so this must come before the recovery is deleted.
    lentReleases(accountOf(call.desk.state, ticket.owner)).delete(ticket.recovery?.release.id ?? "");
    delete ticket.recovery;
    note(call, ticket, "recovery-revoke");
  },
};

/**
 * Each row gives the Arabic wording, then English and Turkish. Rows repeat refusals and form
 * labels from above word for word, so a change of wording has to be made in both places.
 */
export const sentences: Sentence[] = [
  [
    "أحد الحقول أقصر أو أطول من اللازم.",
    "One of the fields is too short or too long.",
    "Alanlardan biri çok kısa veya uzun.",
  ],
  ["أُرسلت هذه التذكرة من قبل.", "This ticket has already been sent.", "Bu talep zaten gönderildi."],
  ["المرفقات أكثر من المسموح.", "There are too many attachments.", "Çok fazla ek var."],
  ["انتهت مهلة الاعتراض على هذه التذكرة.", "It's too late to appeal this ticket.", "Bu talebe itiraz süresi doldu."],
  ["انتهى هذا التكليف.", "This task has ended.", "Bu görevlendirme bitti."],
  ["لا إصدار بهذا المعرف.", "No release has this id.", "Bu kimlikte sürüm yok."],
  ["لا تذكرة مغلقة لك بهذا الرقم.", "You have no closed ticket with this number.", "Bu numarada kapalı talebin yok."],
  ["لم تعد هذه المسودة موجودة.", "This draft no longer exists.", "Bu taslak artık yok."],
  ["لم يعد أحد المرفقات موجوداً.", "One of the attachments no longer exists.", "Eklerden biri artık yok."],
  ["أين يظهر الخلل؟", "Where does it go wrong?", "Sorun nerede?"],
  ["مكان آخر", "Somewhere else", "Başka yer"],
  ["منذ متى؟", "Since when?", "Ne zamandan beri?"],
  ["كيف يتكرر الخلل؟", "How does it happen again?", "Sorun nasıl tekrarlanıyor?"],
  ["رقم العملية", "Payment number", "İşlem numarası"],
  ["اسم المستخدم المسيء", "Username of the abuser", "Kötü davranan kullanıcı adı"],
  ["مستند", "Document", "Belge"],
  ["صوت", "Sound", "Ses"],
];
