/*
 * Draws a row of a chat: the day above it where asked, then a call or a bubble, inside a boundary
 * that shows a replacement for what can't be drawn. Bubble works out the classes and leaves the
 * article with its press handling to Frame; Inside stacks sender, quote, body, translation, footer
 * and reactions. The replacement uses the same Frame, but a call row doesn't, so it gets none of
 * that handling. Both memos compare props by identity: a message has to be replaced, not changed
 * in place, to be drawn again.
 */
import { EllipsisVertical, Forward } from "lucide-react";
import { memo, type ReactNode } from "react";
import { peerIn } from "../../core/chatRef";
import { formatDate, previewKind } from "../../settings/language/format";
import { Pill } from "../../ui/buttons";
import { ErrorBoundary } from "../../ui/ErrorBoundary";
import { UnknownMessage } from "../cards/UnknownMessage";
import { writtenText } from "../emoji/stickerCode";
import { CallLogBubble } from "./CallLogBubble";
import { type BubbleMessage, isCallLog } from "./content";
import { kindOf } from "./kinds";
import { MessageFooter } from "./MessageFooter";
import { MessageText } from "./MessageText";
import type { BubblePartProps, MessageBubbleProps } from "./props";
import { SenderLine } from "./SenderLine";
import "../../ui/bubble.css";
import "./MessageBubble.css";

/** One row of a chat. It draws again only when one of its props is another object. */
export const MessageBubble = memo(function MessageBubble(props: MessageBubbleProps) {
  const { message, showDay, meId } = props;
  const isOwn = message.sender === meId;
  return (
    <>
      {showDay && (
        <div className="zv-date">
          <span />
          <time>{formatDate(message.created_at, { weekday: "long", day: "numeric", month: "long" })}</time>
          <span />
        </div>
      )}
      {/* Nothing that somebody has sent takes the others' messages away. */}
      <ErrorBoundary scope="message" about={message} instead={<LostBubble {...props} isOwn={isOwn} />}>
        {isCallLog(message) ? (
          <CallLogBubble message={message} own={isOwn} peer={peerOf(props, isOwn)} />
        ) : (
          <Bubble {...props} isOwn={isOwn} />
        )}
      </ErrorBoundary>
    </>
  );
});

/**
 * Whom the call button rings. Only a private chat has one such person; elsewhere the call row goes
 * without the button.
 */
function peerOf({ scope, scopeId, meId, peerName, message }: MessageBubbleProps, isOwn: boolean) {
  if (scope !== "dm") return undefined;
  // Taken from the chat and not from the sender, who is oneself for an own call: "me~omar" seen by
  // me gives omar.
  const id = peerIn(scopeId, meId) ?? "";
  // message.name is the sender's, so it names the other person only where the call came from them.
  return { id, name: isOwn ? peerName : (message.name ?? "") };
}

type BubbleProps = MessageBubbleProps & BubblePartProps;

/**
 * endsRun, isTurn and picked are taken out here because they only affect the classes. Passed on,
 * they would change the props of Inside, and its memo would no longer spare it the redraw.
 */
function Bubble({ endsRun, isTurn, picked, ...props }: BubbleProps) {
  const { message, isOwn, scope, selecting } = props;
  // A message with a phase, whatever its value, isn't choosable; Inside gives it no options button
  // either.
  const classes = [
    "v2-bubble",
    scope === "group" && !isOwn && "has-sender",
    isOwn && "mine",
    picked && "selected",
    kindOf(message).className,
    hasReactions(message) && "has-reacts",
    selecting && !message.phase && "is-choosable",
    endsRun && "ends-run",
    isTurn && "is-turn",
  ];
  return (
    <Frame {...props} classes={classes}>
      <Inside {...props} />
    </Frame>
  );
}

/** It can still be chosen, and so deleted or reported. */
const LostBubble = ({ isOwn, picked, ...props }: BubbleProps) => (
  <Frame {...props} classes={["v2-bubble has-card", isOwn && "mine", picked && "selected"]}>
    <UnknownMessage />
  </Frame>
);

interface FrameProps extends Pick<BubblePartProps, "message" | "selecting" | "actions"> {
  /**
   * False and undefined are dropped when the names are joined, so a condition can stand in the
   * list directly.
   */
  classes: (string | false | undefined)[];
  children: ReactNode;
}

/**
 * Pressing down starts hold, and lifting or losing the pointer ends it through cancelHold. A click
 * on something inside bubbles up to tap unless it is stopped on the way.
 */
