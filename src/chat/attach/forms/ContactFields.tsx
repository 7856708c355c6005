/*
 * Edits the name and phone of a contact in the shared draft, either by typing or by filling both
 * at once from the device's picker where there is one.
 */
import { ContactRound } from "lucide-react";
import { Pill } from "../../../ui/buttons";
import { Field } from "../../../ui/fields";
import { Note } from "../../../ui/rows";
import { hasContactPicker, pickContact } from "./contactPicker";
import { cleanPhone, NAME_MAX } from "./draft";
import type { FieldsProps } from "./form";

export function ContactFields({ draft, onChange, ask, busy }: FieldsProps) {
  // Running through ask ties the picker to the form's busy state, which disables this button while
  // it is open.
  const pick = () =>
    ask(async () => {
      const contact = await pickContact();
      // Backing out yields undefined and leaves what was typed. The name is cut by hand because
      // maxLength limits typing, not values set by code. The phone goes through the same
      // cleanPhone as typed input.
      if (contact) onChange({ name: contact.name.slice(0, NAME_MAX), phone: cleanPhone(contact.phone) });
    });
  return (
    <>
      {hasContactPicker() && (
        <Pill icon={<ContactRound />} disabled={busy} onClick={pick}>
          اختيار جهة اتصال من الجهاز
        </Pill>
      )}
      <Field
        label="اسم جهة الاتصال"
        dir="auto"
        autoComplete="off"
        required
        maxLength={NAME_MAX}
        value={draft.name}
        onChange={(event) => onChange({ name: event.target.value })}
      />
      <Field
        label="رقم الهاتف"
        aria-label="رقم جهة الاتصال"
        type="tel"
        dir="ltr"
        autoComplete="off"
        required
        maxLength={40}
        value={draft.phone}
        onChange={(event) => onChange({ phone: cleanPhone(event.target.value) })}
      />
      <Note>تُرسل البطاقة التي تختارها فقط.</Note>
    </>
  );
}
