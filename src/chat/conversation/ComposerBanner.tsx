/*
 * Shows a strip with a preview and a close button while a message is being edited or answered, and
 * nothing otherwise. ComposerBanner picks the title, the preview and the cancel callback from the
 * purpose, and Banner draws the same frame for both cases. Neither keeps state, so the strip goes
 * when the purpose changes.
 */
import { X } from "lucide-react";
import { plainFileName } from "../../media/files/kinds";
import { noI18n } from "../../ui/noI18n";
import { MessageText } from "../bubble/MessageText";
import { writtenText } from "../emoji/stickerCode";
import type { ComposerPurpose } from "../thread/types";

interface Props {
  purpose: ComposerPurpose;
  onCancelEdit(): void;
  onCancelReply(): void;
}

/** Over the text box: the message that is being changed or answered. */
export function ComposerBanner({ purpose, onCancelEdit, onCancelReply }: Props) {
  if (purpose.kind === "edit")
    return (
      <Banner title="تعديل الرسالة" closeLabel="إلغاء التعديل" onClose={onCancelEdit}>
        <span dir="auto" {...noI18n(true)}>
          <MessageText text={purpose.message.text ?? ""} />
        </span>
      </Banner>
    );
  const { replyTo } = purpose;
  if (!replyTo) return null;
  // The preview falls back step by step: the written text, then the file name, then a fixed label.
  // A reply whose text is not empty but yields no written words is labelled as a sticker, one
  // without text as an attachment.
  const words = writtenText(replyTo.text) || plainFileName(replyTo.file_name);
  return (
    <Banner title={replyTo.name} isName closeLabel="إلغاء الرد" onClose={onCancelReply}>
      <span dir="auto" {...noI18n(Boolean(words))}>
        {words ? <MessageText text={words} /> : replyTo.text ? "ملصق" : "مرفق"}
      </span>
    </Banner>
  );
}

interface BannerProps {
  title: string | undefined;
  /**
   * Passed to noI18n for the title, which is then a person's name and not a fixed label.
   */
  isName?: boolean;
  closeLabel: string;
  onClose(): void;
  children: React.ReactNode;
}

function Banner({ title, isName, closeLabel, onClose, children }: BannerProps) {
  return (
    <div className="v2-reply-draft">
      <p>
        <b {...noI18n(isName)}>{title}</b>
        {children}
      </p>
      {/* The keyboard stays open. */}
      <button
        type="button"
        aria-label={closeLabel}
        onMouseDown={(event) => event.preventDefault()}
        onClick={() => onClose()}
      >
        <X />
      </button>
    </div>
  );
}
