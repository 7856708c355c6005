import type { ChatSummary } from "./records";

/** The largest date: a chat muted until then is muted for good. */
export const MUTE_FOREVER = 8.64e15;

export const isMuted = (chat: Pick<ChatSummary, "mutedUntil"> | undefined, now: number): boolean =>
  (chat?.mutedUntil ?? 0) > now;
