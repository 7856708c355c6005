/*
 * Holds the wording for a ticket's priorities and for the deeds in its log. One list serves both
 * as the options to choose from and as the lookup for a single priority.
 */
import type { Ticket } from "../../../core/records";

/**
 * Drops the missing case, so each option has a real id.
 */
type Priority = NonNullable<Ticket["priority"]>;

/**
 * The chooser in TicketTools is handed this list as it stands, from low to urgent.
 */
export const TICKET_PRIORITIES: readonly { id: Priority; title: string }[] = [
  { id: "low", title: "منخفضة" },
  { id: "normal", title: "عادية" },
  { id: "high", title: "مرتفعة" },
  { id: "urgent", title: "عاجلة" },
];

/**
 * "high" gives "مرتفعة"; a missing or unknown priority finds no entry and gives undefined.
 */
export const priorityText = (priority: string | undefined): string | undefined =>
  TICKET_PRIORITIES.find(({ id }) => id === priority)?.title;

/** What the log says of each deed. */
export const TICKET_EVENT_TEXT: Partial<Record<string, string>> = {
  create: "فُتحت التذكرة",
  claim: "استلمها فريق الدعم",
  transfer: "حُوّلت لموظف آخر",
  close: "أُغلقت وأُرشفت",
  reopen: "أُعيد فتحها",
  "participant-add": "أُضيف مشارك",
  "participant-remove": "أُزيل مشارك",
  priority: "تغيّرت الأولوية",
  escalate: "صُعّدت للإدارة",
  rate: "قيّم صاحب التذكرة الخدمة",
  delegate: "تم تكليف موظف باستكمال التذكرة",
  waiting: "تغيّرت حالة الانتظار",
  appeal: "قُدّم اعتراض",
  "appeal-accepted": "قُبل الاعتراض وأُعيد فتح التذكرة لمراجعة مستقلة",
  "appeal-rejected": "رُفض الاعتراض",
  "delegate-revoke": "انتهى تكليف موظف",
  "recovery-request": "طُلب تحديث خاص لصاحب التذكرة",
  "recovery-approve": "اعتُمد التحديث الخاص",
  "recovery-revoke": "سُحب إذن التحديث الخاص",
};
