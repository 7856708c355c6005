/*
 * Keeps the state of one chat and turns it into the view that is read with `get` and `subscribe`.
 * Changes of that state, from the person, the server or an event, go through `set`: it matches
 * pending messages with arrived ones, merges both into rows, fits selection, composer and reader
 * to them, keeps the draft and publishes. The helpers work on the same state through a context and
 * ask for the lists through one shared refresh. Polling and listening begin with `open` and end
 * with the function it returns.
 */
import type { Undo } from "../../core/events";
import type { Message } from "../../core/records";
import { createStore, keepLast } from "../../core/store";
import { chatKeyOf, type PendingMessage } from "../send/pending";
import { createActions } from "./actions";
import { keptOf, withFoundReplyTo, withoutArrivedEdit, withoutReplyTo } from "./composer";
import { keepDraft, readDraft } from "./drafts";
import type { History } from "./history";
import { keepIfSameItems } from "./keep";
import { createMessageActions } from "./messageActions";
import { createOutgoing } from "./outgoing";
import { BUSY_MS, chatPollInterval, createPoll } from "./pace";
import { plainVisibleMessages } from "./plainMessages";
import { createPresenter } from "./present";
import { createPress } from "./press";
import { createRefresh } from "./refresh";
import { isPending, mergeRows } from "./rows";
import { createSearch } from "./search";
import { isCopyable } from "./selection";
import { readStars } from "./stars";
import { firstState, type ThreadContext, type ThreadDeps, type ThreadState } from "./state";
import { findTwins, type Sightings, type Twins } from "./twins";
import type { RowMessage, Thread, ThreadChat } from "./types";
import { followRows, NEW_READER } from "./window";

/** so long a notice is told: its animation takes as long */
const NOTICE_MS = 4_200;

