import type { AttachmentView, Deed } from "../../media/files/attachmentFile";
import { Pill } from "../../ui/buttons";

/** What is said of a file once it is done. */
export const DEED_NOTES: Record<Deed, string> = {
  saved: "تم الحفظ على جهازك.",
  shared: "فُتحت المشاركة.",
  copied: "نُسخت الصورة.",
};

/** Offers what had to wait for the file, and now needs another tap. */
export function GoOn({ view: { goOn } }: { view: AttachmentView }) {
  if (!goOn) return null;
  return (
    <Pill mini data-ui="" onClick={goOn}>
      الملف جاهز، تابع
    </Pill>
  );
}
