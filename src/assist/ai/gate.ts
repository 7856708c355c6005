/** Times in ms, levels from 0 to 1. */
export interface GateSettings {
  /** the least that counts as a voice */
  threshold: number;
  /** so much silence ends an utterance */
  silenceMs: number;
  maxMs: number;
  /** nobody has spoken */
  noSpeechMs: number;
  /** listens to the room first */
  calibrateMs: number;
}

const DEFAULTS: GateSettings = {
  threshold: 0.04,
  silenceMs: 1_300,
  maxMs: 30_000,
  noSpeechMs: 9_000,
  calibrateMs: 400,
};
/** However loud a room is, a voice gets through. */
const HIGHEST_THRESHOLD = 0.15;

export type Verdict = "speech" | "end" | "timeout";

/** Decides from how loud it is when somebody has begun and ended to speak. */
export function createSpeechGate(settings: Partial<GateSettings> = {}) {
  const { threshold, silenceMs, maxMs, noSpeechMs, calibrateMs } = { ...DEFAULTS, ...settings };
  let startedAt: number | undefined;
  let spokenAt: number | undefined;
  let loudAt = 0;
  /** the quietest moment of the room; 1 while it is unknown */
  let floor = 1;
  let isDone = false;

  function judge(level: number, now: number, start: number): Verdict | null {
    if (now - start < calibrateMs) {
      floor = Math.min(floor, level);
      return null;
    }
    const noise = floor === 1 ? 0 : floor;
    if (level >= Math.max(threshold, Math.min(HIGHEST_THRESHOLD, 3 * noise))) {
      loudAt = now;
      if (spokenAt === undefined) {
        spokenAt = now;
        return "speech";
      }
    }
    if (spokenAt === undefined) return now - start >= Math.min(noSpeechMs, maxMs) ? "timeout" : null;
    return now - loudAt >= silenceMs || now - start >= maxMs ? "end" : null;
  }

  return {
    get heard() {
      return spokenAt !== undefined;
    },
    feed(level: number, now: number): Verdict | null {
      if (isDone) return null;
      startedAt ??= now;
      const verdict = judge(level, now, startedAt);
      isDone = verdict === "end" || verdict === "timeout";
      return verdict;
    },
  };
}