/** One open chat: what it shows, and everything that can be done in it. */
export function createThread(deps: ThreadDeps, chat: ThreadChat): Thread {
  const { clock, events, page, storage } = deps.device;
  // `set` tells by identity whether the rows changed, so unchanged input has to give back the same
  // array.
  const merge = keepLast(mergeRows);
  const recognise = keepLast((before: Twins, pending: PendingMessage[], { older, latest }: History, known: Sightings) =>
    findTwins(before, pending, [...older, ...latest], known),
  );
  const present = createPresenter(chat);
  const plain = keepLast(plainVisibleMessages);
  let state = firstState(readStars(storage, chat), readDraft(storage, chat));
  let rows: RowMessage[] = [];
  // Rises with each `open`, so that late answers and closers of an earlier opening can tell that
  // they are out of date.
  let openings = 0;
  let isOpen = false;
  let endNotice: Undo = () => {};
  const view = createStore(present(state, rows));

  /** Every change of the thread goes through here. */
  function set(change: Partial<ThreadState>): void {
    const before = keptOf(state.composer);
    // Counts the times a notice is told, so that the same words told twice still make a change.
    state = { ...state, ...change, noticed: state.noticed + (change.notice ? 1 : 0) };
    if (change.notice) {
      // Without this, a notice told 4,000 ms after another would be ended by the older timer,
      // after 200 ms. The empty notice set by the timer is neither counted nor timed.
      endNotice();
      endNotice = clock.after(NOTICE_MS, () => set({ notice: "" }));
    }
    const { pending, history } = state;
    // Comes before the merge, which needs the matches to show a message once when it is both
    // pending and arrived.
    const twins = recognise(state.twins, pending, history, state.sightings);
    if (twins !== state.twins) state = { ...state, twins };
    const merged = merge(pending, history.older, history.latest, twins);
    if (merged !== rows) {
      // A selected message that has left the rows must leave the selection too, or an action would
      // reach what nobody sees.
      const ids = new Set(merged.map(({ id }) => id));
      const selected = state.selected.filter((id) => ids.has(id));
      // The composer first finds the text of what it answers, then drops an edit that the rows
      // show as arrived. `followRows` needs the old rows beside the new, so `rows` is replaced
      // after it.
      state = {
        ...state,
        selected: keepIfSameItems(state.selected, selected),
        composer: withoutArrivedEdit(withFoundReplyTo(state.composer, merged), merged),
        ...followRows(state.reader, rows, merged),
      };
      rows = merged;
    }
    const kept = keptOf(state.composer);
    // Compares what a draft consists of, so that changes elsewhere in the state don't write to
    // storage.
    const isSame =
      kept.text === before.text && kept.replyTo?.id === before.replyTo?.id && kept.edit?.text === before.edit?.text;
    // An edit that fails when the chat is closed must not take the place of what is written there by now.
    if (!isSame && isOpen) keepDraft(storage, chat, kept);
    view.set(present(state, rows));
  }

  const context: ThreadContext = { deps, chat, get: () => state, set, isOpen: () => isOpen };
  const refreshes = createRefresh(context);
  const refreshNow = () => void refreshes.refresh(true);
  const outgoing = createOutgoing(context, refreshNow);
  const messages = createMessageActions(context, refreshNow);
  const search = createSearch(context);
  const actions = createActions({ ...context, rows: () => rows, refreshes, outgoing, messages, search });

  const select = (selected: string[]) => set({ selected });
  const press = createPress(clock, {
    // The set keeps a row that is held twice from being selected twice.
    add: (id) => select([...new Set([...state.selected, id])]),
    toggle: (id) =>
      select(state.selected.includes(id) ? state.selected.filter((one) => one !== id) : [...state.selected, id]),
    felt: deps.feelHold,
  });

  let busyUntil = 0;
  const poll = createPoll(
    clock,
    () => chatPollInterval({ live: deps.live.isConnected(), busy: clock.now() < busyUntil, quiet: refreshes.quiet() }),
    () => void refreshes.refresh(),
  );

  function noteActivity(): void {
    busyUntil = clock.now() + BUSY_MS;
    refreshes.noteActivity();
  }

  function follow(isVisible: boolean): void {
    // Runs on both changes: coming back starts from a stopped poll, so there are never two.
    poll.stop();
    refreshes.leave();
    if (!isVisible) return;
    noteActivity();
    refreshes.hearNews();
    poll.start();
  }

  function clear(): void {
    // Noted before the refresh empties the rows, so that an answer to one of them can be taken out
    // of the composer.
    const gone = rows.map(({ id }) => id);
    set({ selected: [], composer: withoutReplyTo(state.composer, gone) });
    void refreshes.clear();
  }

  function cancel(message: RowMessage): void {
    // Nothing returns to the composer unless the cancelling worked and the message was a pending
    // text without a file.
    if (!outgoing.cancel(message) || !isPending(message) || message.file || !isCopyable(message)) return;
    actions.takeBack(message.text ?? "");
  }

  const key = chatKeyOf(chat);

  return {
    chat,
    actions,
    bubble: {
      ...press,
      pick(message, only) {
        // `only` replaces the selection, also with a pending message; adding to it passes pending
        // ones over.
        if (only) select([message.id]);
        else if (!isPending(message)) select([...new Set([...state.selected, message.id])]);
      },
      react: (message, emoji) => void messages.toggleReaction(message as Message, emoji),
      retry: outgoing.retry,
      pause: outgoing.pause,
      resume: outgoing.retry,
      cancel,
    },
    plainMessages: () => plain(rows),
    get: view.get,
    subscribe: view.subscribe,

    setRights({ closed = false, canModerate = false }) {
      const before = state.rights;
      // A right that isn't given counts as false, so `{}` takes both away. Equal rights cause no
      // change.
      if (before.closed !== closed || before.canModerate !== canModerate) set({ rights: { closed, canModerate } });
    },

    setCovered(isCovered) {
      // Set first, because `markRead` goes by it.
      set({ isCovered });
      refreshes.markRead();
    },

    open(at) {
      const opening = ++openings;
      isOpen = true;
      refreshes.forget();
      set({ reader: NEW_READER, isCovered: false });
      noteActivity();
      let wanted = at;
      // Called twice: with the phone's rows it jumps if the message is among them, and after a
      // loaded answer in any case, so that one further up can be told. `wanted` is emptied to jump
      // once.
      const goThere = (isLoaded: boolean) => {
        if (!wanted || opening !== openings || !isOpen) return;
        if (!isLoaded && !rows.some(({ id }) => id === wanted)) return;
        actions.jumpToMessage(wanted);
        wanted = undefined;
      };
      void refreshes.firstPaint().then(() => goThere(false));
      void refreshes.refresh().then(() => goThere(state.loaded === "yes"));
      // Behind another page the poll waits; `follow` starts it when the chat is seen.
      if (page.visible()) poll.start();
      const undos: Undo[] = [
        outgoing.open(),
        page.onVisibility(follow),
        page.onActivity(noteActivity),
        events.listen("push", () => page.visible() && refreshes.hearNews()),
        events.listen("chat-cleared", (cleared) => cleared === key && clear()),
        events.listen("chat-action", ({ key: wanted, action, seconds }) => {
          // Here `wanted` is the chat that the event is for, not the message to jump to.
          if (wanted !== key) return;
          if (action === "search") actions.openSearch();
          if (action === "pin") {
            // Back to the first pin, so that the jump begins there wherever the last one ended.
            set({ pin: 0 });
            actions.jumpToNextPin();
          }
          if (action === "disappear" && typeof seconds === "number")
            set({ history: { ...state.history, disappear: seconds } });
        }),
      ];
      return () => {
        // A second call, or one from before a newer `open`, must not close the chat that is open
        // now.
        if (opening !== openings || !isOpen) return;
        // Comes while the chat still counts as open, so that a read that is held back can go out.
        refreshes.leave();
        isOpen = false;
        poll.stop();
        press.cancelHold();
        search.cancel();
        endNotice();
        for (const undo of undos) undo();
      };
    },
  };
}
