/*
 * Holds the rules of the call history apart from its drawing. `groupCalls` passes each row through
 * the filter and the name search, then puts it under a day label reckoned from the given `now`.
 * `callOutcomeLook` is shared by the rows and by the missed filter, so both agree on what counts
 * as missed.
 */
import type { CallMode, Person } from "../../core/records";
import { searchOf } from "../../core/searchText";
import { formatDate } from "../../settings/language/format";

export interface CallHistoryRow {
  id: string;
  peer: Person;
  at: number;
  mode: CallMode;
  direction: "in" | "out";
  /** anything else than these was missed */
  outcome: "completed" | "declined" | "busy" | "missed";
  /** seconds */
  duration?: number;
}

type Filter = "all" | "missed" | "audio" | "video" | "in" | "out";

export const CALL_FILTERS: readonly (readonly [id: Filter, label: string])[] = [
  ["all", "الكل"],
  ["missed", "الفائتة"],
  ["audio", "صوتية"],
  ["video", "فيديو"],
  ["in", "الواردة"],
  ["out", "الصادرة"],
];
export type CallFilter = Filter;

export interface CallOutcomeLook {
  icon: "outgoing" | "incoming" | "declined" | "busy" | "missed";
  tone: "ok" | "warn" | "bad" | "muted";
  word: string;
}

const LOOKS: Record<CallHistoryRow["outcome"], Record<CallHistoryRow["direction"], CallOutcomeLook>> = {
  completed: {
    out: { icon: "outgoing", tone: "ok", word: "صادرة" },
    in: { icon: "incoming", tone: "ok", word: "واردة" },
  },
  declined: {
    out: { icon: "declined", tone: "warn", word: "رُفضت" },
    in: { icon: "declined", tone: "muted", word: "رفضتها" },
  },
  busy: {
    out: { icon: "busy", tone: "warn", word: "مشغول" },
    in: { icon: "busy", tone: "warn", word: "مشغول" },
  },
  missed: {
    out: { icon: "missed", tone: "warn", word: "لم يُرد عليها" },
    in: { icon: "missed", tone: "bad", word: "فائتة" },
  },
};

/**
 * The fallback is needed at run time, since rows come from the server: an incoming call with an
 * unknown outcome looks missed, with the tone "bad".
 */
export const callOutcomeLook = ({ outcome, direction }: Pick<CallHistoryRow, "outcome" | "direction">) =>
  (LOOKS[outcome] ?? LOOKS.missed)[direction];

function passesFilter(row: CallHistoryRow, filter: CallFilter): boolean {
  if (filter === "all") return true;
  // Only incoming calls; an outgoing one that nobody took isn't missed by this person. Going by
  // the look lets unknown outcomes in as well.
  if (filter === "missed") return row.direction === "in" && callOutcomeLook(row).icon === "missed";
  // Modes and directions share no word, so one of the two comparisons can hold at most.
  return row.mode === filter || row.direction === filter;
}

/**
 * `setHours` returns the new time in milliseconds, here local midnight, so two times of one day
 * give equal numbers.
 */
const dayOf = (time: number) => new Date(time).setHours(0, 0, 0, 0);

export function dayLabel(time: number, now: number): string {
  const yesterday = new Date(now);
  // Steps by calendar day, not by 24 hours, which would miss where the clocks change. From the 1st
  // it gives day 0, the last day of the month before.
  yesterday.setDate(yesterday.getDate() - 1);
  if (dayOf(time) === dayOf(now)) return "اليوم";
  if (dayOf(time) === dayOf(yesterday.getTime())) return "أمس";
  return formatDate(time, { day: "numeric", month: "long" });
}

const callsLike = searchOf(({ peer }: CallHistoryRow) => peer.name);

/** The calls that pass, in the server's order, a new group for each new day. */
export function groupCalls(rows: CallHistoryRow[], filter: CallFilter, search: string, now: number) {
  const isFound = callsLike(search);
  const days: { day: string; rows: CallHistoryRow[] }[] = [];
  for (const row of rows) {
    if (!passesFilter(row, filter) || !isFound(row)) continue;
    const day = dayLabel(row.at, now);
    // Only the last group is compared, so rows have to come sorted by time; otherwise a day could
    // appear twice.
    if (days.at(-1)?.day !== day) days.push({ day, rows: [] });
    days.at(-1)?.rows.push(row);
  }
  return days;
}
