const levels = ["poor", "fair", "good"] as const;
export type NetworkLevel = (typeof levels)[number];

/** A worse network counts at once, a better one after three reports in a row and one step at a time. */
export function createNetworkLevel(initial: NetworkLevel = "good") {
  let current = initial;
  let better = 0;
  return {
    current: () => current,
    /** Gives the new level when it changed. */
    next(reported: NetworkLevel): NetworkLevel | null {
      const step = levels.indexOf(reported) - levels.indexOf(current);
      better = step > 0 ? better + 1 : 0;
      if (step === 0 || (step > 0 && better < 3)) return null;
      better = 0;
      current = step < 0 ? reported : (levels[levels.indexOf(current) + 1] ?? current);
      return current;
    },
  };
}

export const connectionType = (connection?: { type?: string } | null): string => connection?.type || "";

/** A phone that doesn't name its network has not changed it. */
export const typeChanged = (before: string, after: string): boolean =>
  before !== "" && after !== "" && before !== after;
