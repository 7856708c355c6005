import {
  Copy,
  EllipsisVertical,
  Forward,
  Info,
  Languages,
  type LucideIcon,
  Pencil,
  Pin,
  PinOff,
  Reply,
  Star,
  Trash2,
  X,
} from "lucide-react";
import { useStore } from "../../core/store";
import { useStepBack } from "../../ui/layers";
import type { SelectionOffer, Thread } from "../thread/types";
import "./SelectionBar.css";

const OFFERS: Record<Exclude<SelectionOffer, "react">, { label: string; Icon: LucideIcon; className?: string }> = {
  edit: { label: "تعديل", Icon: Pencil },
  pin: { label: "تثبيت", Icon: Pin },
  unpin: { label: "إلغاء التثبيت", Icon: PinOff },
  reply: { label: "رد", Icon: Reply, className: "is-ahead" },
  translate: { label: "ترجمة", Icon: Languages },
  copy: { label: "نسخ", Icon: Copy },
  star: { label: "تمييز بنجمة", Icon: Star },
  unstar: { label: "إزالة النجمة", Icon: Star, className: "is-solid" },
  forward: { label: "إعادة توجيه", Icon: Forward, className: "is-ahead" },
  delete: { label: "حذف", Icon: Trash2 },
  info: { label: "معلومات الرسالة", Icon: Info },
  more: { label: "المزيد", Icon: EllipsisVertical },
};

/** What can be done with the selected messages. */
export function SelectionBar({ thread }: { thread: Thread }) {
  const { count, offers } = useStore(thread, (view) => ({
    count: view.selected.length,
    offers: view.offers,
  }));
  const { clearSelection, runOffer } = thread.actions;
  useStepBack(count > 0, clearSelection);
  if (count === 0) return null;
  return (
    <div className="wa-selbar" role="toolbar" aria-label="الرسائل المحددة">
      <button type="button" aria-label="إلغاء التحديد" onClick={clearSelection}>
        <X />
      </button>
      <b className="zv-badge">{count}</b>
      {offers.map((offer) => {
        if (offer === "react") return null;
        const { label, Icon, className } = OFFERS[offer];
        return (
          <button key={offer} type="button" aria-label={label} title={label} onClick={() => runOffer(offer)}>
            <Icon className={className} />
          </button>
        );
      })}
    </div>
  );
}
