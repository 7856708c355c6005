import type { KeyValue } from "../../core/device";
import { readLocalJson, tryForgetLocal, tryLocalJson } from "../../core/storage/localJson";
import { OWN } from "../../core/storage/storage";
import type { Draft, ThreadChat } from "./types";

/** What others have written is kept sealed: of the message that a draft answers only this lies beside it. */
interface KeptDraft {
  text: string;
  replyTo?: { id: string; name?: string | undefined } | undefined;
}

const keyOf = ({ me, scope, scopeId }: ThreadChat) => `${OWN}draft:${me.id}:${scope}:${scopeId}`;

/** What was being written when the chat was left or the app ended. Earlier versions kept the text alone. */
export function readDraft(storage: KeyValue, chat: ThreadChat): Draft {
  const kept = readLocalJson(keyOf(chat), storage) as KeptDraft | string | null;
  if (typeof kept === "string") return { text: kept };
  if (typeof kept?.text !== "string") return { text: "" };
  const { text, replyTo } = kept;
  return { text, ...(replyTo && { replyTo: { ...replyTo, text: "…", created_at: 0 } }) };
}

export function keepDraft(storage: KeyValue, chat: ThreadChat, { text, replyTo }: Draft): void {
  const kept: KeptDraft = { text, replyTo: replyTo && { id: replyTo.id, name: replyTo.name } };
  if (text || replyTo) tryLocalJson(keyOf(chat), kept, storage);
  else tryForgetLocal(keyOf(chat), storage);
}
