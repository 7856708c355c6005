/*
 * Holds a send when the draft appears to contain sensitive information, and shows the warning that
 * lets the person go back or continue. The hook joins the per-chat switch with the held send; the
 * component draws the switch and the dialog from the hook's result. The parent has to send through
 * request(), since nothing is judged before that.
 */
import { useChatSwitch, useHeldSend } from "./heldSend";
import { SendWarning } from "./SendWarning";
import { detectSensitiveSignals, SENSITIVE_SIGNAL_LABELS, type SensitiveSignal } from "./sensitiveSignals";

export type SensitiveReview = ReturnType<typeof useSensitiveReview>;

const NOTHING: SensitiveSignal[] = [];

/** Looks for codes, passwords and card numbers. `reviewKey`: the signed-in user's id and the chat's key. */
export function useSensitiveReview(reviewKey: string, draft: string, available: boolean, editing: boolean) {
  const isOn = useChatSwitch(reviewKey, available);
  // A change in any of these four facts drops the held send, so a confirmation can't apply to an
  // edited draft or another chat.
  const { finding: warning = NOTHING, ...held } = useHeldSend([isOn.enabled, reviewKey, draft, editing], () => {
    const signals = isOn.enabled ? detectSensitiveSignals(draft) : NOTHING;
    // An empty array is truthy and would hold every send, so no signals must become undefined.
    return signals.length > 0 ? signals : undefined;
  });
  return { ...isOn, ...held, warning };
}

interface Props {
  review: SensitiveReview;
  onContinue(): void;
  showToggle?: boolean;
}

export function SensitiveReviewWarning({ review, onContinue, showToggle = true }: Props) {
  const { available, enabled, warning, toggle, cancel, confirm } = review;
  if (!available) return null;
  return (
    <>
      {showToggle && (
        <button type="button" className="v2-ghost" aria-pressed={enabled} onClick={toggle}>
          تنبيه المعلومات الحساسة
        </button>
      )}
      {warning.length > 0 && (
        <SendWarning
          title="راجع المعلومات قبل الإرسال"
          text="الفحص المحلي لاحظ صياغة ممكن تكون حساسة. النص ما اتغيّر ولا انعَرض هون."
          back="ارجع وعدّل الرسالة"
          send="تابع بالنص الأصلي"
          onBack={cancel}
          onSend={() => confirm(onContinue)}
        >
          <ul className="warn-list">
            {warning.map((signal) => (
              <li key={signal}>{SENSITIVE_SIGNAL_LABELS[signal]}</li>
            ))}
          </ul>
        </SendWarning>
      )}
    </>
  );
}
