/** The anniversary, told by midnights in Damascus (UTC+3). */
export const LIBERATION_DATES = {
  at: Date.UTC(2026, 11, 7, 21),
  celebrationEnds: Date.UTC(2026, 11, 8, 21),
  lookEnds: Date.UTC(2026, 11, 15, 21),
};

export type LiberationPhase = "countdown" | "celebration" | "after" | "off";

/**
 * Each bound is the first moment of the next phase, so the comparisons are strict and have to go
 * from the earliest to the latest.
 */
export function liberationPhase(now: number): LiberationPhase {
  if (now < LIBERATION_DATES.at) return "countdown";
  if (now < LIBERATION_DATES.celebrationEnds) return "celebration";
  return now < LIBERATION_DATES.lookEnds ? "after" : "off";
}

export function countdownParts(target: number, now: number) {
  // Part seconds are dropped, so 2.5 seconds count as 2, and a target already past gives zeros.
  // 176,462 seconds become 2 days, 1 hour, 1 minute and 2 seconds.
  const left = Math.max(0, Math.floor((target - now) / 1000));
  return {
    days: Math.floor(left / 86_400),
    hours: Math.floor((left % 86_400) / 3_600),
    minutes: Math.floor((left % 3_600) / 60),
    seconds: left % 60,
  };
}
