/*
 * Edits the announcement inside the app and the note on the support page. Nothing is stored or
 * sent from here: the inputs show what the props hold, and each change goes up at once through one
 * of two callbacks, so the parent decides when to save.
 */
import { Megaphone } from "lucide-react";
import type { Announcement } from "../../../core/records";
import { Select } from "../../../ui/choosing";
import { Field, TextArea } from "../../../ui/fields";
import { PanelSection, Row } from "../../../ui/rows";

interface AnnouncementFormProps {
  announcement: Announcement;
  supportNote: string;
  /**
   * Gets only the field that was changed, such as { title: "..." }, so the receiver has to lay it
   * over the rest; taken as a whole announcement, it would lose the other fields.
   */
  onAnnouncement(announcement: Partial<Announcement>): void;
  /**
   * Separate because the note isn't a field of the announcement; it comes as the whole new text.
   */
  onSupportNote(note: string): void;
}

export function AnnouncementForm(props: AnnouncementFormProps) {
  const { announcement, supportNote, onAnnouncement, onSupportNote } = props;
  const { enabled, kind, title, text, link } = announcement;
  return (
    <PanelSection title="إعلان داخل التطبيق">
      <Row
        icon={<Megaphone />}
        title="إظهار الإعلان"
        checked={enabled}
        onClick={() => onAnnouncement({ enabled: !enabled })}
      />
      <Select label="نوع الإعلان" value={kind} onChange={({ target }) => onAnnouncement({ kind: target.value })}>
        <option value="info">معلومة</option>
        <option value="warn">تنبيه</option>
        <option value="good">خبر سار</option>
      </Select>
      <Field
        label="العنوان"
        dir="auto"
        maxLength={80}
        value={title}
        onChange={({ target }) => onAnnouncement({ title: target.value })}
      />
      <TextArea
        label="نص الإعلان"
        dir="auto"
        rows={3}
        maxLength={400}
        value={text}
        onChange={({ target }) => onAnnouncement({ text: target.value })}
      />
      <Field
        label="رابط (اختياري)"
        dir="ltr"
        inputMode="url"
        placeholder="https://"
        value={link}
        onChange={({ target }) => onAnnouncement({ link: target.value })}
      />
      <Field
        label="ملاحظة تظهر في صفحة الدعم (اختياري)"
        dir="auto"
        maxLength={300}
        value={supportNote}
        onChange={({ target }) => onSupportNote(target.value)}
      />
    </PanelSection>
  );
}
