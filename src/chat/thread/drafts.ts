import type { KeyValue } from "../../core/device";
import { readLocalJson, tryForgetLocal, tryLocalJson } from "../../core/storage/localJson";
import { OWN } from "../../core/storage/storage";
import type { Draft, ThreadChat } from "./types";

/** What others have written is kept sealed: of the message that a draft answers only this lies beside it. */
interface KeptDraft {
  text: string;
  /** of an own message: what it says, and what it is to say */
  edit?: { id: string; old?: string | undefined; text: string } | undefined;
  replyTo?: { id: string; name?: string | undefined } | undefined;
}

const START = `${OWN}draft:`;
const keyOf = ({ me, scope, scopeId }: ThreadChat) => `${START}${me.id}:${scope}:${scopeId}`;

/** What was being written when the chat was left or the app ended. */
export const readDraft = (storage: KeyValue, chat: ThreadChat): Draft => readKept(storage, keyOf(chat));

/** Whether a half-written text waits in any chat. */
export const hasDrafts = (storage: KeyValue): boolean =>
  storage.keys().some((key) => {
    if (!key.startsWith(START)) return false;
    const { text, edit } = readKept(storage, key);
    return edit !== undefined || text.trim() !== "";
  });

/** Earlier versions kept the text alone. */
function readKept(storage: KeyValue, key: string): Draft {
  const kept = readLocalJson(key, storage) as KeptDraft | string | null;
  if (typeof kept === "string") return { text: kept };
  if (typeof kept?.text !== "string") return { text: "" };
  const { text, replyTo, edit } = kept;
  return {
    text,
    ...(replyTo && { replyTo: { ...replyTo, text: "…", created_at: 0 } }),
    ...(edit && { edit: { message: { id: edit.id, text: edit.old, created_at: 0 }, text: edit.text } }),
  };
}

export function keepDraft(storage: KeyValue, chat: ThreadChat, { text, replyTo, edit }: Draft): void {
  const kept: KeptDraft = {
    text,
    replyTo: replyTo && { id: replyTo.id, name: replyTo.name },
    edit: edit && { id: edit.message.id, old: edit.message.text, text: edit.text },
  };
  if (text || replyTo || edit) tryLocalJson(keyOf(chat), kept, storage);
  else tryForgetLocal(keyOf(chat), storage);
}
