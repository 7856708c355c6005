/*
 * Counts the closed cases of one player and turns them into points and a level. recordResult takes
 * the current progress and a finished view, and returns new progress without changing the old. The
 * points are stored but also follow from the counts, so validated recomputes them and refuses a
 * record where the two disagree. parseSave is shared with the campaign, which applies its own
 * validation to the parsed value.
 */
import type { CaseView } from "./case";

/** The career on this phone: every closed case counts, whoever won it. */
export type CareerProgress = {
  version: 1;
  rounds: number;
  wins: number;
  ties: number;
  xp: number;
};

const MOST_ROUNDS = 1_000_000;
/**
 * Measured in string length and checked before parsing, for career and campaign saves alike.
 */
const LONGEST_SAVE = 1024;
const LEVEL_XP = 250;
const XP = { win: 100, tie: 40, loss: 20 };

export const newProgress = (): CareerProgress => ({ version: 1, rounds: 0, wins: 0, ties: 0, xp: 0 });

function validated(progress: CareerProgress): CareerProgress {
  const { version, rounds, wins, ties, xp } = progress ?? {};
  const areCounts = [rounds, wins, ties, xp].every((count) => Number.isSafeInteger(count) && count >= 0);
  const isSound = version === 1 && areCounts && rounds <= MOST_ROUNDS && wins + ties <= rounds;
  // Rounds that are neither won nor tied count as losses. With 6 rounds, 2 wins and 2 ties, the
  // points must be 200 + 80 + 40 = 320.
  if (!isSound || xp !== XP.win * wins + XP.tie * ties + XP.loss * (rounds - wins - ties)) {
    throw new Error("invalid progress");
  }
  return { version, rounds, wins, ties, xp };
}

export type ClosedCase = Pick<CaseView, "phase" | "role" | "result">;

/**
 * Ties, expired cases and open cases match neither winning result, so they are false for both
 * roles.
 */
export const hasWon = ({ role, result }: ClosedCase): boolean =>
  result === (role === "culprit" ? "culprit-wins" : "detectives-win");

export function recordResult(progress: CareerProgress, view: ClosedCase): CareerProgress {
  const { rounds, wins, ties, xp } = validated(progress);
  const { phase, role, result } = view;
  // An expired case is finished but not decided, so it throws here and never enters the career.
  const isDecided = result === "detectives-win" || result === "culprit-wins" || result === "tie";
  if (phase !== "finished" || !isDecided || (role !== "detective" && role !== "culprit")) {
    throw new Error("unfinished round");
  }
  // The tie has to be tested first, because hasWon is false for it and would turn it into a loss.
  const outcome = result === "tie" ? "tie" : hasWon(view) ? "win" : "loss";
  return validated({
    version: 1,
    rounds: rounds + 1,
    wins: wins + Number(outcome === "win"),
    ties: ties + Number(outcome === "tie"),
    xp: xp + XP[outcome],
  });
}

/** The career with its level and the points to the next one. */
export function progressView(progress: CareerProgress): CareerProgress & { level: number; next: number } {
  const sound = validated(progress);
  // With 320 points the level is 2 and 180 are missing. Exactly on a boundary, such as 250, the
  // distance is a full 250 and not 0.
  return { ...sound, level: 1 + Math.floor(sound.xp / LEVEL_XP), next: LEVEL_XP - (sound.xp % LEVEL_XP) };
}

export function parseSave(text: unknown): unknown {
  if (typeof text !== "string" || text.length > LONGEST_SAVE) throw new Error("invalid save");
  try {
    return JSON.parse(text);
  } catch {
    throw new Error("invalid save");
  }
}

export const saveProgress = (progress: CareerProgress): string => JSON.stringify(validated(progress));
export const loadProgress = (text: unknown): CareerProgress => validated(parseSave(text) as CareerProgress);
