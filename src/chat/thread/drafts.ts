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

/** A full phone keeps what it refuses only here, by key. */
const unkept = new WeakMap<KeyValue, Map<string, KeptDraft>>();
export const forgetUnkept = (storage: KeyValue) => void unkept.delete(storage);

/** What was being written when the chat was left or the app ended. */
export const readDraft = (storage: KeyValue, chat: ThreadChat): Draft => readKept(storage, keyOf(chat));

/** Whether a half-written text waits in any chat. */
export const hasDrafts = (storage: KeyValue): boolean =>
  [...storage.keys(), ...(unkept.get(storage)?.keys() ?? [])].some((key) => {
    if (!key.startsWith(START)) return false;
    const { text, edit } = readKept(storage, key);
    return edit !== undefined || text.trim() !== "";
  });

/** Earlier versions kept the text alone. */
function readKept(storage: KeyValue, key: string): Draft {
  const kept = (unkept.get(storage)?.get(key) ?? readLocalJson(key, storage)) as KeptDraft | string | null;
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
  const key = keyOf(chat);
  const isEmpty = !text && !replyTo && !edit;
  const isKept = isEmpty ? tryForgetLocal(key, storage) : tryLocalJson(key, kept, storage);
  const refused = unkept.get(storage) ?? new Map<string, KeptDraft>();
  unkept.set(storage, refused);
  if (isKept) refused.delete(key);
  else refused.set(key, kept);
}
