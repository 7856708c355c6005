import type { KeyValue } from "../../core/device";
import { readLocalJson, tryForgetLocal, tryLocalJson } from "../../core/storage/localJson";
import { OWN } from "../../core/storage/storage";
import type { ThreadChat } from "./types";

const keyOf = ({ me, scope, scopeId }: ThreadChat) => `${OWN}draft:${me.id}:${scope}:${scopeId}`;

/** What was being written when the chat was left or the app ended. */
export function readDraft(storage: KeyValue, chat: ThreadChat): string {
  const draft = readLocalJson(keyOf(chat), storage);
  return typeof draft === "string" ? draft : "";
}

export const keepDraft = (storage: KeyValue, chat: ThreadChat, draft: string) =>
  draft ? tryLocalJson(keyOf(chat), draft, storage) : tryForgetLocal(keyOf(chat), storage);
