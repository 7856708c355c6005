import { parseLocalInputValue } from "../composer/times";

/** From one time to another, the other one not included. */
export interface LocalWindow {
  from: number;
  to: number;
}

const MINUTE_MS = 60_000;
const LONGEST_MS = 7 * 86_400_000;

/** Null for times that there are not, and for what doesn't end within a week after it began. */
export function parseLocalWindow(start: string, end: string): LocalWindow | null {
  const [from, to] = [parseLocalInputValue(start), parseLocalInputValue(end)];
  if (from === undefined || to === undefined) return null;
  return to > from && to - from <= LONGEST_MS ? { from, to } : null;
}

export const isMeetingLength = (minutes: number): boolean =>
  Number.isInteger(minutes) && minutes >= 5 && minutes <= 240;

/** The first so many minutes that lie in both windows. */
export function firstCommonSlot(one: LocalWindow, other: LocalWindow, minutes: number): LocalWindow | null {
  const from = Math.max(one.from, other.from);
  const to = from + minutes * MINUTE_MS;
  return isMeetingLength(minutes) && to <= Math.min(one.to, other.to) ? { from, to } : null;
}
