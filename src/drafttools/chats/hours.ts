/** When one wants to be in touch: days of the week from Sunday on, and two times as in "09:00". */
export interface ContactHoursPlan {
  days: number[];
  start: string;
  end: string;
}

export const DAY_NAMES = ["الأحد", "الاثنين", "الثلاثاء", "الأربعاء", "الخميس", "الجمعة", "السبت"] as const;

export const contactHoursKey = (accountId: string, scopeKey: string): string =>
  `zorva:contact-hours:v1:${JSON.stringify([accountId, scopeKey])}`;

const TIME = /^(?:[01]\d|2[0-3]):[0-5]\d$/;
const isTime = (value: unknown): value is string => typeof value === "string" && TIME.test(value);
const isDay = (value: unknown) => Number.isInteger(value) && (value as number) >= 0 && (value as number) < 7;

/** Null for what is no plan: it needs a day, and has to begin before it ends. */
export function parseContactHours(value: unknown): ContactHoursPlan | null {
  if (typeof value !== "object" || value === null) return null;
  const { days, start, end } = value as Record<string, unknown>;
  if (!Array.isArray(days) || days.length === 0 || !days.every(isDay)) return null;
  if (days.some((day, at) => at > 0 && day <= days[at - 1])) return null;
  return isTime(start) && isTime(end) && start < end ? { days, start, end } : null;
}

/** Ticks or unticks a day; they stay in the week's order. */
export const withDay = (days: number[], day: number, isWanted: boolean): number[] =>
  [...days.filter((one) => one !== day), ...(isWanted ? [day] : [])].sort();
