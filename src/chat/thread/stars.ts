/*
 * Keeps the ids of starred messages on the device, under a key for each user and chat.
 */
import type { KeyValue } from "../../core/device";
import { readLocalJson, tryLocalJson } from "../../core/storage/localJson";
import type { ThreadChat } from "./types";

type StarredChat = Pick<ThreadChat, "scope" | "scopeId"> & { me: { id: string } };

const keyOf = ({ me, scope, scopeId }: StarredChat) => `zorva2.stars:${me.id}:${scope}:${scopeId}`;

export function readStars(storage: KeyValue, chat: StarredChat): string[] {
  const stars = readLocalJson(keyOf(chat), storage);
  // Anything but a list reads as no stars, and entries that aren't strings are dropped.
  return Array.isArray(stars) ? stars.filter((id) => typeof id === "string") : [];
}

export const writeStars = (storage: KeyValue, chat: StarredChat, stars: string[]) =>
  tryLocalJson(keyOf(chat), stars, storage);
