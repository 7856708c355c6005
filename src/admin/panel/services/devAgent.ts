import type { FlagTone } from "../../kit/marks";

export interface DevAgentStatus {
  /** a repository is linked */
  configured: boolean;
  /** files that it knows */
  indexed?: number;
  tasks: DevTask[];
}

export interface DevTask {
  id: string;
  /** what somebody on the staff asked for */
  request: string;
  state: string;
  summary?: string;
  files?: { path: string; isNew: boolean; edits: DevEdit[] }[];
  /** the trial's own page */
  prUrl?: string;
}

interface DevEdit {
  /** empty: nothing is replaced */
  search: string;
  replace: string;
}

export interface DevAnswer {
  answer: string;
  files: string[];
}

/** "success", "failure", or anything else while the build runs. */
export type CheckState = string;

export const DEV_TASK_STATES: Record<string, readonly [label: string, tone: FlagTone]> = {
  proposed: ["بانتظار اعتمادك", "due"],
  pr: ["نسخة تجريبية قيد الفحص", "warn"],
  merged: ["نُشر", "good"],
  discarded: ["أُلغي", "na"],
};

interface DiffLine {
  text: string;
  isNew: boolean;
}

/** An edit as a comparison shows it: what goes, then what comes. */
export function diffLines({ search, replace }: DevEdit): DiffLine[] {
  const lines = (text: string, isNew: boolean) =>
    text.split("\n").map((line) => ({ text: `${isNew ? "+" : "-"} ${line}`, isNew }));
  return [...(search ? lines(search, false) : []), ...lines(replace, true)];
}

const MOST_ROUNDS = 60;

interface IndexRound {
  left?: number;
  total: number;
}

/** Has the project read, some files at a time. It gives how many are left when it stops. */
export async function indexProject(
  next: () => Promise<IndexRound>,
  onProgress: (left: number, total: number) => void,
  isWanted: () => boolean,
): Promise<number> {
  let left = 0;
  for (let round = 0; round < MOST_ROUNDS && isWanted(); round++) {
    const answer = await next();
    left = answer.left ?? 0;
    if (left === 0) break;
    onProgress(left, answer.total);
  }
  return left;
}
