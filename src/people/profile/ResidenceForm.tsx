import { type KeyboardEvent, useEffect, useState } from "react";
import { errorText } from "../../core/errors/text";
import { Pill } from "../../ui/buttons";
import { CountryPicker } from "../../ui/CountryPicker";
import { Field } from "../../ui/fields";
import { Note, Panel, Section } from "../../ui/rows";
import type { Residence } from "./residence";
import { canSave, NO_RESIDENCE, readResidence, saveResidence } from "./residence";
import "./residence.css";

interface ResidenceFormProps {
  onSaved?(): void;
  notify(text: string): void;
  /** the content alone, for a dialog */
  compact?: boolean;
}

export function ResidenceForm({ onSaved, notify, compact = false }: ResidenceFormProps) {
  const [residence, setResidence] = useState<Residence>();
  const [saving, setSaving] = useState(false);

  useEffect(() => {
    let gone = false;
    readResidence()
      .then(
        (answer) => answer.residence,
        () => NO_RESIDENCE,
      )
      .then((read) => gone || setResidence({ ...NO_RESIDENCE, ...read }));
    return () => {
      gone = true;
    };
  }, []);

  const ready = residence !== undefined && !saving && canSave(residence);
  const save = async () => {
    if (!ready) return;
    setSaving(true);
    try {
      setResidence(await saveResidence(residence));
      notify("حُفظت بيانات السكن.");
      onSaved?.();
    } catch (error) {
      notify(errorText(error, "تعذر الحفظ."));
    } finally {
      setSaving(false);
    }
  };
  // The form may stand inside another, which Enter would send.
  const saveOnEnter = (event: KeyboardEvent) => {
    if (event.key !== "Enter") return;
    event.preventDefault();
    void save();
  };
  const change = (part: Partial<Residence>) => setResidence((now) => ({ ...NO_RESIDENCE, ...now, ...part }));

  const content = (
    <>
      <Note>نطلبها لنتأكد أنك صاحب الحساب إن احتجت استرجاعه. لا يراها أحد غيرك سوى الإدارة المخوّلة.</Note>
      {residence ? (
        <>
          <CountryPicker
            label="الدولة التي تسكن فيها"
            value={residence.country}
            onChange={(country) => change({ country })}
          />
          <Field
            label="المحافظة أو الولاية"
            placeholder="مثال: عمّان"
            dir="auto"
            maxLength={60}
            value={residence.governorate}
            onChange={(event) => change({ governorate: event.target.value })}
            onKeyDown={saveOnEnter}
          />
          <Field
            label="المدينة أو المنطقة (اختياري)"
            placeholder="مثال: ماركا"
            dir="auto"
            maxLength={60}
            value={residence.city}
            onChange={(event) => change({ city: event.target.value })}
            onKeyDown={saveOnEnter}
          />
          <Pill kind="main" disabled={!ready} onClick={save}>
            حفظ بيانات السكن
          </Pill>
        </>
      ) : (
        <Note>جارٍ التحميل…</Note>
      )}
    </>
  );
  return compact ? (
    <div className="zv-residence">{content}</div>
  ) : (
    <Section title="بيانات السكن">
      <Panel>{content}</Panel>
    </Section>
  );
}
