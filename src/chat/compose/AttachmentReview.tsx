import { useEffect, useState } from "react";
import { Pill } from "../../ui/buttons";
import { Actions } from "../../ui/fields";
import { useHeldSend } from "./heldSend";
import { isPlainTextFile, readFileRecipientHandle } from "./recipientHandle";
import { mayCarryRecipientHint, type RecipientHint, readAttachmentRecipientHints } from "./recipientHints";
import "./AttachmentReview.css";

/** Where a file says that it is for somebody else. */
type Source = "caption" | "text-file" | RecipientHint["source"];

const WARNINGS: Record<Source, string> = {
  caption: "تعليق المرفق يبدأ باسم حساب غير صاحب هالمحادثة.",
  "text-file": "الملف النصي يبدأ باسم حساب غير صاحب هالمحادثة. المعاينة محلية.",
  filename: "اسم الملف فيه علامة مستلم لحساب مختلف. تأكّد من وجهة الإرسال.",
  "image-marker": "الصورة فيها علامة مستلم صريحة لحساب مختلف. التنبيه من بيانات الملف، مو من محتوى الصورة.",
};

interface RecipientFacts {
  file: File;
  address: string | undefined;
  hints: RecipientHint[];
}

/** Looks whom a file and its caption address. `needsReview`: the chat's rule, while its switch is on. */
export function useAttachmentReview(file: File, caption: string, needsReview?: (text: string) => boolean) {
  const [facts, setFacts] = useState<RecipientFacts>();
  const isOn = needsReview !== undefined;
  const saysMore = isOn && (isPlainTextFile(file) || mayCarryRecipientHint(file));
  const isRead = facts?.file === file;
  useEffect(() => {
    if (!saysMore) return;
    let isWanted = true;
    Promise.all([readFileRecipientHandle(file), readAttachmentRecipientHints(file)]).then(
      ([address, hints]) => isWanted && setFacts({ file, address, hints }),
    );
    return () => {
      isWanted = false;
    };
  }, [file, saysMore]);

  const findSource = (): Source | undefined => {
    if (!needsReview) return undefined;
    if (needsReview(caption)) return "caption";
    if (!saysMore || !facts) return undefined;
    if (facts.address && needsReview(facts.address)) return "text-file";
    return facts.hints.find(({ handle }) => needsReview(handle))?.source;
  };
  const held = useHeldSend([file, caption, needsReview], findSource);
  // What is still being read can't be sent yet.
  return { ...held, isReading: saysMore && !isRead };
}

interface Props {
  review: ReturnType<typeof useAttachmentReview>;
  disabled: boolean;
  onSend(): void;
}

/** In the place of the send button, where the way back now lies: a second tap does no harm. */
export function AttachmentWarning({ review, disabled, onSend }: Props) {
  if (!review.finding) return null;
  return (
    <div className="attach-alert" role="alert">
      <p>{WARNINGS[review.finding]}</p>
      <Actions>
        <Pill kind="main" onClick={review.cancel}>
          رجوع للتعليق
        </Pill>
        <Pill disabled={disabled} onClick={() => review.confirm(onSend)}>
          إرسال المرفق رغم التنبيه
        </Pill>
      </Actions>
    </div>
  );
}
