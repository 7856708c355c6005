/*
 * Draws the scrolling list of a conversation, with all that may stand in it: the button for older
 * messages, the intro, the states of loading, emptiness and failure, and the rows grouped by day.
 * `useMessageScroll` supplies the ref of the scrolling element, which is also handed to the part
 * that governs what a screen reader is told. The small parts read the store by themselves, so that
 * a change that concerns one of them needn't come through the list.
 */
import { History } from "lucide-react";
import type { ReactNode, RefObject } from "react";
import { useStore } from "../../core/store";
import { Pill } from "../../ui/buttons";
import { useNewsTold } from "../../ui/useNewsTold";
import { isCallLog } from "../bubble/content";
import { MessageBubble } from "../bubble/MessageBubble";
import type { RowMessage, ShownRow, Thread } from "../thread/types";
import { ReactionBar } from "./ReactionBar";
import { useMessageScroll } from "./useMessageScroll";
import "./MessageList.css";

interface Props {
  thread: Thread;
  /** what all bubbles are told alike */
  common: { meName: string; mePhoto: string; peerName: string };
  /** above the first message, once nothing older is left */
  intro: ReactNode;
}

export function MessageList({ thread, common, intro }: Props) {
  const { scope, scopeId, me } = thread.chat;
  const list = useMessageScroll(thread);
  const rows = useStore(thread, (view) => view.rows);
  const { state, older } = useStore(thread, (view) => ({ state: view.list, older: view.older }));
  // Having nothing older isn't enough: while the list loads or after it has failed, the intro
  // would stand above messages that aren't there.
  const isComplete = older === "none" && (state === "rows" || state === "empty");
  return (
    <div className="v2-message-area">
      <div ref={list} className="v2-messages" aria-live="off" aria-busy={state === "loading"}>
        <div className="v2-message-rows">
          {older !== "none" && <OlderButton thread={thread} isLoading={older === "loading"} />}
          {isComplete && intro}
          {state === "loading" && <Loading />}
          {state === "empty" && !intro && <p className="v2-empty">ابدأ المحادثة برسالة.</p>}
          {state === "failed" && <Failed thread={thread} />}
          {days(rows).map((day) => (
            <div key={dateOf(day)} className="v2-day">
              {day.map(({ key, ...row }, place) => (
                <MessageBubble
                  key={key}
                  {...row}
                  {...common}
                  endsRun={!isSameSide(row.message, day[place + 1]?.message, me.id)}
                  isTurn={isTurn(day[place - 1]?.message, row.message, me.id)}
                  scope={scope}
                  scopeId={scopeId}
                  meId={me.id}
                  actions={thread.bubble}
                />
              ))}
            </div>
          ))}
          <ReactionBar thread={thread} />
          <div className="v2-chat-bottom" />
        </div>
      </div>
      <NewsTold thread={thread} list={list} />
      <NewBelow thread={thread} />
    </div>
  );
}

/** Neither the whole chat when it opens is told, nor what one pages back to. */
function NewsTold({ thread, list }: { thread: Thread; list: RefObject<HTMLElement | null> }) {
  // Being at the end counts only once the list has loaded, as rows or as empty; during loading or
  // after a failure this is false.
  const isAtEnd = useStore(thread, (view) => view.atBottom && (view.list === "rows" || view.list === "empty"));
  useNewsTold(list, isAtEnd);
  return null;
}

/** A row that comes in makes the browser measure those beside it anew: so only those of its day. */
function days(rows: ShownRow[]): ShownRow[][] {
  // Starts a group at every row that shows its day: rows a, b and c with `showDay` true, false and
  // true become [[a, b], [c]].
  const found: ShownRow[][] = [];
  for (const row of rows) {
    if (row.showDay) found.push([]);
    // The first row must have `showDay`. Before there is a group, `at(-1)` is undefined and the
    // row would be left out.
    found.at(-1)?.push(row);
  }
  return found;
}

/**
 * There are two sides, mine and everybody else's, so two different peers in a group are on the
 * same one. A call log below, or nothing below within the day, gives false and thereby ends the
 * run.
 */
const isSameSide = (message: RowMessage, below: RowMessage | undefined, me: string) =>
  below !== undefined && !isCallLog(below) && (message.sender === me) === (below.sender === me);
/**
 * `isSameSide` also gives false for a missing message or a call log. Both are ruled out first, so
 * that here false can only mean that the side has changed. The first row of a day is therefore no
 * turn.
 */
const isTurn = (above: RowMessage | undefined, message: RowMessage, me: string) =>
  above !== undefined && ![above, message].some(isCallLog) && !isSameSide(above, message, me);

/**
 * Serves as the React key of a day. It is taken from the first row, so it stays the same when more
 * messages are added at the end of that day.
 */
const dateOf = ([first]: ShownRow[]) => new Date(first?.message.created_at ?? 0).toDateString();

/**
 * Disabled while a page is on its way, so that a second press can't ask for it again.
 */
function OlderButton({ thread, isLoading }: { thread: Thread; isLoading: boolean }) {
  return (
    <Pill mini className="v2-older" icon={<History />} disabled={isLoading} onClick={thread.actions.loadOlderMessages}>
      {isLoading ? "جارٍ التحميل…" : "رسائل أقدم"}
    </Pill>
  );
}

/** Says what has failed, too: nothing else does while it stands. */
function Failed({ thread }: { thread: Thread }) {
  const error = useStore(thread, (view) => view.error);
  return (
    <div className="v2-empty" role="alert">
      <p>تعذر تحميل رسائل هذه المحادثة.</p>
      {error && <p>{error}</p>}
      <Pill onClick={thread.actions.refreshThread}>إعادة المحاولة</Pill>
    </div>
  );
}

/** Bubbles to come, in the shape of a talk. */
function Loading() {
  // The widths are the React keys too, so no two of them may be equal.
  return (
    <div className="v2-talk-skeleton" role="status" aria-label="جارٍ التحميل">
      {["46%", "62%", "38%", "70%", "30%", "54%"].map((width) => (
        <i key={width} style={{ width }} />
      ))}
    </div>
  );
}

function NewBelow({ thread }: { thread: Thread }) {
  // Selecting this one flag keeps the button from being drawn again for other changes in the
  // store.
  const hasNews = useStore(thread, (view) => view.newBelow);
  if (!hasNews) return null;
  return (
    <button type="button" className="v2-new-messages" onClick={thread.actions.jumpToNewest}>
      رسائل جديدة ↓
    </button>
  );
}
