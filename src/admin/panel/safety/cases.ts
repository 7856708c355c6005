import type { FlagTone } from "../../kit/marks";

/** In the order in which they are looked up. */
export const SAFETY_QUEUES: Record<string, string> = {
  security: "الأحداث الأمنية",
  reports: "بلاغات المستخدمين",
  staff: "شكاوى الإدارة",
  appeals: "الاعتراضات",
};

export const SAFETY_ACTIONS: Record<string, string> = {
  review: "بدء المراجعة",
  observe: "وضع النشاط الأمني تحت المراجعة",
  warn: "تحذير",
  restrict: "تقييد مؤقت",
  escalate: "تصعيد للمسؤول",
  dismiss: "إغلاق دون مخالفة",
  accept: "قبول الاعتراض",
  reject: "رفض الاعتراض",
  resolve: "إغلاق القضية",
  revoke_sessions: "إلغاء الجلسات المشبوهة",
};

const STATES: Record<string, { name: string; tone: FlagTone }> = {
  open: { name: "مفتوحة", tone: "due" },
  review: { name: "قيد المراجعة", tone: "warn" },
  observe: { name: "تحت المراقبة", tone: "warn" },
  escalated: { name: "بانتظار مسؤول", tone: "due" },
};

/** Where a case stands. Another server may have states of its own. */
export const stateOf = (status: string) => STATES[status] ?? { name: status, tone: "na" as const };

/** What it takes from somebody can be felt at once. */
export const isHarsh = (action: string): boolean => ["restrict", "revoke_sessions"].includes(action);

export interface SafetyCaseSummary {
  id: string;
  title: string;
  number: string;
  status: string;
}

export interface SafetyCase extends SafetyCaseSummary {
  summary?: string;
  /** whom or what it is about */
  targetLabel?: string;
  evidence: SafetyEvidence[];
  history: { id: string; actorLabel: string; action: string; at: number; reason: string }[];
  allowedActions: string[];
}

export interface SafetyEvidence {
  id: string;
  /** "file" is one to download, with its name; all others are a text */
  kind: string;
  name?: string;
  text?: string;
}

/** Those of the person's queues that the app knows. */
export const knownQueues = (queues: readonly string[]): string[] =>
  queues.filter((queue) => Object.hasOwn(SAFETY_QUEUES, queue));

/** What one may decide, the harmless first. */
export function decisionsOf({ allowedActions }: SafetyCase): string[] {
  const known = allowedActions.filter((action) => Object.hasOwn(SAFETY_ACTIONS, action));
  return [...known.filter((action) => !isHarsh(action)), ...known.filter(isHarsh)];
}

/** A name that leads into no folder. */
export const evidenceFileName = (name: string | undefined): string => (name || "evidence").replace(/[/\\]/g, "_");
