/*
 * Shows a chosen file with its caption and sending wishes, and opens the photo editor over it for
 * the types that can be edited. Nothing about the file or the wishes is stored here: changes go up
 * through the callbacks and return as props. Submitting goes through the attachment review, and
 * once that has a finding, a warning with its own way of sending replaces the submit button. The
 * preview and the wishes below it adapt to the type of the file.
 */
import { Crop } from "lucide-react";
import { type ReactNode, type SyntheticEvent, useEffect, useState } from "react";
import { untilCalm } from "../../core/painted";
import { LONGEST_MESSAGE } from "../../core/records";
import { FileTile } from "../../media/files/FileTile";
import { FILE_KIND_LOOKS, fileKindOf } from "../../media/files/kinds";
import { useObjectUrl } from "../../media/files/useObjectUrl";
import { formatBytes } from "../../settings/language/format";
import { UPLOAD_QUALITIES } from "../../settings/media/choices";
import { UPLOAD_QUALITY_TEXT } from "../../settings/media/uploadTexts";
import { Pill } from "../../ui/buttons";
import { Field } from "../../ui/fields";
import { Late } from "../../ui/Late";
import { lazyScreen } from "../../ui/lazy";
import { noI18n } from "../../ui/noI18n";
import { Note, Row } from "../../ui/rows";
import { AttachmentWarning, useAttachmentReview } from "../compose/AttachmentReview";
import { ChoiceCards } from "./ChoiceCards";
import { EDITABLE_IMAGE_TYPES, type SendWishes } from "./rules";
import "./FileReview.css";

/**
 * Loaded on demand, so the editor's code isn't part of opening a review. The preload in FileReview
 * fetches it ahead of the first tap.
 */
const PhotoEditor = lazyScreen(async () => (await import("../photo/PhotoEditor")).PhotoEditor);

interface FileReviewProps {
  file: File;
  wishes: SendWishes;
  disabled: boolean;
  /** why the last edit wasn't taken */
  refusal: string;
  /** the photo editor is open */
  isEditing: boolean;
  captionNeedsReview: ((text: string) => boolean) | undefined;
  onChange(change: Partial<SendWishes>): void;
  onEdit(isEditing: boolean): void;
  onEdited(file: File): void;
  onSend(): void;
}

/** The last look at a file before it is sent, and how it is to go out. */
export function FileReview(props: FileReviewProps) {
  const { file, wishes, disabled, refusal, isEditing, captionNeedsReview, onChange, onEdit, onEdited, onSend } = props;
  // The two tests differ: a picture of a type outside EDITABLE_IMAGE_TYPES is still previewed, but
  // it gets neither the edit button nor the picture wishes.
  const isPicture = file.type.startsWith("image/");
  const isEditable = EDITABLE_IMAGE_TYPES.has(file.type);
  const url = useObjectUrl(isPicture ? file : undefined);
  const review = useAttachmentReview(file, wishes.caption, captionNeedsReview);
  // A picture waits for its object URL, while other files have none to wait for. An open editor
  // and a review that is still reading also hold sending back.
  const canSend = !disabled && !isEditing && (!isPicture || url !== "") && !review.isReading;
  useEffect(() => {
    // Reading a large picture takes long enough: its editor is there by then.
    if (isEditable) void untilCalm().then(PhotoEditor.preload);
  }, [isEditable]);
  // Without preventDefault the browser would submit the form itself and reload the page. The check
  // is repeated here because a form can be submitted without a tap on the button, and onSend is
  // left for the review to call.
  const submit = (event: SyntheticEvent) => {
    event.preventDefault();
    if (canSend) review.request(onSend);
  };
  // Shared by the editor and the Late wrapper around it, so closing either one clears isEditing in
  // the parent.
  const closeEditor = () => onEdit(false);
  return (
    <>
      <form className="attach-form" onSubmit={submit}>
        <Preview key={url} file={file} url={url} isPicture={isPicture}>
          {isEditable && (
            <Pill mini icon={<Crop />} disabled={disabled || isEditing} onClick={() => onEdit(true)}>
              تعديل الصورة
            </Pill>
          )}
        </Preview>
        {isEditable ? (
          <PictureWishes type={file.type} wishes={wishes} onChange={onChange} />
        ) : (
          <Note>يُرسل هذا الملف كما هو دون أي ضغط أو تعديل.</Note>
        )}
        <div className="attach-send">
          {refusal && <Note tone="error">{refusal}</Note>}
          <Field
            aria-label="تعليق · اختياري"
            placeholder="تعليق · اختياري"
            dir="auto"
            autoComplete="off"
            maxLength={LONGEST_MESSAGE}
            value={wishes.caption}
            onChange={(event) => onChange({ caption: event.target.value })}
          />
          {review.finding ? (
            <AttachmentWarning review={review} disabled={!canSend} onSend={onSend} />
          ) : (
            <Pill type="submit" kind="main" disabled={!canSend}>
              إرسال المرفق
            </Pill>
          )}
        </div>
      </form>
      {isEditing && (
        <Late scope="photo editor" onClose={closeEditor}>
          <PhotoEditor file={file} onClose={closeEditor} onDone={onEdited} />
        </Late>
      )}
    </>
  );
}

