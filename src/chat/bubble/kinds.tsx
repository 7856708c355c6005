/*
 * Decides what fills a bubble. kindOf goes through an ordered list and takes the first kind whose
 * test holds, and its Body is then drawn with the props of the bubble. Files take one more turn:
 * FileBody sends them to the media card when the server has them, or to the pending attachment
 * while they are still local. Text is shown by MessageText, on its own or as a caption.
 */
import type { ComponentType } from "react";
import type { CardMessage } from "../cards/card";
import { LinkPreview } from "../cards/LinkPreview";
import { MessageCard } from "../cards/MessageCard";
import { ChatSticker } from "../emoji/ChatSticker";
import { parseStickerCode } from "../emoji/stickerCode";
import { MediaCard } from "../viewer/MediaCard";
import { type BubbleMessage, fileOf } from "./content";
import { MessageText } from "./MessageText";
import { PendingAttachment } from "./PendingAttachment";
import type { BubblePartProps } from "./props";

/** What a message can be: a new kind is a new entry, and nothing else. */
interface MessageKind {
  /**
   * Anything truthy counts as a fit, so a test may return the value it looked at.
   */
  fits(message: BubbleMessage): unknown;
  /** on the bubble */
  className?: string;
  Body: ComponentType<BubblePartProps>;
}

/** The first that fits. */
const KINDS: MessageKind[] = [
  {
    // Has to stay first: a deleted message that still carries a payload or a file would otherwise
    // show it.
    fits: ({ deleted_at }) => deleted_at,
    className: "deleted",
    Body: () => (
      <p className="v2-deleted-message" data-ui="">
        حُذفت هذه الرسالة
      </p>
    ),
  },
  {
    fits: ({ payload }) => payload,
    className: "has-card",
    Body: ({ message, isOwn }) => <MessageCard message={message as CardMessage} own={isOwn} />,
  },
  { fits: (message) => fileOf(message) === "picture", className: "is-picture", Body: FileBody },
  { fits: fileOf, Body: FileBody },
  {
    // Stands before plain text, because a sticker code is text too and would be shown as letters.
    fits: ({ text }) => text && parseStickerCode(text),
    className: "is-sticker",
    Body({ message: { text = "" } }) {
      const sticker = parseStickerCode(text);
      return sticker && <ChatSticker id={sticker.id} size={132} />;
    },
  },
  {
    fits: ({ text }) => text,
    Body: ({ message: { text = "" }, scope, selecting }) => (
      <>
        <p dir="auto">
          <MessageText text={text} group={scope === "group"} />
        </p>
        {!selecting && <LinkPreview text={text} />}
      </>
    ),
  },
];
/**
 * For a message without content, such as an empty text and no file. Thanks to it kindOf has a
 * result for every message.
 */
const NOTHING: MessageKind = { fits: () => true, Body: () => null };

export const kindOf = (message: BubbleMessage): MessageKind => KINDS.find(({ fits }) => fits(message)) ?? NOTHING;

function FileBody(props: BubblePartProps) {
  // A file_id wins over a local file, in the same way as in fileOf, so kind and body agree.
  const { file_id, text } = props.message;
  return (
    <>
      {file_id ? <SentFile {...props} /> : <FileOnItsWay {...props} />}
      {text && (
        <p className="v2-caption-text" dir="auto">
          <MessageText text={text} />
        </p>
      )}
    </>
  );
}

/**
 * The key holds account, chat and file. When one of them changes, React builds a new card and no
 * state of the last one is carried over.
 */
function SentFile({ message, isOwn, scope, scopeId, meId, meName, mePhoto, selecting }: BubblePartProps) {
  const isPrivate = scope === "dm";
  const senderName = isOwn ? meName : message.name;
  return (
    <MediaCard
      key={`${meId}:${scope}:${scopeId}:${message.file_id}`}
      message={message}
      own={isOwn}
      permitLocalTranscript={isPrivate && !selecting && !message.phase && !message.expires_at}
      senderName={isPrivate ? "" : senderName}
      senderPhoto={isOwn ? mePhoto : ""}
    />
  );
}

/**
 * A handler that is left out removes its button. Pausing is offered only during the upload itself,
 * cancelling until the message is sent, and a retry only while nothing else is busy.
 */
function FileOnItsWay({ message, busy, actions }: BubblePartProps) {
  const { file, phase, stage } = message;
  if (!file) return null;
  const isUploading = phase === "sending" && stage === "uploading";
  return (
    <PendingAttachment
      file={file}
      stage={stage}
      sent={message.sentBytes}
      total={message.totalBytes}
      failed={phase === "failed"}
      paused={phase === "paused"}
      resumes={message.resumes === true}
      onCancel={phase === "sent" ? undefined : () => actions.cancel(message)}
      onPause={isUploading ? () => actions.pause(message) : undefined}
      onResume={phase === "paused" ? () => actions.resume(message) : undefined}
      onRetry={phase === "failed" && !busy ? () => actions.retry(message) : undefined}
    />
  );
}
