import { formatDate } from "../../settings/language/format";
import { parseLocalInputValue } from "../composer/times";

export const MAX_RECIPIENT = 120;
const WEEK_MS = 7 * 86_400_000;

// not translated: it goes into the draft
const NOTE = "مرحبا، بعتذر إني مشغول هلق وما بقدر ردّ. برجع بردّ أول ما أقدر.";

export interface BusyWindow {
  /** whether it is now */
  active: boolean;
  /** on which it begins */
  weekday: string;
  note: string;
}

/** Looks at a time in which somebody can't answer; nothing for one that isn't a time of at most a week. */
export function checkBusyWindow(
  recipient: string,
  startText: string,
  endText: string,
  now: number,
): BusyWindow | undefined {
  const [start, end] = [parseLocalInputValue(startText), parseLocalInputValue(endText)];
  if (!recipient.trim() || recipient.length > MAX_RECIPIENT || start === undefined || end === undefined) return;
  if (start >= end || end - start > WEEK_MS) return;
  return { active: start <= now && now < end, weekday: formatDate(start, { weekday: "long" }), note: NOTE };
}
