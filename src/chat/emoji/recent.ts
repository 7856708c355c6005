/*
 * Keeps the emoji picked last as a JSON list in local storage, and reads anything but a list as
 * empty.
 */
import type { KeyValue } from "../../core/device";
import { readLocalJson, tryLocalJson } from "../../core/storage/localJson";

export const RECENT_EMOJI_KEY = "zorva-emoji-recent";
const MAX_RECENT = 24;

/** Newest first. */
export function readRecentEmoji(storage?: KeyValue): string[] {
  const kept = readLocalJson(RECENT_EMOJI_KEY, storage);
  return Array.isArray(kept) ? kept.filter((emoji) => typeof emoji === "string") : [];
}

export function keepRecentEmoji(emoji: string, storage?: KeyValue): void {
  // Taken out before it goes in front, so a repeated pick moves up and pushes nothing out.
  const others = readRecentEmoji(storage).filter((one) => one !== emoji);
  tryLocalJson(RECENT_EMOJI_KEY, [emoji, ...others].slice(0, MAX_RECENT), storage);
}
