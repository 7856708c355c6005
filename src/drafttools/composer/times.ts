import { formatDateTime } from "../../settings/language/format";

export const HOUR_MS = 3_600_000;

const two = (value: number) => String(value).padStart(2, "0");

/** What a field for a local date and time holds. */
export function toLocalInputValue(ms: number): string {
  const at = new Date(ms);
  const year = String(at.getFullYear()).padStart(4, "0");
  return `${year}-${two(at.getMonth() + 1)}-${two(at.getDate())}T${two(at.getHours())}:${two(at.getMinutes())}`;
}

const LOCAL_TIME = /^\d{4}-\d{2}-\d{2}T\d{2}:\d{2}$/;

/** Nothing for a time that no calendar or clock shows. */
export function parseLocalInputValue(text: string): number | undefined {
  if (!LOCAL_TIME.test(text)) return undefined;
  const ms = new Date(text).getTime();
  // Browsers take 30 February for a day in March.
  return toLocalInputValue(ms) === text ? ms : undefined;
}

const WITH_WEEKDAY = { weekday: "short", day: "numeric", month: "short", hour: "numeric", minute: "2-digit" } as const;
const TO_THE_SECOND = {
  day: "numeric",
  month: "short",
  hour: "2-digit",
  minute: "2-digit",
  second: "2-digit",
} as const;

export const formatScheduleTime = (ms: number): string => formatDateTime(ms, WITH_WEEKDAY);
export const formatFullTime = (ms: number): string => formatDateTime(ms, TO_THE_SECOND);
