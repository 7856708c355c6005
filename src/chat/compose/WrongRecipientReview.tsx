/*
 * Holds a send when the draft opens with the handle of a known person who isn't the recipient, and
 * draws the switch and the warning for it. The contacts become an address book, the book becomes a
 * checking function, and that function judges the draft on request(). The hook also returns the
 * function, so the parent can put other texts to the same check.
 */
import { useMemo } from "react";
import type { Person } from "../../core/records";
import { addressBook, checkConversationMismatch, type Recipient } from "./conversationMismatch";
import { useChatSwitch, useHeldSend } from "./heldSend";
import { SendWarning } from "./SendWarning";

export type WrongRecipientReview = ReturnType<typeof useWrongRecipientReview>;

/**
 * One shared array, because a new default on each render would defeat the memo of the address
 * book.
 */
const NOBODY: Person[] = [];

/** Looks whom a text addresses. `reviewKey`: the signed-in user's id and the chat's key. */
export function useWrongRecipientReview(
  reviewKey: string,
  draft: string,
  recipient: Recipient | undefined,
  contacts: Person[] = NOBODY,
) {
  const { id = "", username } = recipient ?? {};
  const isOn = useChatSwitch(reviewKey, id !== "" && contacts.length > 0);
  const { enabled } = isOn;
  // Most people never turn it on, and lists of friends are long and often read anew.
  const book = useMemo(
    () => (enabled ? JSON.stringify(addressBook([...contacts, { id, username }])) : ""),
    [enabled, contacts, id, username],
  );
  /** Whether a text addresses somebody else. Another function once that may be judged otherwise. */
  const captionNeedsReview = useMemo(() => {
    // While the switch is off, book is empty and no handle is known.
    const known = {
      enabled,
      conversationId: reviewKey,
      addressedAccounts: book ? Object.fromEntries(JSON.parse(book)) : {},
      recipientAccountIds: [id],
    };
    return (text: string) => checkConversationMismatch({ ...known, text }).warnings.length > 0;
  }, [enabled, reviewKey, book, id]);
  // The function stands for everything it was built from. As book is a string, contacts read anew
  // with the same content give an equal string, the same function, and a warning that stays open.
  // The "|| undefined" turns false into no finding.
  const { finding, ...held } = useHeldSend([captionNeedsReview, draft], () => captionNeedsReview(draft) || undefined);
  return { ...isOn, ...held, warning: finding === true, captionNeedsReview };
}

export function WrongRecipientWarning({ review, onSend }: { review: WrongRecipientReview; onSend(): void }) {
  const { available, enabled, warning, toggle, cancel, confirm } = review;
  if (!available) return null;
  return (
    <>
      <button
        type="button"
        className="v2-ghost"
        aria-pressed={enabled}
        title="يراجع محلياً أول اسم حساب صريح في الرسالة وتعليق المرفق وبداية الملف النصي وعلامة المستلم الصريحة بالمرفقات"
        onClick={toggle}
      >
        {enabled ? "تنبيه المستلم الخطأ: شغّال" : "تنبيه المستلم الخطأ: مطفأ"}
      </button>
      {warning && (
        <SendWarning
          title="راجع المستلم قبل الإرسال"
          text="الرسالة بتبدأ باسم حساب غير صاحب هالمحادثة. تأكّد إنك بالمحادثة الصح."
          back="رجوع للرسالة"
          send="إرسال رغم التنبيه"
          onBack={cancel}
          onSend={() => confirm(onSend)}
        />
      )}
    </>
  );
}
