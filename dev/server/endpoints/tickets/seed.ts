/*
 * Fills the town with example tickets, each with its log and its chat. The examples give times as
 * minutes ago and people as user names, and `addTicket` turns both into real times and ids. It
 * then stores the ticket in the list that the desk reads, and the chat under `ticket:` and the
 * same id. The accounts must already exist, since the owner is looked up by name.
 */
import type { Town } from "../../families";
import { accountOf } from "../../people";
import { idOf } from "../../seed/people";
import { writeTalk } from "../../seed/write";
import { MINUTE_MS } from "../../spans";
import { newChat, newMember } from "../../state";
import { newTicket, type TicketRecord, tickets } from "./desk";

/**
 * In minutes, like the times in the examples below, not in milliseconds.
 */
const HOUR = 60;
const DAY = 24 * HOUR;

type Line = [who: string, minutesAgo: number, text: string];

/**
 * `status` and the "close" deed are given separately and neither follows from the other, so an
 * example of a closed ticket needs both.
 */
interface Start extends Partial<Omit<TicketRecord, "log" | "closed" | "participants">> {
  by: string;
  subject: string;
  to?: string;
  lines?: Line[];
  /** what was done: who, what, when, and what they said */
  done?: [who: string, action: string, minutesAgo: number, detail?: string][];
  /**
   * User names of the participants, who also get a place in the chat.
   */
  with?: string[];
}

/** The newest first. */
const starts: Start[] = [
  {
    by: "ahmad",
    subject: "لا يصلني رمز الدخول على الهاتف الثاني",
    category: "account",
    lines: [["ahmad", 24, "جرّبت ثلاث مرات منذ الصباح ولم يصل شيء."]],
  },
  {
    by: "omar",
    subject: "لا أستطيع إرسال الرسائل الصوتية بعد التحديث",
    category: "technical",
    priority: "urgent",
    escalated: true,
    to: "ayoubi",
    with: ["rami"],
    lines: [
      ["omar", 82, "من وقت التحديث بضغط عالميكروفون وبيطلع صوت بس الرسالة ما بتنبعت."],
      ["ayoubi", 75, "أهلاً عمر. أي هاتف عندك؟ وهل يظهر لك رمز على الشاشة؟"],
      ["omar", 73, "سامسونغ A34. الرمز 7F3A91C2"],
    ],
    done: [
      ["ayoubi", "claim", 76],
      ["ayoubi", "priority", 64, "urgent"],
      ["ayoubi", "participant-add", 62, "رامي الأسعد"],
      ["ayoubi", "escalate", 60, "العطل نفسه عند 128 مستخدماً."],
    ],
  },
  {
    by: "yazan",
    subject: "اقتراح: ترتيب الأصدقاء حسب آخر ظهور",
    category: "suggestion",
    to: "rami",
    waitingFor: "user",
    lines: [
      ["yazan", 9 * HOUR, "يسهل عليّ أن أعرف من متاح الآن."],
      ["rami", 8 * HOUR, "فكرة جيدة. هل تريده في قائمة المحادثات أيضاً؟"],
    ],
    done: [["rami", "claim", 8 * HOUR]],
  },
  {
    by: "sara",
    subject: "إشعارات متأخرة",
    category: "technical",
    to: "zaid",
    lines: [
      ["sara", 2 * DAY, "الإشعارات تصلني متأخرة على هاتفي الجديد."],
      ["zaid", 2 * DAY - 40, "أهلاً سارة، هل توفير الطاقة مفعّل؟"],
    ],
    done: [["zaid", "claim", 2 * DAY - 40]],
  },
  {
    by: "sara",
    subject: "شخص ينتحل اسمي وصورتي",
    category: "report",
    to: "ayoubi",
    status: "closed",
    rating: 5,
    rating_note: "رد سريع ومفهوم.",
    lines: [
      ["sara", 9 * DAY, "وصلتني رسالة من حساب باسمي وصورتي."],
      ["ayoubi", 9 * DAY - 30, "أوقفنا الحساب. شكراً لأنك أبلغت."],
    ],
    done: [
      ["ayoubi", "claim", 9 * DAY - 25],
      ["ayoubi", "close", 9 * DAY - 35],
      ["sara", "rate", 9 * DAY - 50],
    ],
  },
  {
    by: "layla",
    subject: "Payment for VIP was charged twice",
    category: "payment",
    to: "rami",
    status: "closed",
    lines: [
      ["layla", 12 * DAY, "The receipt shows it two times."],
      ["rami", 12 * DAY - 90, "The second one will be returned within three days."],
    ],
    done: [
      ["rami", "claim", 12 * DAY - 80],
      ["rami", "close", 11 * DAY],
    ],
  },
  {
    by: "samer",
    subject: "لماذا قُيّدت رسائلي؟",
    category: "account",
    lines: [["samer", 20 * DAY, "لا أستطيع مراسلة أحد منذ أمس."]],
  },
];

export function seed(town: Town): void {
  // Numbers fall as the list goes on: with seven examples the first is ZV-1047 and the last
  // ZV-1041. The desk numbers the next ticket from the first in its list, so this order must hold.
  for (const [index, start] of starts.entries()) addTicket(town, 1_040 + starts.length - index, start);
}

/** Behind those that are there. */
export function addTicket({ state, now, newId }: Town, number: number, start: Start): void {
  const { by, to, lines = [], done = [], with: others = [], ...more } = start;
  const at = (minutes: number) => now - minutes * MINUTE_MS;
  // One minute before the first line: a talk that began 24 minutes ago belongs to a ticket opened
  // 25 minutes ago. Without lines it was opened one minute ago.
  const openedAt = at((lines[0]?.[1] ?? 0) + 1);
  const owner = accountOf(state, idOf(by));
  const closing = done.find(([, action]) => action === "close");
  // `more` is spread first, so the values worked out here win over it, while its `status` or
  // `priority` still replaces the default of `newTicket`.
  const ticket = newTicket({
    ...more,
    id: `5a7a0000-0000-4000-8000-${String(number).padStart(12, "0")}`,
    number: `ZV-${number}`,
    owner: owner.id,
    owner_name: owner.name,
    assigned: to && idOf(to),
    participants: new Set(others.map(idOf)),
    created_at: openedAt,
    closed: closing && { by: idOf(closing[0]), at: at(closing[2]) },
  });
  // The log begins with the opening itself. Its time is turned back into minutes ago because `at`
  // is applied to every deed below.
  const deeds = [[by, "create", (now - openedAt) / MINUTE_MS] as const, ...done];
  ticket.log = deeds.map(([who, action, minutes, detail = ""]) => {
    return { id: newId(), action, actor: idOf(who), at: at(minutes), detail };
  });
  tickets(state).push(ticket);

  // A set, since most writers have several lines and the owner is usually among them. An assigned
  // employee who wrote nothing gets no place here; `ticketOf` gives one when they open the ticket.
  const members = new Set([by, ...others, ...lines.map(([who]) => who)].map(idOf));
  const chat = newChat("ticket", ticket.id, new Map([...members].map((id) => [id, newMember()])));
  writeTalk(chat, { lines }, { now, newId });
  // The chat of a closed ticket must be marked by hand, because `setStatus` isn't used here.
  if (ticket.status !== "open") chat.isClosed = true;
  state.chats.set(`ticket:${ticket.id}`, chat);
}
