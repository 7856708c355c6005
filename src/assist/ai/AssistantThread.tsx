/*
 * Shows the talk as bubbles, with the welcome in its place while it is empty, and keeps the view
 * where the reader needs it. An empty element after the last entry and the error is the target for
 * scrolling: it is brought into view when the thread, the waiting or the error changes, and again
 * when a picture has loaded. A separate observer corrects the scroll position when the list itself
 * changes its height. Asking again, sharing and reading aloud start from the single entries.
 */
import { RotateCw, Share2, Volume2 } from "lucide-react";
import { memo, useCallback, useEffect, useRef } from "react";
import type { Undo } from "../../core/events";
import { useStore } from "../../core/store";
import { Pill } from "../../ui/buttons";
import { noI18n } from "../../ui/noI18n";
import { Note } from "../../ui/rows";
import { EmptyState } from "../../ui/states";
import { useNewsTold } from "../../ui/useNewsTold";
import { assistant, speaker } from "./app";
import { STARTER_PROMPTS } from "./choices";
import { pictureAddress, saveOrShareImage } from "./picture";
import { ReplyText } from "./ReplyText";
import { type AssistantMessage, DRAWN, PHOTO_QUESTION } from "./thread";
import "../../ui/bubble.css";
import "./AssistantThread.css";

/** The talk in writing. `isHeard`: the app reads the replies aloud itself. */
export function AssistantThread({ isHeard }: { isHeard: boolean }) {
  const { thread, isRead, isBusy, error } = useStore(assistant, ({ thread, isRead, isBusy, error }) => ({
    thread,
    isRead,
    isBusy,
    error,
  }));
  const talk = useRef<HTMLDivElement>(null);
  const end = useRef<HTMLDivElement>(null);
  // Stays the same function across renders, so that passing it to the memoized entries doesn't
  // make them render again.
  const showEnd = useCallback(() => end.current?.scrollIntoView({ block: "end" }), []);
  const isEmpty = thread.length === 0;
  // biome-ignore lint/correctness/useExhaustiveDependencies: whatever is new stands at the end
  useEffect(() => {
    // An empty talk without an error is left alone, so the welcome isn't scrolled away.
    if (!isEmpty || error) showEnd();
  }, [thread, isBusy, error]);
  // The fragment adds no element, so the parent of the end mark is the one the caller has put the
  // thread in, and that is taken as the scrolling list. A wrapper added around the mark here would
  // be watched in its place.
  useEffect(() => (end.current?.parentElement ? holdPlace(end.current.parentElement) : undefined), []);
  // News are told only once the thread has been read and while the app doesn't speak, so a reply
  // isn't heard twice.
  useNewsTold(talk, isRead && !isHeard);
  return (
    <>
      {isEmpty && isRead && <Welcome />}
      <div ref={talk} className="ai-thread" aria-live="off">
        {thread.map((message, index) => (
          <Entry
            // biome-ignore lint/suspicious/noArrayIndexKey: entries come at the end, and one that is asked anew goes there
            key={index}
            message={message}
            isWaiting={isBusy && index === thread.length - 1}
            canAsk={message.question === undefined || !isBusy}
            onGrown={showEnd}
          />
        ))}
        {isBusy && (
          <p className="v2-bubble ai-waits" role="status" aria-label="جارٍ الكتابة" data-ui="">
            <i />
            <i />
            <i />
          </p>
        )}
      </div>
      {error && <Note tone="error">{error}</Note>}
      <div ref={end} />
    </>
  );
}

/** What one reads stays above the keyboard and a growing text box. */
function holdPlace(list: HTMLElement): Undo {
  // The height at the last look; the observer reports the change, but not what was there before.
  let height = list.clientHeight;
  const observer = new ResizeObserver(() => {
    // Positive when the list has shrunk: from 600 to 350 gives 250, and scrolling down by 250
    // keeps the same line at the lower edge. The first report after observe finds 0 and moves
    // nothing.
    const lost = height - list.clientHeight;
    height = list.clientHeight;
    // Measured with the new height. Scroll positions may be fractions, so less than one pixel from
    // the end counts as the end.
    const isAtEnd = list.scrollHeight - height - list.scrollTop < 1;
    // When the list grows, lost is negative and the text moves back by as much. At the end that is
    // left out: the browser has already limited the position there, and going back further would
    // leave the end.
    if (lost > 0 || !isAtEnd) list.scrollTop += lost;
  });
  observer.observe(list);
  return () => observer.disconnect();
}

/**
 * Hands the whole starter to the assistant, so what a starter sets or sends is decided there.
 */
function Welcome() {
  return (
    <div className="ai-empty">
      <EmptyState
        icon={
          <span className="ai-mark">
            <i />
            <i />
          </span>
        }
        title="مساعد زورفا"
        hint="اسألني عن أي شيء: ترجمة، كتابة، برمجة، شرح ميزة، أو اضغط 🎨 لأرسم لك صورة."
        action={
          <div className="ai-starts">
            {STARTER_PROMPTS.map((starter) => (
              <button key={starter.label} type="button" onClick={() => void assistant.begin(starter)}>
                {starter.label}
              </button>
            ))}
          </div>
        }
      />
    </div>
  );
}

interface EntryProps {
  message: AssistantMessage;
  /** for its answer */
  isWaiting: boolean;
  /** something can be asked now */
  canAsk: boolean;
  /** a picture has come, and has its height now */
  onGrown(): void;
}

/**
 * memo skips an entry whose props are all unchanged. That is why canAsk stays true for a message
 * without a question: such an entry needn't render again when the assistant becomes busy or free.
 */
const Entry = memo(function Entry({ message, isWaiting, canAsk, onGrown }: EntryProps) {
  const { role, content, image, question } = message;
  // The app's own PHOTO_QUESTION is told apart from words the user wrote, which are marked by
  // noI18n. A question offers to be sent again, but not while its answer is awaited.
  if (role === "user")
    return (
      <>
        <p className="v2-bubble mine" dir="auto" data-ui="" {...noI18n(content !== PHOTO_QUESTION)}>
          {content}
        </p>
        {question && !isWaiting && (
          <Pill
            mini
            className="ai-again"
            icon={<RotateCw />}
            disabled={!canAsk}
            onClick={() => void assistant.sendAgain(message)}
          >
            إعادة الإرسال
          </Pill>
        )}
      </>
    );
  // A picture takes the place of the text: the content isn't shown, and there is no button to read
  // it aloud.
  if (image)
    return (
      <div className="v2-bubble ai-reply has-picture">
        <img src={pictureAddress(image)} alt="صورة مرسومة بالذكاء الاصطناعي" data-ui="" onLoad={onGrown} />
        <footer>
          <Pill mini icon={<Share2 />} data-ui="" onClick={() => void saveOrShareImage(image)}>
            حفظ / مشاركة
          </Pill>
        </footer>
      </div>
    );
  // DRAWN is fixed wording of the app and goes out as a plain paragraph; other replies go through
  // ReplyText.
  return (
    <div className="v2-bubble ai-reply">
      {content === DRAWN ? <p data-ui="">{content}</p> : <ReplyText text={content} />}
      {speaker.isAble && (
        <footer>
          <button type="button" aria-label="اقرأ الرد" data-ui="" onClick={() => void speaker.speak(content)}>
            <Volume2 />
          </button>
        </footer>
      )}
    </div>
  );
});
