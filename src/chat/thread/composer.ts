import { LONGEST_MESSAGE, type Message } from "../../core/records";
import type { ComposerView, Draft, RowMessage } from "./types";

export const EMPTY_COMPOSER: ComposerView = { draft: "", caret: 0, focus: 0, purpose: { kind: "write" } };

/** The message that is being written: during an edit the one from before it. */
export const writtenIn = ({ draft, purpose }: ComposerView): Draft =>
  purpose.kind === "edit" ? purpose.before : { text: draft, replyTo: purpose.replyTo };

/** What waits for the next opening: with it an edit, once that has changed something. */
export function keptOf(composer: ComposerView): Draft {
  const { draft, purpose } = composer;
  const isChanged = purpose.kind === "edit" && draft !== purpose.message.text;
  return { ...writtenIn(composer), edit: isChanged ? { message: purpose.message, text: draft } : undefined };
}

/** Goes on with what was being written. */
const goOn = (composer: ComposerView, { text, replyTo }: Draft): ComposerView => ({
  ...composer,
  draft: text,
  caret: text.length,
  purpose: { kind: "write", replyTo },
});

/** As the chat opens. */
export function composerOf(draft: Draft): ComposerView {
  const composer = goOn(EMPTY_COMPOSER, draft);
  if (!draft.edit) return composer;
  const { message, text } = draft.edit;
  return { ...editMessage(composer, message), draft: text, caret: text.length, focus: 0 };
}

const focused = (composer: ComposerView, change: Partial<ComposerView>): ComposerView => ({
  ...composer,
  ...change,
  focus: composer.focus + 1,
});

/** A text takes the place of the draft; nothing when it is blank or too long. */
export function takeText(composer: ComposerView, text: string, caret = text.length): ComposerView | undefined {
  if (!text.trim() || text.length > LONGEST_MESSAGE) return undefined;
  return focused(composer, { draft: text, caret });
}

/** A text that isn't to go out any more is back where it was written, unless something else is being written there. */
export const takeBack = (composer: ComposerView, text: string): ComposerView | undefined =>
  composer.purpose.kind === "write" && !composer.draft.trim() ? takeText(composer, text) : undefined;

/** A text goes on a new line under the draft. */
export function addText(composer: ComposerView, text: string): ComposerView | undefined {
  if (!text.trim()) return undefined;
  const before = composer.draft.trimEnd();
  return takeText(composer, before ? `${before}\n${text}` : text);
}

/** A text goes into the draft, the caret behind it. The box has no focus then: a panel covers the keyboard. */
export function insertText(composer: ComposerView, text: string, from: number, to: number): ComposerView | undefined {
  const draft = composer.draft.slice(0, from) + text + composer.draft.slice(to);
  return draft.length > LONGEST_MESSAGE ? undefined : { ...composer, draft, caret: from + text.length };
}

export const editMessage = (composer: ComposerView, message: Message): ComposerView => {
  const draft = message.text ?? "";
  const purpose = { kind: "edit", message, saving: false, before: writtenIn(composer) } as const;
  return focused(composer, { draft, caret: draft.length, purpose });
};

export function replyTo(composer: ComposerView, message: Message): ComposerView {
  // The text of an edit would become a new message.
  const left = composer.purpose.kind === "edit" ? emptied(composer) : composer;
  return focused(left, { purpose: { kind: "write", replyTo: message } });
}

/** The draft was sent, or an edit is over and what was being written before it is back. */
export function emptied(composer: ComposerView): ComposerView {
  return goOn(composer, composer.purpose.kind === "edit" ? composer.purpose.before : { text: "" });
}

function withReplyTo(composer: ComposerView, replyTo: Message | undefined): ComposerView {
  const { purpose } = composer;
  if (purpose.kind === "write") return { ...composer, purpose: { kind: "write", replyTo } };
  return { ...composer, purpose: { ...purpose, before: { ...purpose.before, replyTo } } };
}

/**
 * Of the message that a kept draft answers the phone knows hardly more than the name, until it stands in the list. What
 * the list says later of any answered message counts, too: it may be deleted by then.
 */
export function withFoundReplyTo(composer: ComposerView, rows: RowMessage[]): ComposerView {
  const { replyTo } = writtenIn(composer);
  const found = replyTo && rows.find(({ id }) => id === replyTo.id);
  if (!found || found === replyTo) return composer;
  return withReplyTo(composer, "deleted_at" in found && found.deleted_at ? undefined : (found as Message));
}

/** An edit may have arrived though its answer didn't, or came after the chat was left. */
export function withoutArrivedEdit(composer: ComposerView, rows: RowMessage[]): ComposerView {
  const { draft, purpose } = composer;
  if (purpose.kind !== "edit" || purpose.saving) return composer;
  const { id, text } = purpose.message;
  const isThere = rows.some((row) => row.id === id && row.text !== text && row.text === draft.trim());
  return isThere ? emptied(composer) : composer;
}

/** Messages that are gone can't be answered any more. */
export function withoutReplyTo(composer: ComposerView, gone: string[]): ComposerView {
  const { replyTo } = writtenIn(composer);
  return replyTo && gone.includes(replyTo.id) ? withReplyTo(composer, undefined) : composer;
}
