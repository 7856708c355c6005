/** Chat key to the time up to which this device cleared the chat. */
export type ClearedChats = Record<string, number>;

export const CLEARED_CHATS_MAX = 300;
export const clearedKey = (userId: string) => `zorva2.cleared:${userId}`;

export function readClearedChats(stored: unknown): ClearedChats {
  if (typeof stored !== "object" || stored === null || Array.isArray(stored)) return {};
  return Object.fromEntries(
    Object.entries(stored).filter(
      ([key, at]) => key.length < 200 && typeof at === "number" && Number.isFinite(at) && at > 0,
    ),
  );
}

export function markChatCleared(cleared: ClearedChats, key: string, at: number): ClearedChats {
  const all = Object.entries({ ...cleared, [key]: at });
  if (all.length <= CLEARED_CHATS_MAX) return Object.fromEntries(all);
  return Object.fromEntries(all.sort((one, other) => other[1] - one[1]).slice(0, CLEARED_CHATS_MAX));
}

/** A cleared chat's row stays away until something newer arrives. */
export const isClearedSummary = (cleared: ClearedChats, key: string, at: number) => (cleared[key] ?? -1) >= at;
