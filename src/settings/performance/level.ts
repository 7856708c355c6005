import type { PerfLevel } from "../prefs/rules";
import type { FrameStats } from "./frames";

/** What the phone says about itself: `thermal` is 0 while it is cool. */
export interface PowerState {
  thermal: number;
  saver: boolean;
}

/** The automatic level with the bad and good windows in a row that led here. */
export interface GovernorState {
  level: PerfLevel;
  bad: number;
  good: number;
}

export type Verdict = "bad" | "good" | "unclear";

export const GOVERNOR_START: Readonly<GovernorState> = { level: 0, bad: 0, good: 0 };

/** frames in one judged window */
export const AUTO_PERF_WINDOW = 120;
export const VERDICT_MIN_FRAMES = 40;
export const BAD_WINDOWS_TO_RAISE = 2;
export const GOOD_WINDOWS_TO_LOWER = 8;

/** What still counts as smooth. */
export const SMOOTH = { late: 6, slowMs: 25 };

export const isSmooth = ({ late, slowMs }: FrameStats): boolean => late <= SMOOTH.late && slowMs <= SMOOTH.slowMs;

export function frameVerdict(stats: FrameStats | null): Verdict {
  if (!stats || stats.frames < VERDICT_MIN_FRAMES) return "unclear";
  if (stats.late >= 18 || stats.slowMs >= 50) return "bad";
  return isSmooth(stats) ? "good" : "unclear";
}

/** The least that a hot or saving phone asks for. */
export function powerFloor({ thermal, saver }: PowerState): PerfLevel {
  if (thermal >= 3) return 2;
  return thermal >= 2 || saver ? 1 : 0;
}

/** The state after one more window: quick to ease off, slow to come back. */
export function stepPerfLevel(state: GovernorState, verdict: Verdict, power: PowerState): GovernorState {
  let level: number = state.level;
  let bad = verdict === "bad" ? state.bad + 1 : 0;
  let good = verdict === "good" ? state.good + 1 : 0;
  if (bad >= BAD_WINDOWS_TO_RAISE && level < 2) {
    level++;
    bad = 0;
  }
  if (good >= GOOD_WINDOWS_TO_LOWER && level > 0) {
    level--;
    good = 0;
  }
  return { level: Math.max(level, powerFloor(power)) as PerfLevel, bad, good };
}
