import { ChevronLeft } from "lucide-react";
import { type ChangeEvent, type CSSProperties, useState } from "react";
import { readPrefs, updatePrefs } from "../../settings/prefs/prefs";
import { Dialog } from "../../ui/Dialog";
import { Note } from "../../ui/rows";
import type { PrepareOptions } from "../files/prepare/options";
import { FileReview } from "./FileReview";
import { ATTACH_ITEMS, type AttachItem } from "./items";
import { prepareOptionsFor, refusalOf, type SendWishes, withKnownType } from "./rules";
import "./AttachSheet.css";

interface AttachSheetProps {
  onClose(): void;
  onFile(file: File, caption: string, options?: PrepareOptions): void;
  /** the composer is busy */
  disabled?: boolean;
  /** review this file at once */
  initialFile?: File | null | undefined;
  /** whether a text addresses somebody else; given while the person wants it looked at */
  captionNeedsReview?: ((text: string) => boolean) | undefined;
}

/** Offers what can be attached, and hands it over once the person has looked at it. */
export function AttachSheet(props: AttachSheetProps) {
  const { onClose, onFile, disabled = false, initialFile, captionNeedsReview } = props;
  const [file, setFile] = useState(initialFile ?? undefined);
  const [error, setError] = useState("");
  const [wishes, setWishes] = useState<SendWishes>(() => ({
    caption: "",
    quality: readPrefs().uploadQuality,
    stripLocation: true,
  }));

  const accept = (chosen: File) => {
    const refusal = refusalOf(chosen);
    setError(refusal);
    if (!refusal) setFile(withKnownType(chosen));
  };
  const send = (reviewed: File) => {
    const { quality } = wishes;
    if (reviewed.type === "image/jpeg" && quality !== readPrefs().uploadQuality)
      updatePrefs({ uploadQuality: quality });
    onFile(reviewed, wishes.caption.trim(), prepareOptionsFor(reviewed, wishes));
    onClose();
  };
  const leaveReview = () => {
    setFile(undefined);
    setError("");
  };

  return (
    <Dialog title={file ? "معاينة المرفق" : "إرفاق"} className="attach-sheet" onClose={onClose}>
      {file ? (
        <>
          <button type="button" className="zv-link attach-back" onClick={leaveReview}>
            <ChevronLeft className="zv-chev" />
            كل المرفقات
          </button>
          <FileReview
            file={file}
            wishes={wishes}
            disabled={disabled}
            captionNeedsReview={captionNeedsReview}
            onChange={(change) => setWishes((now) => ({ ...now, ...change }))}
            onSend={() => send(file)}
          />
        </>
      ) : (
        <div className="attach-grid">
          {ATTACH_ITEMS.map((item) => (
            <Tile key={item.id} item={item} onFile={accept} />
          ))}
        </div>
      )}
      {error && <Note tone="error">{error}</Note>}
    </Dialog>
  );
}

function Tile({ item, onFile }: { item: AttachItem; onFile(file: File): void }) {
  const { Icon, label, accept, pickerLabel, tone, depth } = item;
  const choose = ({ currentTarget: picker }: ChangeEvent<HTMLInputElement>) => {
    const chosen = picker.files?.[0];
    // The same file can be chosen again.
    picker.value = "";
    if (chosen) onFile(chosen);
  };
  return (
    <label className="attach-tile" style={{ "--tone": tone, "--depth": depth } as CSSProperties}>
      <input type="file" accept={accept} aria-label={pickerLabel} onChange={choose} />
      <span aria-hidden="true">
        <Icon />
      </span>
      {label}
    </label>
  );
}