function Frame({ message, selecting, actions, classes, children }: FrameProps) {
  return (
    // biome-ignore lint/a11y/useKeyWithClickEvents: a click counts only while messages are being selected
    <article
      id={`message-${message.id}`}
      className={classes.filter(Boolean).join(" ")}
      // Its options button is where Tab stops; the context-menu key works there, too.
      tabIndex={-1}
      onClick={(event) => actions.tap(event, message, selecting)}
      onPointerDown={(event) => actions.hold(event, message)}
      onPointerUp={actions.cancelHold}
      onPointerCancel={actions.cancelHold}
      onPointerMove={actions.move}
      onContextMenu={(event) => {
        // Keeps the browser's own menu from opening.
        event.preventDefault();
        // The false tells this way of choosing from the options button, which passes true.
        actions.pick(message, false);
      }}
    >
      {children}
    </article>
  );
}

/**
 * Decides on the class as well as on the row of reactions, so the two agree. A deleted message may
 * still carry its reactions, hence the first check.
 */
const hasReactions = ({ reactions, deleted_at }: BubbleMessage) => !deleted_at && !!reactions?.length;

/** Stays as it is when only the frame changes, as that of the last bubble does with each new one below it. */
const Inside = memo(function Inside(props: BubblePartProps) {
  const { message, translation, busy, actions } = props;
  // Takes away quote, translation and reactions; sender, forwarded mark and footer stay.
  const isDeleted = !!message.deleted_at;
  // The same lookup gives Bubble its class name, so body and class belong to the same kind.
  const { Body } = kindOf(message);
  return (
    <>
      <div className="v2-message-top">
        <SenderLine {...props} />
        {!message.phase && (
          <button
            type="button"
            className="v2-message-options"
            aria-label="خيارات الرسالة"
            data-ui=""
            onClick={(event) => {
              // As a tap on the message, too, the press would take it out of the selection again.
              event.stopPropagation();
              actions.pick(message, true);
            }}
          >
            <EllipsisVertical />
          </button>
        )}
      </div>
      {Number(message.forwarded) === 1 && (
        <small className="v2-forwarded">
          <Forward aria-hidden="true" />
          <span data-ui="">معاد توجيهها</span>
        </small>
      )}
      {message.reply_to && !isDeleted && <Quote {...message} />}
      <Body {...props} />
      {translation && !isDeleted && (
        <p className="v2-translation" dir="auto">
          <MessageText text={translation} />
        </p>
      )}
      <MessageFooter {...props} />
      {hasReactions(message) && <Reactions {...props} />}
      {message.phase === "failed" && (
        <div className="v2-outgoing-error">
          <span data-ui="" data-tpl="">
            {message.error}
          </span>
          <Pill mini data-ui="" disabled={busy} onClick={() => actions.retry(message)}>
            إعادة المحاولة
          </Pill>
          {/* A file has its own. */}
          {!message.file && (
            <Pill mini data-ui="" disabled={busy} onClick={() => actions.cancel(message)}>
              إلغاء الإرسال
            </Pill>
          )}
        </div>
      )}
    </>
  );
});

/** What the server quotes of a message without words is the app's own. */
const isWritten = (words: string) => !/^(رسالة صوتية|صورة|فيديو)$/.test(words) && previewKind(words).kind === "text";

/** The message that this one answers. */
function Quote({ reply_name, reply_text, reply_deleted }: BubblePartProps["message"]) {
  // Empty for one of three reasons, told apart below: the original was deleted, its text was only
  // a sticker code, or it had no text and is called an attachment.
  const words = reply_deleted ? "" : writtenText(reply_text);
  return (
    <blockquote className="v2-quote">
      {reply_name ? <b dir="auto">{reply_name}</b> : <b data-ui="">رسالة</b>}
      {words ? (
        <span dir="auto" data-ui={isWritten(words) ? undefined : ""}>
          <MessageText text={words} />
        </span>
      ) : (
        <span dir="auto" data-ui="">
          {reply_deleted ? "حُذفت الرسالة الأصلية" : reply_text ? "ملصق" : "مرفق"}
        </span>
      )}
    </blockquote>
  );
}

function Reactions({ message, meId, actions }: BubblePartProps) {
  const people = new Map<string, string[]>();
  // A Map keeps the order of first insertion: 👍 from a, ❤️ from me and 👍 from c become 👍 with two
  // people, then ❤️ with one. The number is drawn only from two on.
  for (const { e, u } of message.reactions ?? []) people.set(e, [...(people.get(e) ?? []), u]);
  return (
    // biome-ignore lint/a11y/useSemanticElements: a fieldset is for form fields
    <div className="v2-reacts" role="group" aria-label="التفاعلات" data-ui="">
      {[...people].map(([emoji, users]) => (
        <button
          key={emoji}
          type="button"
          className={users.includes(meId) ? "mine" : undefined}
          onClick={() => actions.react(message, emoji)}
        >
          {emoji}
          {users.length > 1 && <b>{users.length}</b>}
        </button>
      ))}
    </div>
  );
}
