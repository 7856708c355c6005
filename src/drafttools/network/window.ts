import { parseLocalInputValue } from "../composer/times";

export interface FreeWindow {
  start: number;
  end: number;
}

const MINUTE = 60_000;

/** Not a number for a time that no calendar or clock shows. */
export const parseLocalDateTime = (text: string): number => parseLocalInputValue(text) ?? Number.NaN;

/** When both are free, from now on; nothing when that is too short, or one of them ends before it begins. */
export function commonFreeWindow(
  one: FreeWindow,
  other: FreeWindow,
  now: number,
  minimum = MINUTE,
): FreeWindow | undefined {
  const times = [one.start, one.end, other.start, other.end, now, minimum];
  if (!times.every(Number.isSafeInteger) || minimum <= 0) return undefined;
  if (one.end <= one.start || other.end <= other.start) return undefined;
  const start = Math.max(one.start, other.start, now);
  const end = Math.min(one.end, other.end);
  return end - start >= minimum ? { start, end } : undefined;
}
