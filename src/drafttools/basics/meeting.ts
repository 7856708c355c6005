import { toAsciiDigits } from "../../core/digits";
import type { VisibleMessage } from "../kit/contract";
import { isCalendarDate } from "../kit/dates";
import { fold } from "../kit/fold";

interface MeetingLine {
  /** its name, as names are compared */
  key: string;
  at: number;
  /** It says in which time zone it is; without one it is only compared with others that don't say it either. */
  zoned: boolean;
}

const LONGEST_LINE = 300;
const COMPARED = 120;

/** A whole line, as in "اجتماع التصميم: 2027-03-08 16:40 +03:00". */
export const meetingLinePattern =
  /^(?:اجتماع|موعد|meeting)\s+([\p{L}\p{Nd}][\p{L}\p{M}\p{Nd} _-]{0,44})\s*[:：]\s*(\d{4}-\d{2}-\d{2})\s+((?:[01]\d|2[0-3]):[0-5]\d)(?:\s*(Z|[+-](?:(?:0\d|1[0-3]):[0-5]\d|14:00)))?$/iu;

export function parseMeetingLine(text: string): MeetingLine | undefined {
  if (text.length > LONGEST_LINE) return undefined;
  const [, name, date, time, zone] = meetingLinePattern.exec(toAsciiDigits(text).trim()) ?? [];
  if (!name || !date || !isCalendarDate(date)) return undefined;
  const at = Date.parse(`${date}T${time}:00${zone?.toUpperCase() ?? "Z"}`);
  return { key: fold(name, { spaces: "single" }), at, zoned: zone !== undefined };
}

/** The newest message that speaks of the draft's meeting, if it names another time. */
export function findMeetingConflicts(draft: string, messages: VisibleMessage[]): VisibleMessage[] {
  const own = parseMeetingLine(draft);
  if (!own) return [];
  for (const message of messages.slice(-COMPARED).reverse()) {
    const other = parseMeetingLine(message.text);
    if (other?.key === own.key && other.zoned === own.zoned) return other.at === own.at ? [] : [message];
  }
  return [];
}
