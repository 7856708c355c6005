/*
 * Carries out what a person chooses for messages: most actions post to the server, revise the rows
 * held in the thread's state and then ask for a fresh answer. Edits, pins and removals wait for
 * the server before the rows change, while a reaction shows at once and is taken back on failure.
 * Stars live in the device's storage, and copying and translating go through `deps`. The chat may
 * close during any wait, so state is read anew and `isOpen` is asked before rows change.
 */
import type { Message, Reaction } from "../../core/records";
import { statusOf } from "../../core/server/answer";
import { addText, emptied, withoutReplyTo } from "./composer";
import { changeRows, deletedRow } from "./history";
import { isCopyable, toggledStars } from "./selection";
import { readStars, writeStars } from "./stars";
import { failureLine, type RefreshNow, type ThreadContext } from "./state";
import type { RowMessage } from "./types";

/** What a person does to messages that the server has. Each shows its own failure, and no earlier one. */
export function createMessageActions({ deps, chat, get, set, isOpen }: ThreadContext, refreshNow: RefreshNow) {
  const me = chat.me.id;
  const post = (action: string, fields: object) =>
    deps.api("/messages", { action, scope: chat.scope, scopeId: chat.scopeId, ...fields });

  // A failure that arrives after the chat was closed is dropped, as there is no thread left to
  // show it in.
  function fail(error: unknown, otherwise: string): void {
    if (isOpen()) set(failureLine(error, otherwise, deps.device.clock.now()));
  }

  // Runs over both the newest page and the older rows, so a caller needn't know which of them
  // holds the message.
  const change = (rows: (rows: Message[]) => Message[]) => set({ history: changeRows(get().history, rows) });

  const changeOne = (id: string, fields: Partial<Message>) =>
    change((rows) => rows.map((row) => (row.id === id ? { ...row, ...fields } : row)));
  const setReactions = (id: string, reactions: Reaction[]) => changeOne(id, { reactions });

  return {
    async saveEdit(): Promise<void> {
      const { composer } = get();
      const { purpose } = composer;
      const text = composer.draft.trim();
      // The `saving` flag keeps a second press from posting the same edit twice, and an empty text
      // is never sent as an edit.
      if (purpose.kind !== "edit" || purpose.saving || !text) return;
      // Nothing changed, so the edit closes without a request. The draft was trimmed first: added
      // spaces at its ends don't count as a change.
      if (text === purpose.message.text) return set({ composer: emptied(composer) });
      // Takes the composer as it stands now, not as it was when saving began, so that a draft
      // typed during the request isn't overwritten.
      const saving = (isSaving: boolean) => {
        const now = get().composer;
        if (now.purpose.kind === "edit") set({ composer: { ...now, purpose: { ...now.purpose, saving: isSaving } } });
      };
      set({ error: "" });
      saving(true);
      try {
        await post("edit", { id: purpose.message.id, text });
        if (!isOpen()) return;
        // The server's next answer may not reach up to this row.
        changeOne(purpose.message.id, { text, edited_at: deps.device.clock.now() });
        const { composer: now } = get();
        // The person may have left the edit and begun something else.
        if (now.purpose.kind === "edit" && now.purpose.message === purpose.message) set({ composer: emptied(now) });
        refreshNow();
      } catch (error) {
        fail(error, "تعذر تعديل الرسالة.");
        saving(false);
        const { composer: now } = get();
        // It was deleted meanwhile: what was typed is a draft from now on.
        if (statusOf(error) === 404 && now.purpose.kind === "edit" && now.purpose.message === purpose.message)
          set({ composer: addText(emptied(now), now.draft) ?? now });
      }
    },

    async togglePin(message: Message): Promise<void> {
      const isPinned = !!message.pinned_at;
      set({ selected: [], error: "" });
      try {
        await post(isPinned ? "unpin" : "pin", { id: message.id });
        if (!isOpen()) return;
        // 0 counts as not pinned, so the next toggle of this row pins it again.
        changeOne(message.id, { pinned_at: isPinned ? 0 : deps.device.clock.now() });
        set({ notice: isPinned ? "أُلغي تثبيت الرسالة." : "ثُبّتت الرسالة." });
        refreshNow();
      } catch (error) {
        fail(error, "تعذر تثبيت الرسالة.");
      }
    },

    async removeMessages(action: "hide" | "delete", messages: RowMessage[]): Promise<void> {
      set({ selected: [], dialog: undefined, error: "" });
      const gone: string[] = [];
      try {
        // One after the other, and the first failure ends the loop. If the second of three fails,
        // only the first is in `gone`: it still changes on the screen, the third is never asked
        // for, and the error stays visible.
        for (const { id } of messages) {
          await post(action, { id });
          gone.push(id);
        }
      } catch (error) {
        fail(error, "تعذر تعديل الرسالة.");
      }
      if (gone.length === 0 || !isOpen()) return;
      const now = deps.device.clock.now();
      // A hidden message leaves the list, while a deleted one keeps its row, emptied and marked
      // with the time.
      change((rows) =>
        action === "hide"
          ? rows.filter(({ id }) => !gone.includes(id))
          : rows.map((row) => (gone.includes(row.id) ? deletedRow(row, now) : row)),
      );
      set({ composer: withoutReplyTo(get().composer, gone) });
      refreshNow();
    },

    async toggleReaction(message: Message, emoji: string): Promise<void> {
      const before = message.reactions ?? [];
      const isSame = before.some(({ u, e }) => u === me && e === emoji);
      // One person has one reaction to a message, so the own one goes first. Pressing the same
      // emoji again leaves only the others and sends null; a different emoji takes the old one's
      // place.
      const others = before.filter(({ u }) => u !== me);
      set({ selected: [], error: "" });
      setReactions(message.id, isSame ? others : [...others, { e: emoji, u: me }]);
      try {
        await post("react", { id: message.id, emoji: isSame ? null : emoji });
      } catch (error) {
        fail(error, "تعذر إرسال التفاعل.");
        // The server's next answer may not reach up to this row.
        if (isOpen()) setReactions(message.id, before);
      }
      if (isOpen()) refreshNow();
    },

    toggleStars(messages: RowMessage[]): void {
      const ids = messages.map(({ id }) => id);
      // Another page of this browser may have given some, too.
      const before = readStars(deps.device.storage, chat);
      const stars = toggledStars(before, ids);
      writeStars(deps.device.storage, chat, stars);
      // Only when every chosen message had a star does the notice speak of removal: with `a`
      // starred and `a` and `b` chosen, it tells of adding.
      const isRemoved = ids.every((id) => before.includes(id));
      set({ stars, selected: [], error: "", notice: isRemoved ? "أُزيلت النجمة." : "أُضيفت النجمة." });
    },

    async copyMessages(messages: RowMessage[]): Promise<void> {
      const texts = messages.filter(isCopyable).map(({ text }) => text);
      try {
        // The selection is cleared only after the copying worked, so a failure leaves the rows
        // selected for another try.
        await deps.copyText(texts.join("\n"));
        set({ notice: "نُسخ النص.", selected: [], error: "" });
      } catch {
        set({ error: "تعذر النسخ من هذا الجهاز." });
      }
    },

    async translateMessage({ id, text = "" }: RowMessage): Promise<void> {
      // Works on a copy of the map, so whoever holds the previous one sees a new object rather
      // than a silent change. Without a translation the entry goes, which also removes the "…"
      // after a failure.
      const show = (translation?: string) => {
        const translations = new Map(get().translations);
        if (translation) translations.set(id, translation);
        else translations.delete(id);
        set({ translations });
      };
      set({ selected: [], error: "" });
      show("…");
      const translation = await deps.translateText(text).catch((error) => {
        fail(error, "تعذرت الترجمة.");
        return undefined;
      });
      if (isOpen()) show(translation);
    },
  };
}
