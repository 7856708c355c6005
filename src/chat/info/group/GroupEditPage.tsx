/*
 * Edits a group's name, description and picture. What was typed is kept by the parent as a partial
 * `texts` and laid over the saved group, so fields nobody touched keep following the server. The
 * form's button and the picture controls share one `save`, which sends the typed texts along with
 * any picture. Only submitting the form leaves the page; a picture change stays on it.
 */
import { type Dispatch, type SetStateAction, type SubmitEvent, useId } from "react";
import { Pill } from "../../../ui/buttons";
import { ChatAvatar } from "../../../ui/ChatAvatar";
import { Field, TextArea } from "../../../ui/fields";
import { InfoSheet, ProfileHero } from "../../../ui/profile";
import { Outcome } from "../Outcome";
import type { GroupTexts } from "./details";
import { GroupPhotoPicker } from "./GroupPhotoPicker";
import type { GroupPartProps } from "./pages";

interface Props extends GroupPartProps {
  /** what was typed and isn't saved yet */
  texts: Partial<GroupTexts>;
  /**
   * The full state setter rather than a plain callback, because `save` needs its updater form to
   * see the newest texts after waiting.
   */
  onTexts: Dispatch<SetStateAction<Partial<GroupTexts>>>;
  onBack(): void;
  onDone(): void;
}

export function GroupEditPage({ details, view, texts, onTexts, onBack, onDone }: Props) {
  const form = useId();
  const { group } = view;
  // Later spreads win, so a typed value hides the saved one. With { name: "حارتنا" } typed, the
  // name is that and the description is still the group's. An emptied field counts as typed, since
  // "" overrides too.
  const shown: GroupTexts = { name: group.name, description: group.description ?? "", ...texts };
  // Who writes a description before the old one is there would lose that one.
  const rests = view.busy || view.details !== "known";
  // The form passes nothing, the picker a `File`, and the remove button null, so undefined and
  // null must stay distinct here.
  const save = async (picture?: File | null) => {
    // `texts` is the object of the render that started the save. Each keystroke makes a new
    // object, so comparing identities afterwards tells whether anything was typed in the meantime.
    const isSaved = await details.edit(texts, picture);
    // What was typed while a picture went up isn't saved yet.
    if (isSaved) onTexts((now) => (now === texts ? {} : now));
    return isSaved;
  };
  const submit = async (event: SubmitEvent) => {
    // Without this the browser would submit the form itself and load the page anew.
    event.preventDefault();
    if (await save()) onDone();
  };
  return (
    <InfoSheet
      className="is-form"
      title="تعديل المجموعة"
      onBack={onBack}
      footer={
        <Pill kind="main" type="submit" form={form} disabled={rests}>
          حفظ
        </Pill>
      }
    >
      <ProfileHero avatar={<ChatAvatar person={group} group />} />
      <form id={form} className="zv-form" onSubmit={submit}>
        <Field
          label="اسم المجموعة"
          dir="auto"
          required
          maxLength={60}
          value={shown.name}
          onChange={(event) => onTexts({ ...texts, name: event.target.value })}
        />
        <TextArea
          label="وصف المجموعة"
          dir="auto"
          rows={3}
          maxLength={500}
          value={shown.description}
          onChange={(event) => onTexts({ ...texts, description: event.target.value })}
        />
        <GroupPhotoPicker label="تغيير صورة المجموعة" disabled={rests} onPick={(photo) => void save(photo)} />
        {group.avatar_id && (
          <button type="button" className="zv-link is-danger" disabled={rests} onClick={() => void save(null)}>
            إزالة الصورة
          </button>
        )}
      </form>
      <Outcome {...view} />
    </InfoSheet>
  );
}
