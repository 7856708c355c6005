import { errorText } from "../../core/errors/text";
import type { SyncView } from "../../core/messages/merge";
import type { Message, MessageChange } from "../../core/records";
import { type History, living, NO_HISTORY, paint, takeAnswer, takeOffline, takeOlder } from "./history";
import { createRowMemo } from "./keep";
import { createMarks } from "./marks";
import { isPending } from "./rows";
import { makeChatSnapshot, readChatSnapshot } from "./snapshot";
import { failureLine, type ThreadContext } from "./state";
import type { RowMessage } from "./types";
import { LIST_STEP, NEW_READER } from "./window";

export const NEW_ONES_DISAPPEAR = "ستختفي الرسائل الجديدة تلقائياً بعد المدة المحددة.";

/** so long a request may be overtaken on its way */
const OVERTAKEN_MS = 60_000;
/** so long a person takes to read that something they did has failed */
const READ_MS = 4_000;

/** Brings the chat's messages from the device and the server onto the screen. */
export function createRefresh(context: ThreadContext) {
  const { deps, chat, get, set, isOpen } = context;
  const { scope, scopeId } = chat;
  const { now } = deps.device.clock;
  const snapshotPlace = deps.storage.snapshotKey(scope, scopeId);
  const memo = createRowMemo<Message>();
  const marks = createMarks(context);

  let turn = 0;
  let isUnderWay = false;
  let newsMeanwhile = false;
  /** the server's time of the last answer */
  let since = 0;
  let isAnswered = false;
  let quiet = 0;
  /** what the last refresh said of its failure */
  let failure = "";
  /** what the answers told that came too late to be shown */
  let missed: MessageChange[] = [];

  async function refresh(evenNow = false): Promise<void> {
    if (isUnderWay && !evenNow) return;
    isUnderWay = true;
    const mine = ++turn;
    const isCurrent = () => isOpen() && mine === turn;
    const confirmed = get().pending.flatMap(({ id, phase }) => (phase === "sent" ? id : []));
    const left = deps.queue.departures();
    try {
      const store = await deps.store();
      const answer = await store.refresh(scope, scopeId, since);
      // What the phone itself holds may have come by another answer since.
      noteSeen(answer.messages, answer.offline ? deps.queue.departures() : left, answer.serverTime);
      if (!isCurrent()) return void missed.push(...(answer.changes ?? []));
      await marks.afterAnswer(take(answer, confirmed));
      if (isCurrent() && !answer.offline) endFailure();
    } catch (error) {
      if (!isCurrent()) return;
      failure = errorText(error, "تعذر تحميل المحادثة.");
      set({ error: failure, loaded: get().loaded === "yes" ? "yes" : "failed" });
    } finally {
      if (mine === turn) {
        isUnderWay = false;
        if (newsMeanwhile && isOpen()) {
          newsMeanwhile = false;
          void refresh();
        }
      }
    }
  }

  /**
   * What stood there before an own message left can't be that message. `left` had left when the rows were asked for;
   * the youngest by the server's clock may have come since.
   */
  function noteSeen(rows: Message[], left: number, serverTime = 0): void {
    const { sightings } = get();
    const leftBefore = ({ created_at }: Message) =>
      serverTime - created_at < OVERTAKEN_MS && serverTime > 0 ? deps.queue.departures() : left;
    const news = rows
      .filter(({ sender }) => sender === chat.me.id)
      .map((row) => [row.id, leftBefore(row)] as const)
      .filter(([id, count]) => count < (sightings.seen.get(id) ?? Number.POSITIVE_INFINITY));
    if (news.length > 0) set({ sightings: { ...sightings, seen: new Map([...sightings.seen, ...news]) } });
  }

  /** The server answers again: the line that said otherwise goes, if nothing newer took its place. */
  function endFailure(): void {
    const { error, unanswered } = get();
    const isRead = error === unanswered.error && Math.abs(now() - unanswered.since) >= READ_MS;
    if (error && (error === failure || isRead)) set({ error: "" });
    failure = "";
  }

  function take(answer: SyncView, confirmed: string[]): History {
    const { history: held, reader, rights } = get();
    if (answer.offline && isAnswered) {
      quiet++;
      set({ history: takeOffline(held, now()) });
      return get().history;
    }

    const changes = [...missed, ...(answer.changes ?? [])];
    missed = [];
    since = answer.serverTime || since;
    const rows = memo.take(answer.offline ? living(answer.messages, now()) : answer.messages);
    const isNews = rows !== held.latest || changes.length > 0 || !!answer.changesOverflow;
    quiet = isNews ? 0 : quiet + 1;
    const taken = takeAnswer(held, { ...answer, changes }, rows, { atBottom: reader.atBottom, now: now() });
    const history = { ...taken.history, offline: !!answer.offline };

    if (!answer.offline && !answer.viaStore && (isNews || !isAnswered))
      void deps.storage.localWrite(snapshotPlace, makeChatSnapshot(answer, now()));
    // Whoever writes here has to know it, also when somebody else has chosen it.
    const isNewTimer = !isAnswered || history.disappear !== held.disappear;
    const isTimed = isNewTimer && history.disappear > 0 && !rights.closed;
    isAnswered = true;

    set({
      history,
      loaded: "yes",
      // What the reader looked at is gone: the list opens at its end again.
      ...(taken.leftGap && { reader: NEW_READER }),
      ...(isTimed && { notice: NEW_ONES_DISAPPEAR }),
      ...(answer.changesOverflow && { notice: "تغيّر أرشيف المحادثة؛ يمكنك تحميل الرسائل القديمة مجدداً." }),
    });
    // What was confirmed before the request began goes in any case: when an early try had arrived unnoticed, it stands
    // further up by now.
    if (!answer.offline) deps.queue.arrived(chat, new Set([...confirmed, ...rows.map(({ id }) => id)]));
    return history;
  }

  /** The chat opens, or was cleared: nothing that was known counts. */
  function forget(): void {
    memo.clear();
    marks.reset();
    missed = [];
    since = 0;
    quiet = 0;
    isAnswered = false;
    isUnderWay = false;
    newsMeanwhile = false;
    turn++;
  }

  return {
    refresh,
    markRead: marks.markRead,
    quiet: () => quiet,
    noteActivity(): void {
      quiet = 0;
      marks.noteActivity();
    },
    leave: marks.leave,

    /** Something new is at the server. An answer under way may have been given before that. */
    hearNews(): void {
      if (isUnderWay) newsMeanwhile = true;
      else void refresh();
    },

    /** Shows what the device holds, unless the server is faster. */
    async firstPaint(): Promise<void> {
      const left = deps.queue.departures();
      const stored = await deps
        .store()
        .then((store) => store.open(scope, scopeId))
        .catch(() => undefined);
      const kept = stored ?? readChatSnapshot(await deps.storage.localRead(snapshotPlace));
      const { history } = get();
      if (!kept || !isOpen() || isAnswered || history.latest.length > 0) return;
      // The rows that the answer brings unchanged are then drawn already.
      const messages = memo.take(kept.messages);
      noteSeen(messages, left);
      set({ history: paint(history, { ...kept, messages }, now()), loaded: "yes" });
    },

    async loadOlderMessages(rows: RowMessage[]): Promise<void> {
      const from = rows.find((row) => !isPending(row)) as Message | undefined;
      if (get().isLoadingOlder || !from) return;
      set({ isLoadingOlder: true, error: "", history: { ...get().history, keepsOlder: true } });
      try {
        const store = await deps.store();
        const page = await store.older(scope, scopeId, from);
        if (!isOpen()) return;
        const { history, reader } = get();
        const grown = takeOlder(history, from, page, now());
        const first = page.messages.at(-LIST_STEP) ?? page.messages[0];
        if (grown) set({ history: grown, reader: { ...reader, anchor: first?.id } });
      } catch (error) {
        if (isOpen()) set(failureLine(error, "تعذر تحميل الرسائل الأقدم.", now()));
      } finally {
        set({ isLoadingOlder: false });
      }
    },

    forget,

    /** The chat was cleared on some screen: the device keeps nothing of it either. */
    async clear(): Promise<void> {
      forget();
      set({ history: NO_HISTORY });
      void deps.storage.localWrite(snapshotPlace, null);
      const store = await deps.store();
      void store.forget(scope, scopeId).catch(() => {});
      await refresh(true);
    },
  };
}
