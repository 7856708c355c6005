/*
 * Picks the component for a message's content by the kind that contentOf finds, and hands it what
 * it needs. Pictures and files share a branch that is split by file_id: with one, SentFile shows a
 * MediaCard; without, FileOnItsWay shows the local file and how far it got. Cards and link
 * previews are taken from slots instead of being imported here.
 */
import { FlagText } from "../../ui/flags";
import { ChatSticker } from "../emoji/ChatSticker";
import { MediaCard } from "../files/MediaCard";
import { contentOf } from "./content";
import { MessageText } from "./MessageText";
import { PendingAttachment } from "./PendingAttachment";
import type { BubblePartProps } from "./props";
import { slots } from "./slots";

/** What a message says, drawn by what it is. */
export function MessageBody(props: BubblePartProps) {
  const { message, isOwn, scope, selecting } = props;
  // A file without a text gets no caption paragraph.
  const { text = "" } = message;
  const content = contentOf(message);
  switch (content.kind) {
    case "deleted":
      return (
        <p className="v2-deleted-message" data-ui="">
          حُذفت هذه الرسالة
        </p>
      );
    case "card":
      return <slots.MessageCard message={message} own={isOwn} />;
    case "picture":
    case "file":
      return (
        <>
          {message.file_id ? <SentFile {...props} /> : <FileOnItsWay {...props} />}
          {text && (
            <p className="v2-caption-text" dir="auto">
              <FlagText text={text} />
            </p>
          )}
        </>
      );
    case "sticker":
      return <ChatSticker id={content.id} size={132} />;
    case "text":
      return (
        <>
          <p dir="auto">
            <MessageText text={text} group={scope === "group"} />
          </p>
          {!selecting && <slots.LinkPreview text={text} />}
        </>
      );
    case "nothing":
      return null;
  }
}

/**
 * The key names account, chat and file, so that another one gets a fresh MediaCard and not the
 * state of the one before. In a private chat the sender's name stays empty.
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
 * An action left undefined isn't possible at this point: pausing needs a running upload, resuming
 * a paused one, retrying a failure while nothing is busy. Only "sent" rules out cancelling.
 */
function FileOnItsWay({ message, busy, actions }: BubblePartProps) {
  const { file, phase, stage } = message;
  // With neither a file_id nor a local file, at most the caption is drawn.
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
