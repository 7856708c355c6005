import type { KeyValue } from "../../core/device";
import { readLocalJson, tryLocalJson } from "../../core/storage/localJson";
import type { ThreadChat } from "./types";

/** Shared with the information screens, which count a chat's stars. */
export const starsKey = (userId: string, scope: string, scopeId: string) =>
  `zorva2.stars:${userId}:${scope}:${scopeId}`;

const keyOf = ({ me, scope, scopeId }: ThreadChat) => starsKey(me.id, scope, scopeId);

export function readStars(storage: KeyValue, chat: ThreadChat): string[] {
  const stars = readLocalJson(keyOf(chat), storage);
  return Array.isArray(stars) ? stars.filter((id) => typeof id === "string") : [];
}

export const writeStars = (storage: KeyValue, chat: ThreadChat, stars: string[]) =>
  tryLocalJson(keyOf(chat), stars, storage);
