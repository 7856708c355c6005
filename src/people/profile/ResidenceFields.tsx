/*
 * Shows the three residence fields under a note on why they are asked for, or a loading note until
 * there is a residence to show. It keeps no state: the dialog's form and the profile form both use
 * it and hold the values themselves.
 */
import type { KeyboardEvent } from "react";
import { CountryPicker } from "../../ui/CountryPicker";
import { Field } from "../../ui/fields";
import { Note } from "../../ui/rows";
import type { Residence } from "./residence";

interface ResidenceFieldsProps {
  /** nothing while it is being read */
  residence: Residence | undefined;
  /**
   * Gets the one field that changed; the owner merges it with the others.
   */
  onChange(part: Partial<Residence>): void;
  /**
   * Reaches the two text fields, not the country picker. The profile form leaves it out, since
   * Enter submits that form anyway.
   */
  onKeyDown?(event: KeyboardEvent): void;
}

export function ResidenceFields({ residence, onChange, onKeyDown }: ResidenceFieldsProps) {
  return (
    <>
      <Note>نطلبها لنتأكد أنك صاحب الحساب إن احتجت استرجاعه. لا يراها أحد غيرك سوى الإدارة المخوّلة.</Note>
      {residence ? (
        <>
          <CountryPicker
            label="الدولة التي تسكن فيها"
            value={residence.country}
            onChange={(country) => onChange({ country })}
          />
          <Field
            label="المحافظة أو الولاية"
            placeholder="مثال: عمّان"
            dir="auto"
            maxLength={60}
            value={residence.governorate}
            onChange={(event) => onChange({ governorate: event.target.value })}
            onKeyDown={onKeyDown}
          />
          <Field
            label="المدينة أو المنطقة (اختياري)"
            placeholder="مثال: ماركا"
            dir="auto"
            maxLength={60}
            value={residence.city}
            onChange={(event) => onChange({ city: event.target.value })}
            onKeyDown={onKeyDown}
          />
        </>
      ) : (
        <Note>جارٍ التحميل…</Note>
      )}
    </>
  );
}
