import { device } from "../../core/app";

export const RECENT_EMOJI_KEY = "zorva-emoji-recent";
const MAX_RECENT = 24;

/** Newest first. */
export function readRecentEmoji(storage = device.storage): string[] {
  try {
    const kept: unknown = JSON.parse(storage.getItem(RECENT_EMOJI_KEY) ?? "[]");
    return Array.isArray(kept) ? kept.filter((emoji) => typeof emoji === "string") : [];
  } catch {
    return [];
  }
}

export function keepRecentEmoji(emoji: string, storage = device.storage): void {
  const others = readRecentEmoji(storage).filter((one) => one !== emoji);
  try {
    storage.setItem(RECENT_EMOJI_KEY, JSON.stringify([emoji, ...others].slice(0, MAX_RECENT)));
  } catch {
    // It will not stand among the recent ones.
  }
}
