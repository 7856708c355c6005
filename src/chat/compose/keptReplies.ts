import type { KeyValue } from "../../core/device";
import { LONGEST_MESSAGE } from "../../core/records";
import { readLocalJson, tryLocalJson } from "../../core/storage/localJson";

export const MAX_QUICK_REPLIES = 20;
export const MAX_QUICK_REPLY_LENGTH = 500;

const keyOf = (accountId: string) => `zorva.quickReplies.${accountId}`;

/** The texts that one account keeps at hand on this phone, newest first. */
export const loadQuickReplies = (accountId: string, storage?: KeyValue): string[] =>
  cleanQuickReplies(readLocalJson(keyOf(accountId), storage));

/** Gives them as they are kept from now on; a full phone has them until the dialog closes. */
export function saveQuickReplies(accountId: string, list: string[], storage?: KeyValue): string[] {
  const cleaned = cleanQuickReplies(list);
  tryLocalJson(keyOf(accountId), cleaned, storage);
  return cleaned;
}

export function cleanQuickReplies(value: unknown): string[] {
  const kept = new Set<string>();
  for (const item of Array.isArray(value) ? value : []) {
    if (kept.size === MAX_QUICK_REPLIES) break;
    const text = typeof item === "string" ? cleanReply(item) : "";
    if (text) kept.add(text);
  }
  return [...kept];
}

/** What the cut leaves at the end, a space or half an emoji, goes too. */
const cleanReply = (text: string) =>
  text
    .replace(/\s+/g, " ")
    .trim()
    .slice(0, MAX_QUICK_REPLY_LENGTH)
    .replace(/[\s\ud800-\udbff]$/, "");

/** The same list when there is nothing to add or no room for it. */
export function addQuickReply(list: string[], text: string): string[] {
  const cleaned = cleanReply(text);
  if (!cleaned || list.includes(cleaned) || list.length >= MAX_QUICK_REPLIES) return list;
  return [cleaned, ...list];
}

export const removeQuickReply = (list: string[], text: string): string[] => list.filter((reply) => reply !== text);

/** The text behind what is already written; without room for both, the draft as it is. */
export function appendToDraft(draft: string, text: string, max = LONGEST_MESSAGE): string {
  const before = draft.trimEnd();
  const joined = before ? `${before} ${text}` : text;
  return joined.length > max ? draft : joined;
}
