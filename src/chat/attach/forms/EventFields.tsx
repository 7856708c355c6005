/*
 * Edits the event part of the draft, writing each field straight back as the text it was given;
 * trimming and turning the time into a number are left to the reading of the draft.
 */
import { Field, TextArea } from "../../../ui/fields";
import type { FieldsProps } from "./form";

/**
 * The datetime-local input yields text such as "2026-02-28T20:30" without a time zone, or an empty
 * string while it is incomplete. Its min and max are enforced by the browser's validation on
 * submit.
 */
export function EventFields({ draft, onChange }: FieldsProps) {
  return (
    <>
      <Field
        label="عنوان المناسبة"
        dir="auto"
        autoComplete="off"
        required
        maxLength={100}
        value={draft.title}
        onChange={(event) => onChange({ title: event.target.value })}
      />
      <Field
        label="التاريخ والوقت"
        aria-label="موعد المناسبة"
        type="datetime-local"
        dir="ltr"
        required
        min="2000-01-01T00:00"
        max="2099-12-31T23:59"
        value={draft.startsAt}
        onChange={(event) => onChange({ startsAt: event.target.value })}
      />
      <Field
        label="المكان · اختياري"
        dir="auto"
        autoComplete="off"
        maxLength={160}
        value={draft.place}
        onChange={(event) => onChange({ place: event.target.value })}
      />
      <TextArea
        label="التفاصيل · اختيارية"
        dir="auto"
        maxLength={500}
        value={draft.details}
        onChange={(event) => onChange({ details: event.target.value })}
      />
    </>
  );
}
