import { LONGEST_MESSAGE, type Message } from "../../core/records";
import type { ComposerView } from "./types";

export const EMPTY_COMPOSER: ComposerView = { draft: "", caret: 0, focus: 0, purpose: { kind: "write" } };

/** The message that is being written: during an edit the one from before it. */
export const writtenIn = ({ draft, purpose }: ComposerView): string =>
  purpose.kind === "edit" ? purpose.draft : draft;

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
  const purpose = { kind: "edit", message, saving: false, draft: writtenIn(composer) } as const;
  return focused(composer, { draft, caret: draft.length, purpose });
};

export function replyTo(composer: ComposerView, message: Message): ComposerView {
  // The text of an edit would become a new message.
  const left = composer.purpose.kind === "edit" ? emptied(composer) : composer;
  return focused(left, { purpose: { kind: "write", replyTo: message } });
}

/** The draft was sent, or an edit is over and what was being written before it is back. */
export function emptied(composer: ComposerView): ComposerView {
  const draft = composer.purpose.kind === "edit" ? composer.purpose.draft : "";
  return { ...composer, draft, caret: draft.length, purpose: { kind: "write" } };
}

/** Messages that are gone can't be answered any more. */
export function withoutReplyTo(composer: ComposerView, gone: string[]): ComposerView {
  const { purpose } = composer;
  const isGone = purpose.kind === "write" && purpose.replyTo && gone.includes(purpose.replyTo.id);
  return isGone ? { ...composer, purpose: { kind: "write" } } : composer;
}
