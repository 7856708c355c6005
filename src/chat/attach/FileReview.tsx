import { type SyntheticEvent, useState } from "react";
import { formatBytes } from "../../settings/language/format";
import { UPLOAD_QUALITIES } from "../../settings/media/choices";
import { UPLOAD_QUALITY_TEXT } from "../../settings/media/uploadTexts";
import { Pill } from "../../ui/buttons";
import { Field } from "../../ui/fields";
import { noI18n } from "../../ui/noI18n";
import { Note, Row } from "../../ui/rows";
import { AttachmentWarning, useAttachmentReview } from "../compose/AttachmentReview";
import { FileTile } from "../files/FileTile";
import { FILE_KIND_LOOKS, fileKindOf } from "../files/kinds";
import { useObjectUrl } from "../files/useObjectUrl";
import { EDITABLE_IMAGE_TYPES, type SendWishes } from "./rules";
import "./FileReview.css";

const CAPTION_MAX = 4_000;

interface FileReviewProps {
  file: File;
  wishes: SendWishes;
  disabled: boolean;
  captionNeedsReview: ((text: string) => boolean) | undefined;
  onChange(change: Partial<SendWishes>): void;
  onSend(): void;
}

/** The last look at a file before it is sent, and how it is to go out. */
export function FileReview({ file, wishes, disabled, captionNeedsReview, onChange, onSend }: FileReviewProps) {
  const isPicture = file.type.startsWith("image/");
  const url = useObjectUrl(isPicture ? file : undefined);
  const review = useAttachmentReview(file, wishes.caption, captionNeedsReview);
  const canSend = !disabled && (!isPicture || url !== "") && !review.isReading;
  const submit = (event: SyntheticEvent) => {
    event.preventDefault();
    if (canSend) review.request(onSend);
  };
  return (
    <form className="review" onSubmit={submit}>
      <Preview key={url} file={file} url={url} isPicture={isPicture} />
      {EDITABLE_IMAGE_TYPES.has(file.type) ? (
        <PictureWishes type={file.type} wishes={wishes} onChange={onChange} />
      ) : (
        <Note>يُرسل هذا الملف كما هو دون أي ضغط أو تعديل.</Note>
      )}
      <div className="review-send">
        <Field
          label="تعليق · اختياري"
          dir="auto"
          autoComplete="off"
          maxLength={CAPTION_MAX}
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
  );
}

function Preview({ file, url, isPicture }: { file: File; url: string; isPicture: boolean }) {
  // Not every phone can draw every picture.
  const [isBroken, setBroken] = useState(false);
  const kind = fileKindOf(file.name, file.type);
  const isDrawn = isPicture && !isBroken;
  return (
    <div className={isDrawn ? "review-file is-picture" : "review-file"}>
      {isDrawn ? (
        <span className="review-picture">
          {url && <img src={url} alt="معاينة قبل الإرسال" onError={() => setBroken(true)} />}
        </span>
      ) : (
        <FileTile kind={kind} name={file.name} />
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

function PictureWishes({ type, wishes, onChange }: { type: string } & Pick<FileReviewProps, "wishes" | "onChange">) {
  const isPhoto = type === "image/jpeg";
  return (
    <fieldset className="review-wishes">
      <legend>{isPhoto ? "جودة الإرسال" : "خصوصية الصورة"}</legend>
      {isPhoto && (
        <div className="review-qualities">
          {UPLOAD_QUALITIES.map((quality) => {
            const { title, hint } = UPLOAD_QUALITY_TEXT[quality];
            return (
              <label key={quality}>
                <input
                  type="radio"
                  name="quality"
                  checked={quality === wishes.quality}
                  onChange={() => onChange({ quality })}
                />
                <b>{title}</b>
                {quality === "original" && <i>الافتراضي</i>}
                <small>{hint}</small>
              </label>
            );
          })}
        </div>
      )}
      <Row
        multi
        selected={wishes.stripLocation}
        title="إزالة الموقع وبيانات الكاميرا من الصورة"
        hint="تُحذف بيانات EXIF وGPS والنصوص المخفية دون إعادة ضغط الصورة. أزل الاختيار لإرسال الملف الأصلي حرفياً."
        onClick={() => onChange({ stripLocation: !wishes.stripLocation })}
      />
    </fieldset>
  );
}
