/*
 * Turns what a person does in an open chat into changes of the thread's view state and into calls
 * to refreshes, outgoing, messages and search. The steps read the state through get at the moment
 * they run and write a new object through set, so a later step sees what an earlier one stored.
 * Composer changes come from helpers that answer undefined when they refuse, and the state then
 * stays untouched. Sending settles the composer and moves the view before the message is handed
 * over.
 */
import { LONGEST_MESSAGE, type Message } from "../../core/records";
import { addText, editMessage, emptied, insertText, replyTo, takeBack, takeText } from "./composer";
import type { createMessageActions } from "./messageActions";
import type { createOutgoing } from "./outgoing";
import { type createRefresh, NEW_ONES_DISAPPEAR } from "./refresh";
import type { createSearch } from "./search";
import type { ThreadContext } from "./state";
import type { ComposerView, RowMessage, Sendable, ThreadActions } from "./types";
import { scrolledTo, showMoreAbove, showRow, toNewest } from "./window";

interface Parts extends ThreadContext {
  /** every row that the thread holds */
  rows(): RowMessage[];
  refreshes: ReturnType<typeof createRefresh>;
  outgoing: ReturnType<typeof createOutgoing>;
  messages: ReturnType<typeof createMessageActions>;
  search: ReturnType<typeof createSearch>;
}

