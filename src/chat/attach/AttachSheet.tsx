/*
 * Holds the whole path of attaching something: the tiles while step is undefined, then either the
 * review of one file or a form whose answers become a message payload. The draft and the wishes
 * are kept here rather than in the children, so both outlast going back to the tiles. A chosen
 * file passes accept before it is reviewed, and send or sendCard hands over the result and then
 * closes the sheet. While a file is under review, each change of it or of its wishes is reported
 * through onReview.
 */
import { ChevronLeft } from "lucide-react";
import { useEffect, useEffectEvent, useState } from "react";
import type { MessagePayload } from "../../core/records";
import type { PrepareOptions } from "../../media/files/prepare/options";
import { readPrefs, updatePrefs } from "../../settings/prefs/prefs";
import { Dialog } from "../../ui/Dialog";
import { AttachGrid } from "./AttachGrid";
import { FileReview } from "./FileReview";
import { EMPTY_DRAFT } from "./forms/draft";
import type { AttachForm, FieldsProps } from "./forms/form";
import { PayloadForm } from "./forms/PayloadForm";
import type { Review } from "./reviews";
import { prepareOptionsFor, refusalOf, type SendWishes, withKnownType } from "./rules";
import "./AttachSheet.css";

interface AttachSheetProps {
  onClose(): void;
  onFile(file: File, caption: string, options?: PrepareOptions): void;
  onData(payload: MessagePayload): void;
  /** the composer is busy */
  disabled?: boolean;
  /** review this file at once */
  initialFile?: File | null | undefined;
  /** the review that was going on when the sheet was last taken away */
  initialReview?: Review | undefined;
  /** hears how the review of a file stands; nothing: no file is under review */
  onReview?(review: Review | undefined): void;
  /** whether a text addresses somebody else; given while the person wants it looked at */
  captionNeedsReview?: ((text: string) => boolean) | undefined;
}

/** What is open in place of the tiles. */
type Step = Omit<Review, "wishes"> | AttachForm;

/** Offers what can be attached, and hands it over once the person has looked at it. */
export function AttachSheet(props: AttachSheetProps) {
  const { onClose, onFile, onData, onReview, disabled = false, initialFile, initialReview, captionNeedsReview } = props;
  // Both props are read only at the first render, and initialFile wins over initialReview. A later
  // change of either doesn't move an open sheet.
  const [step, setStep] = useState<Step | undefined>(initialFile ? { file: initialFile } : initialReview);
  const [refusal, setRefusal] = useState("");
  const [draft, setDraft] = useState(EMPTY_DRAFT);
  // A resumed review brings its own wishes back. Otherwise the quality comes from the stored
  // preference, and stripping starts switched on.
  const [wishes, setWishes] = useState<SendWishes>(
    () => initialReview?.wishes ?? { caption: "", quality: readPrefs().uploadQuality, stripLocation: true },
  );
  const tellReview = useEffectEvent((review?: Review) => onReview?.(review));
  // The wishes must come last in the spread: a step taken from initialReview still carries the
  // wishes it was stored with, and these would hide newer ones. The tiles and the forms both
  // report undefined.
  useEffect(() => tellReview(step && "file" in step ? { ...step, wishes } : undefined), [step, wishes]);

  // Without an argument this leads back to the tiles. Clearing the refusal here keeps an old one
  // from greeting the person there.
  const go = (next?: Step) => {
    setStep(next);
    setRefusal("");
  };
  // A refused file leaves step alone, so the tiles stay open and show the reason.
  const accept = (chosen: File) => {
    const reason = refusalOf(chosen);
    if (reason) setRefusal(reason);
    else go({ file: withKnownType(chosen) });
  };
  // An edited picture is checked again, since it is a new file. If refused, the file from before
  // the edit returns marked as stale, which blocks sending it and shows why. Neither outcome
  // carries isEditing over, so the editor closes.
  const takeEdited = (before: File, edited: File) => {
    if (refusalOf(edited)) {
      setStep({ file: before, isStale: true });
      return;
    }
    setWishes((now) => ({ ...now, stripLocation: true }));
    go({ file: edited });
  };
  // Quality is remembered for JPEG only, the one type that offers the choice, and only if it
  // differs from the stored one. The caption is trimmed here, not while it is being typed.
  const send = (reviewed: File) => {
    const { quality } = wishes;
    if (reviewed.type === "image/jpeg" && quality !== readPrefs().uploadQuality)
      updatePrefs({ uploadQuality: quality });
    onFile(reviewed, wishes.caption.trim(), prepareOptionsFor(reviewed, wishes));
    onClose();
  };
  const sendCard = (payload: MessagePayload) => {
    onData(payload);
    onClose();
  };
  // A change given as a function receives the newest draft, which lets an answer that arrives late
  // decide by what has been written meanwhile.
  const write: FieldsProps["onChange"] = (change) =>
    setDraft((now) => ({ ...now, ...(typeof change === "function" ? change(now) : change) }));

  const title = !step ? "إرفاق" : "file" in step ? "معاينة المرفق" : step.title;
  return (
    <Dialog title={title} className="attach-sheet" onClose={onClose}>
      {step && (
        <button type="button" className="zv-link attach-back" onClick={() => go()}>
          <ChevronLeft className="zv-chev" />
          كل المرفقات
        </button>
      )}
      {!step ? (
        <AttachGrid disabled={disabled} refusal={refusal} onFile={accept} onForm={go} />
      ) : "file" in step ? (
        <FileReview
          file={step.file}
          wishes={wishes}
          disabled={disabled || step.isStale === true}
          refusal={step.isStale ? "تعذر اعتماد الصورة المعدلة بسبب حجمها. اختر الصورة من جديد لتعديلها." : ""}
          isEditing={step.isEditing === true}
          captionNeedsReview={captionNeedsReview}
          onChange={(change) => setWishes((now) => ({ ...now, ...change }))}
          onEdit={(isEditing) => setStep({ ...step, isEditing })}
          onEdited={(edited) => takeEdited(step.file, edited)}
          onSend={() => send(step.file)}
        />
      ) : (
        <PayloadForm form={step} draft={draft} disabled={disabled} onChange={write} onSend={sendCard} />
      )}
    </Dialog>
  );
}
