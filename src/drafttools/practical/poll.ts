import { cleanField, matchKey } from "./fields";

export interface PollSummary {
  status: "invalid" | "suppressed" | "summary";
  /** every option with the most votes */
  winners: string[];
}

export const MAX_VOTES = 100;
const FEWEST_VOTES = 5;
const VOTES_BETWEEN = 2;

const SUPPRESSED: PollSummary = { status: "suppressed", winners: [] };

const sum = (counts: readonly number[]) => counts.reduce((all, count) => all + count, 0);

/** Two to four options that nobody takes for one another. */
export const areOptions = (options: readonly string[]): boolean =>
  options.length >= 2 &&
  options.length <= 4 &&
  options.every((option) => cleanField(option, 80)) &&
  new Set(options.map(matchKey)).size === options.length;

const isCount = (count: number) => Number.isInteger(count) && count >= 0 && count <= MAX_VOTES;

/** What may be told of a vote: nothing that shows how one person has chosen. */
export function summarisePoll(options: readonly string[], counts: readonly number[]): PollSummary {
  if (!areOptions(options) || counts.length !== options.length || !counts.every(isCount))
    return { status: "invalid", winners: [] };
  const chosen = counts.filter((count) => count > 0);
  if (sum(counts) < FEWEST_VOTES || chosen.length < 2 || chosen.includes(1)) return SUPPRESSED;
  const most = Math.max(...counts);
  return { status: "summary", winners: options.filter((_, index) => counts[index] === most) };
}

interface Reading {
  summary: PollSummary;
  /** how many had voted when a result was last withheld for what it would show */
  withheldAt: number | undefined;
}

/** After a result that was withheld, the very next vote would give itself away by bringing one. Two have to come. */
export function readPoll(options: readonly string[], counts: readonly number[], withheldAt?: number): Reading {
  const votes = sum(counts);
  if (withheldAt !== undefined && votes < withheldAt + VOTES_BETWEEN) return { summary: SUPPRESSED, withheldAt };
  const summary = summarisePoll(options, counts);
  const isWithheld = summary.status === "suppressed" && votes >= FEWEST_VOTES;
  return { summary, withheldAt: isWithheld ? votes : undefined };
}
