import type { KeyValue } from "../../core/device";
import type { ThreadChat } from "./types";

/** Shared with the information screens, which count a chat's stars. */
export const starsKey = (userId: string, scope: string, scopeId: string) =>
  `zorva2.stars:${userId}:${scope}:${scopeId}`;

const keyOf = ({ me, scope, scopeId }: ThreadChat) => starsKey(me.id, scope, scopeId);

export function readStars(storage: KeyValue, chat: ThreadChat): string[] {
  try {
    const stars: unknown = JSON.parse(storage.getItem(keyOf(chat)) ?? "[]");
    return Array.isArray(stars) ? stars.filter((id) => typeof id === "string") : [];
  } catch {
    return [];
  }
}

export function writeStars(storage: KeyValue, chat: ThreadChat, stars: string[]): void {
  try {
    storage.setItem(keyOf(chat), JSON.stringify(stars));
  } catch {
    // The stars hold until the chat is closed.
  }
}
