/*
 * Offers the forms for finding, joining and creating a channel. Each form hands its input to the
 * shared channels store. The search text lives in that store, while the invitation link and the
 * new channel's draft are local and vanish when the forms are folded away. Joining and creating go
 * through useForm, whose error is shown above the button, and the submit buttons rest while
 * useBusy says so.
 */
import { Plus } from "lucide-react";
import { type SubmitEvent, useState } from "react";
import { useStore } from "../../core/store";
import { Pill } from "../../ui/buttons";
import { Field, TextArea } from "../../ui/fields";
import { Choices, Note, PanelSection } from "../../ui/rows";
import { channels } from "../app";
import type { ChannelDraft } from "./createChannels";
import { useBusy, useForm } from "./useForm";

/**
 * The const assertion keeps the ids as the literals private and public, so that Choices hands back
 * a value that fits the draft's visibility and not just any string.
 */
const VISIBILITIES = [
  { id: "private", title: "خاصة برابط دعوة" },
  { id: "public", title: "عامة قابلة للبحث" },
] as const;

/** Three ways to a channel: by its name, by an invitation, or by making one. */
export function ChannelForms() {
  return (
    <>
      <SearchForm />
      <JoinForm />
      <CreateForm />
    </>
  );
}

/** Only a form that holds something lights its button. */
const kindFor = (text: string) => (text.trim() ? "main" : "quiet");

/**
 * Typing already passes each change to channels.search; the button and the Enter key ask again for
 * the text that is there. The query is read from the store, so the field also follows a search
 * that was cleared elsewhere, as when the list folds these forms.
 */
function SearchForm() {
  const query = useStore(channels, ({ query }) => query);
  const submit = (event: SubmitEvent) => {
    // Without this the browser would send the form itself and load the page anew.
    event.preventDefault();
    void channels.searchAgain();
  };
  return (
    <PanelSection>
      <form className="zv-channel-find" onSubmit={submit}>
        <Field
          label="البحث عن قناة"
          type="search"
          enterKeyHint="search"
          placeholder="ابحث باسم قناة عامة"
          value={query}
          onChange={(event) => channels.search(event.target.value)}
        />
        <Pill kind={kindFor(query)} type="submit" disabled={useBusy()}>
          بحث
        </Pill>
      </form>
    </PanelSection>
  );
}

/**
 * The link goes to the store as typed. Nothing here empties the field, so a refused link is still
 * there to be corrected beside its error.
 */
function JoinForm() {
  const [link, setLink] = useState("");
  const { error, submit } = useForm(() => channels.join(link));
  return (
    <PanelSection title="الانضمام بدعوة">
      <form className="zv-channel-form" onSubmit={submit}>
        <Field
          label="رابط دعوة القناة"
          dir="ltr"
          inputMode="url"
          required
          value={link}
          onChange={(event) => setLink(event.target.value)}
        />
        {error && <Note tone="error">{error}</Note>}
        <Pill kind={kindFor(link)} type="submit" disabled={useBusy()}>
          متابعة القناة
        </Pill>
      </form>
    </PanelSection>
  );
}

function CreateForm() {
  // A new channel starts out private; public has to be chosen.
  const [draft, setDraft] = useState<ChannelDraft>({ name: "", description: "", visibility: "private" });
  // Merges into the newest draft, not the one of this drawing, so two changes in quick succession
  // both survive: a new name keeps the description, and the other way round.
  const change = (part: Partial<ChannelDraft>) => setDraft((now) => ({ ...now, ...part }));
  const { error, submit } = useForm(() => channels.create(draft));
  return (
    <PanelSection title="إنشاء قناة">
      <form className="zv-channel-form" onSubmit={submit}>
        <Field
          label="اسم القناة"
          dir="auto"
          minLength={2}
          maxLength={60}
          required
          value={draft.name}
          onChange={(event) => change({ name: event.target.value })}
        />
        <TextArea
          label="وصف القناة"
          dir="auto"
          rows={3}
          maxLength={500}
          value={draft.description}
          onChange={(event) => change({ description: event.target.value })}
        />
        <Choices
          label="الظهور"
          value={draft.visibility}
          options={VISIBILITIES}
          onChange={(visibility) => change({ visibility })}
        />
        {error && <Note tone="error">{error}</Note>}
        <Pill kind={kindFor(draft.name)} type="submit" icon={<Plus />} disabled={useBusy()}>
          إنشاء القناة
        </Pill>
      </form>
    </PanelSection>
  );
}
