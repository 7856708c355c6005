/*
 * Draws the whole profile form from props and keeps nothing of it but whether the extra section is
 * open. Each edit leaves through `onDraft` or `onResidence` and shows only when the owner passes
 * the new value back in. One submit, by button or by Enter, calls `onSave` for profile and
 * residence together. The photo doesn't wait for that: it is handed over as soon as it is chosen.
 * The refresh row stands outside the form.
 */
import { Camera, Flag, RefreshCw } from "lucide-react";
import { type ReactNode, useState } from "react";
import { Pill } from "../../ui/buttons";
import { CountryPicker } from "../../ui/CountryPicker";
import { keepsInSight } from "../../ui/edges";
import { FilePicker } from "../../ui/FilePicker";
import { Actions, Field, TextArea } from "../../ui/fields";
import { Group, Note, Panel, Row, Section } from "../../ui/rows";
import { ResidenceFields } from "./ResidenceFields";
import type { Residence } from "./residence";
import "./ProfileEditor.css";

/** The profile as the form shows it. */
export interface ProfileDraft {
  name: string;
  /**
   * Empty when the account has none; the form reports it in lower case.
   */
  username: string;
  bio: string;
  /**
   * A country code such as "SY", or empty when none is set.
   */
  country: string;
  showCountry: boolean;
  /** as typed */
  age: string;
}

/**
 * The owner holds every value. A field whose callback doesn't lead to a new prop falls back to its
 * old value.
 */
export interface ProfileEditorProps {
  avatar: ReactNode;
  draft: ProfileDraft;
  /**
   * The field's name decides the type of its value: "showCountry" takes a boolean, the others a
   * string.
   */
  onDraft<Field extends keyof ProfileDraft>(field: Field, value: ProfileDraft[Field]): void;
  /**
   * Disables the save button; the fields can still be edited meanwhile.
   */
  busy: boolean;
  /** why the last action failed */
  error: string;
  /** nothing while it is being read */
  residence: Residence | undefined;
  /**
   * Gets just the fields that changed, such as `{ city }`, to be merged into the rest by the
   * owner.
   */
  onResidence(part: Partial<Residence>): void;
  onSave(): void;
  /**
   * Called right after the choice, independent of `onSave`.
   */
  onPhoto(file: File): void;
  onRefresh(): void;
}

export function ProfileEditor(props: ProfileEditorProps) {
  const { avatar, draft, onDraft, busy, error, residence, onResidence, onSave, onPhoto, onRefresh } = props;
  // While this is false the age field isn't mounted. What was typed there survives closing the
  // section because it lives in the draft.
  const [showsMore, setShowsMore] = useState(false);
  return (
    <>
      <form
        className="zv-profile-form"
        onSubmit={(event) => {
          // Otherwise the browser would submit the form itself and load the page anew, losing the
          // app's state.
          event.preventDefault();
          onSave();
        }}
      >
        <PhotoButton avatar={avatar} onPhoto={onPhoto} />
        <Panel>
          <Field
            label="الاسم"
            dir="auto"
            maxLength={40}
            autoComplete="name"
            value={draft.name}
            onChange={(event) => onDraft("name", event.target.value)}
          />
          <Field
            label="اسم المستخدم"
            dir="ltr"
            maxLength={20}
            autoComplete="off"
            autoCapitalize="none"
            autoCorrect="off"
            spellCheck={false}
            value={draft.username}
            onChange={(event) => onDraft("username", event.target.value.toLowerCase())}
          />
          <TextArea
            label="نبذة"
            dir="auto"
            maxLength={160}
            value={draft.bio}
            onChange={(event) => onDraft("bio", event.target.value)}
          />
        </Panel>
        <Group title="علم الدولة">
          <CountryPicker variant="row" value={draft.country} onChange={(country) => onDraft("country", country)} />
          <Row
            icon={<Flag />}
            title="إظهار علم دولتي للآخرين"
            checked={draft.showCountry}
            onClick={() => onDraft("showCountry", !draft.showCountry)}
          />
        </Group>
        <Section title="بيانات السكن">
          <Panel>
            <ResidenceFields residence={residence} onChange={onResidence} />
          </Panel>
        </Section>
        <Group>
          <Row title="معلومات إضافية" expanded={showsMore} onClick={() => setShowsMore(!showsMore)} />
          {showsMore && (
            <Panel>
              <Field
                label="العمر (اختياري ولا يراه أحد غيرك)"
                type="number"
                inputMode="numeric"
                min={1}
                max={120}
                value={draft.age}
                onChange={(event) => onDraft("age", event.target.value)}
              />
            </Panel>
          )}
        </Group>
        <div ref={keepsInSight} className="zv-profile-save">
          {error && <Note tone="error">{error}</Note>}
          <Actions>
            <Pill type="submit" kind="main" disabled={busy}>
              حفظ
            </Pill>
          </Actions>
        </div>
      </form>
      <Group>
        <Row icon={<RefreshCw />} title="تحديث الحساب والصلاحيات" chevron={false} onClick={onRefresh} />
      </Group>
    </>
  );
}

/**
 * The picker hands its children a function that opens the file choice, and the button calls it.
 * `type="button"` matters: inside a form a plain button would submit it. Of the chosen files the
 * first is passed on.
 */
function PhotoButton({ avatar, onPhoto }: Pick<ProfileEditorProps, "avatar" | "onPhoto">) {
  return (
    <FilePicker accept="image/jpeg,image/png,image/webp" onFiles={([photo]) => onPhoto(photo)}>
      {(open) => (
        <button type="button" className="zv-photo" onClick={open}>
          <span>
            {avatar}
            <Camera aria-hidden="true" />
          </span>
          تغيير الصورة
        </button>
      )}
    </FilePicker>
  );
}
