/*
 * Draws the line under a message: a star, a mark for an edit, the time of writing and, on own
 * messages, a receipt. The footer hands its props on to the receipt, which lets receiptOf pick an
 * icon, a size and a spoken label in one go.
 */
import { Check, CheckCheck, CircleAlert, Clock, type LucideIcon, Star } from "lucide-react";
import { formatTime } from "../../settings/language/format";
import type { BubblePartProps } from "./props";

/** When it was written, and how far it has come. */
export function MessageFooter(props: BubblePartProps) {
  const { message, isOwn, starred } = props;
  const { created_at } = message;
  return (
    <footer>
      {starred && (
        <span className="v2-starred" role="img" aria-label="مميّزة بنجمة" data-ui="">
          <Star size={12} fill="currentColor" />
        </span>
      )}
      {!!message.edited_at && !message.deleted_at && (
        <span className="wa-edited" data-ui="">
          تم التعديل
        </span>
      )}
      <time dateTime={new Date(created_at).toISOString()}>
        {formatTime(created_at, { hour: "2-digit", minute: "2-digit" })}
      </time>
      {isOwn && <Receipt {...props} />}
    </footer>
  );
}

function Receipt(props: BubblePartProps) {
  const [Icon, size, label] = receiptOf(props);
  return (
    <span className={props.read ? "v2-receipt read" : "v2-receipt"} role="img" aria-label={label} data-ui="">
      <Icon size={size} />
    </span>
  );
}

/**
 * The order decides. A phase that holds the message back wins over both flags, and read wins over
 * delivered, so a message with both flags shows as read. Any other phase, or none, falls through
 * to the flags and ends at the single check.
 */
function receiptOf({ message, read, delivered }: BubblePartProps): [Icon: LucideIcon, size: number, label: string] {
  if (message.phase === "sending") return [Clock, 14, "جارٍ الإرسال"];
  if (message.phase === "paused") return [Clock, 14, "الرفع متوقف مؤقتاً"];
  if (message.phase === "failed") return [CircleAlert, 14, "تعذر تأكيد الإرسال"];
  if (read) return [CheckCheck, 15, "تمت القراءة"];
  if (delivered) return [CheckCheck, 15, "وصلت للطرف الآخر"];
  return [Check, 14, "أُرسلت إلى الخادم"];
}
