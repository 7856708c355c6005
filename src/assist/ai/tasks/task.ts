import { parseLocalInputValue, toLocalInputValue } from "../../../drafttools/composer/times";
import { formatDateTime } from "../../../settings/language/format";
import { languageBase } from "../../../settings/language/language";

export interface AiTask {
  id: string;
  title: string;
  notes?: string;
  /** in ms; 0: at no time */
  dueAt: number;
  done: boolean;
  source: "ai" | "manual";
}

export interface TaskProposal {
  title: string;
  notes?: string;
  /** a local date and time as its field holds it, or nothing */
  due?: string;
}

export const localNow = (date = new Date()): string => toLocalInputValue(date.getTime());

/** 0 for what is no time. */
export const atLocal = (text = ""): number => parseLocalInputValue(text) ?? 0;

const LABEL = { weekday: "short", day: "numeric", month: "short", hour: "2-digit", minute: "2-digit" } as const;
/** In English, too, the day comes before the month, and the hours go up to 24. */
export const taskTimeLabel = (ms: number, language = languageBase()): string =>
  ms ? formatDateTime(ms, LABEL, language === "en" ? "en-GB" : language) : "";

const MOST = 2_000_000_000;

/** The number by which the phone knows a task's reminder. */
export function reminderId(taskId: string): number {
  let hash = 7;
  for (const character of taskId) hash = (Math.imul(hash, 31) + character.charCodeAt(0)) | 0;
  return Math.abs(hash) % MOST || 1;
}
