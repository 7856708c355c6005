/*
 * Lets the user pick the upload quality in a dialog; the choice is a preference of the whole app,
 * not of the chat it was opened from.
 */
import { Gauge } from "lucide-react";
import { UPLOAD_QUALITIES } from "../../settings/media/choices";
import { UPLOAD_QUALITY_TEXT } from "../../settings/media/uploadTexts";
import { updatePrefs, usePrefs } from "../../settings/prefs/prefs";
import { Dialog } from "../../ui/Dialog";
import { Choices, Note } from "../../ui/rows";

/**
 * Built once when the module loads, in the order of `UPLOAD_QUALITIES`; each id needs an entry in
 * `UPLOAD_QUALITY_TEXT` for its wording.
 */
const QUALITIES = UPLOAD_QUALITIES.map((id) => ({ id, icon: <Gauge />, ...UPLOAD_QUALITY_TEXT[id] }));

export function UploadQualitySheet({ onClose }: { onClose(): void }) {
  const { uploadQuality } = usePrefs();
  return (
    <Dialog title="جودة إرسال الوسائط" onClose={onClose}>
      <Note>تنطبق على الصور التي ترسلها من هذا التطبيق في كل المحادثات. الفيديو والملفات تُرسل كما هي.</Note>
      <Choices
        label="الجودة"
        value={uploadQuality}
        options={QUALITIES}
        onChange={(id) => {
          // A tap is the whole decision: it stores the preference and closes the dialog, with no
          // separate confirmation.
          updatePrefs({ uploadQuality: id });
          onClose();
        }}
      />
    </Dialog>
  );
}