/** What the screens can ask of the thread. */
export function createActions(parts: Parts): ThreadActions {
  const { deps, chat, get, set, rows, refreshes, outgoing, messages, search } = parts;
  const { clock } = deps.device;

  /** False when the change was refused. */
  function changeComposer(composer: ComposerView | undefined): boolean {
    if (composer) set({ composer });
    return composer !== undefined;
  }

  function jumpToMessage(id: string): void {
    // Without a matching row among those held the view stays where it is, and a notice points to
    // the older messages.
    const reader = showRow(get().reader, rows(), id);
    if (reader) set({ reader, scroll: { to: "message", id } });
    else set({ notice: "هذه الرسالة أقدم من المحمّلة. اضغط «رسائل أقدم» للوصول إليها." });
  }

  function jumpToPin(position: number): void {
    const { pinned } = get().history;
    // The remainder lets the position run in a circle: with three pins, position 3 shows pinned[0]
    // again and stores 1. Without pins it is NaN, which finds nothing, and the step ends below.
    const pin = pinned[position % pinned.length];
    if (!pin) return;
    jumpToMessage(pin.id);
    // Stored even when the jump found no row, so the next tap moves on to the following pin.
    set({ pin: (position % pinned.length) + 1 });
  }

  /** The list's end is in view. */
  function sawBottom(): void {
    const { reader } = get();
    // While the reader has an end, the bottom of the shown rows doesn't count as the bottom of the
    // chat, and nothing is marked as read.
    if (reader.end !== undefined) return;
    if (!reader.atBottom || reader.newBelow) set({ reader: { ...reader, atBottom: true, newBelow: false } });
    refreshes.markRead();
  }

  function sendFromComposer(content: Sendable = {}): void {
    const { composer, rights, reader } = get();
    const { purpose } = composer;
    const { file, payload, sticker, caption = "" } = content;
    const isDraft = !file && !payload && !sticker;
    // Only the draft itself can save an edit. A file, payload or sticker sent during one goes out
    // as a message of its own.
    if (purpose.kind === "edit" && isDraft) return void messages.saveEdit();
    const written = (sticker ?? composer.draft).trim();
    // A file takes its caption and leaves the draft alone, a payload has no text, and a sticker
    // goes before the draft.
    const text = file ? caption : payload ? "" : written;
    if (rights.closed || (!file && !payload && !text)) return;

    const answered = purpose.kind === "write" ? purpose.replyTo?.id : undefined;
    // An answer is used up by whatever is sent, so the next message doesn't answer it again. An
    // open edit stays as it is, and so does a draft beside a file or sticker.
    const settled: ComposerView = purpose.kind === "write" ? { ...composer, purpose: { kind: "write" } } : composer;
    const end = { ...toNewest(reader), atBottom: true };
    set({ composer: isDraft ? emptied(composer) : settled, reader: end, error: "" });
    // Whatever the phone's clock says, the new message comes after all that its writer has seen.
    const createdAt = Math.max(clock.now(), (rows().at(-1)?.created_at ?? 0) + 1);
    // text and replyTo stand after the spread so that they win over fields of the same name in
    // content.
    outgoing.compose({ ...content, text, replyTo: answered }, createdAt);
  }

  const startEdit = (message: Message) => set({ composer: editMessage(get().composer, message), selected: [] });

  /** A dialog is done. */
  function finish(notice: string): void {
    set({ dialog: undefined, error: "", notice });
  }

  return {
    refreshThread: () => void refreshes.refresh(),
    loadOlderMessages() {
      // Rows already held are shown first; only when this yields no reader are older ones loaded.
      const reader = showMoreAbove(get().reader, rows());
      if (reader) set({ reader });
      else void refreshes.loadOlderMessages(rows());
    },
    jumpToMessage,
    jumpToNewest() {
      // Must come before sawBottom, which reads the reader again and would stop at an end that is
      // still set.
      set({ reader: toNewest(get().reader), scroll: { to: "bottom", smooth: true } });
      sawBottom();
    },
    jumpToNextPin: () => jumpToPin(get().pin),
    scrolled(place) {
      const { reader } = get();
      const moved = scrolledTo(reader, rows(), place);
      // The same object back means that nothing moved, which spares a state change on such scroll
      // events.
      if (moved !== reader) set({ reader: moved });
      if (moved.atBottom) refreshes.markRead();
    },
    sawBottom,

    openSearch: search.open,
    closeSearch: search.close,
    search: search.search,
    pickResult(id) {
      search.close();
      jumpToMessage(id);
    },

    clearSelection: () => set({ selected: [] }),
    replyTo: (message) => set({ composer: replyTo(get().composer, message), selected: [] }),
    togglePin: (message) => void messages.togglePin(message),
    toggleStars: messages.toggleStars,
    copyMessages: (chosen) => void messages.copyMessages(chosen),
    translateMessage: (message) => void messages.translateMessage(message),
    toggleReaction: (message, emoji) => void messages.toggleReaction(message as Message, emoji),
    removeMessages: (action, gone) => void messages.removeMessages(action, gone),

    type(draft, caret) {
      set({ composer: { ...get().composer, draft: draft.slice(0, LONGEST_MESSAGE), caret } });
      // The box itself has cut what was pasted, and tells nobody.
      if (draft.length >= LONGEST_MESSAGE) set({ notice: "هذا أطول ما تتسع له الرسالة. ما زاد عنه يُقصّ." });
      // An emptied box doesn't count as typing, nor does a draft outside these two scopes.
      const tellsTyping = chat.scope === "dm" || chat.scope === "group";
      if (draft && tellsTyping) deps.live.typing(chat.scope, chat.scopeId);
    },
    moveCaret: (caret) => set({ composer: { ...get().composer, caret } }),
    takeText: (text, caret) => changeComposer(takeText(get().composer, text, caret)),
    takeBack: (text) => changeComposer(takeBack(get().composer, text)),
    addText(text, how) {
      const { composer } = get();
      const added = addText(composer, text);
      // addText raises the focus count by one; putting the old count back adds the text without
      // asking for focus.
      return changeComposer(added && how === "quietly" ? { ...added, focus: composer.focus } : added);
    },
    insertText: (text, from, to) => void changeComposer(insertText(get().composer, text, from, to)),
    startEdit,
    // Brings back the draft and the answer from before the edit, which emptied finds in the
    // purpose.
    cancelEdit: () => set({ composer: emptied(get().composer) }),
    cancelReply: () => set({ composer: { ...get().composer, purpose: { kind: "write" } } }),
    sendFromComposer,

    openDialog: (dialog) => set({ dialog }),
    closeDialog: () => set({ dialog: undefined }),
    forwarded() {
      finish("أُعيد توجيه الرسالة.");
      void refreshes.refresh();
    },
    senderBlocked(name) {
      finish(`تم حظر ${name}.`);
      void refreshes.refresh();
    },
    timerChanged(seconds) {
      // Shown at once from the seconds given here, without waiting for a refresh; 0 counts as
      // switched off.
      set({ history: { ...get().history, disappear: seconds } });
      finish(seconds ? NEW_ONES_DISAPPEAR : "أُوقف اختفاء الرسائل.");
    },
    messageScheduled() {
      set({ composer: emptied(get().composer) });
      finish("ستُرسل الرسالة في الوقت الذي اخترته.");
    },
    showError: (error) => set({ error }),
  };
}
