import { Pill } from "../../ui/buttons";
import type { AttachmentView } from "../files/attachmentFile";

/** Offers what had to wait for the file, and now needs another tap. */
export function GoOn({ view: { goOn } }: { view: AttachmentView }) {
  if (!goOn) return null;
  return (
    <Pill mini data-ui="" onClick={goOn}>
      الملف جاهز، تابع
    </Pill>
  );
}