/** The whole name where it has no ending. */
const endingOf = (name: string) => name.slice(name.lastIndexOf(".") + 1).slice(0, 5);

interface PreviewProps {
  file: File;
  url: string;
  isPicture: boolean;
  /** lies on the picture */
  children: ReactNode;
}

/**
 * The caller keys this by url, so another picture mounts it afresh and isBroken starts at false
 * again; without that, one undrawable picture would hide the next. The tile's ending is cut to
 * five characters: "notes.markdown" gives "markd", and "README", having no dot, gives "READM".
 */
function Preview({ file, url, isPicture, children }: PreviewProps) {
  // Not every phone can draw every picture.
  const [isBroken, setBroken] = useState(false);
  const kind = fileKindOf(file.name, file.type);
  // Once drawing has failed, the file tile takes the picture's place, and the edit button passed
  // as children goes with it.
  const isDrawn = isPicture && !isBroken;
  return (
    <div className={isDrawn ? "review-file is-picture" : "review-file"}>
      {isDrawn ? (
        <span className="review-picture">
          {url && <img src={url} alt="معاينة قبل الإرسال" onError={() => setBroken(true)} />}
          {children}
        </span>
      ) : (
        <FileTile kind={kind} name={file.name} ending={endingOf(file.name)} />
      )}
      <span className="review-facts">
        <b dir="auto" {...noI18n(true)}>
          {file.name}
        </b>
        <small>
          <bdi>{formatBytes(file.size)}</bdi> · <bdi>{FILE_KIND_LOOKS[kind].label}</bdi>
        </small>
      </span>
    </div>
  );
}

/**
 * Both wishes are reported as partial changes, which the parent merges, so touching one leaves the
 * other and the caption as they were.
 */
function PictureWishes({ type, wishes, onChange }: { type: string } & Pick<FileReviewProps, "wishes" | "onChange">) {
  const { quality, stripLocation } = wishes;
  const strip = (
    <Row
      multi
      className="review-strip"
      selected={stripLocation}
      title="إزالة الموقع وبيانات الكاميرا من الصورة"
      hint="تُحذف بيانات EXIF وGPS والنصوص المخفية دون إعادة ضغط الصورة. أزل الاختيار لإرسال الملف الأصلي حرفياً."
      onClick={() => onChange({ stripLocation: !stripLocation })}
    />
  );
  // Quality is offered for JPEG alone. Other editable types get just the stripping row, in a
  // fieldset that gives it a legend.
  if (type !== "image/jpeg")
    return (
      <fieldset className="review-privacy">
        <legend>خصوصية الصورة</legend>
        {strip}
      </fieldset>
    );
  return (
    <>
      <ChoiceCards
        label="جودة الإرسال"
        cards={UPLOAD_QUALITIES.map((id) => ({
          id,
          ...UPLOAD_QUALITY_TEXT[id],
          mark: id === "original" ? "الافتراضي" : undefined,
        }))}
        value={quality}
        onChange={(chosen) => onChange({ quality: chosen })}
      />
      {strip}
    </>
  );
}
