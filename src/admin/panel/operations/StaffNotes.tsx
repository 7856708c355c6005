/*
 * Shows the staff's notes on one account, and lets them add or delete a note and watch the account
 * or stop watching it. Notes and the watch state come in one answer, asked for by user id. Each
 * change goes through `post`, and the list isn't patched here: it changes with the answer that
 * `load` brings.
 */
import { Eye, EyeOff } from "lucide-react";
import { useState } from "react";
import { api } from "../../../core/app";
import type { Notify } from "../../../state/actions";
import { Pill } from "../../../ui/buttons";
import { Actions, TextArea } from "../../../ui/fields";
import { noI18n } from "../../../ui/noI18n";
import { FlatGroup, Note, Row, SubHeading } from "../../../ui/rows";
import { useQuestion } from "../../../ui/useQuestion";
import { useDeeds } from "../../kit/deeds";
import { Facts } from "../../kit/marks";
import { timeOrDash } from "../../kit/texts";
import "./operations.css";

export interface NotesAnswer {
  notes: { id: string; text: string; author_name: string; created_at: number }[];
  watched: boolean;
}

/**
 * Counted after trimming, so " a " has a length of 1 and keeps the button disabled.
 */
const SHORTEST = 2;

interface StaffNotesProps {
  userId: string;
  notify: Notify;
}

/** What the staff tell each other of an account. Another account's notes are others, and so is what is being typed. */
export function StaffNotes(props: StaffNotesProps) {
  // The key makes React mount a new `NotesOfOne` for another id. Without it the draft would stay
  // in the field and could be saved to the wrong account.
  return <NotesOfOne key={props.userId} {...props} />;
}

function NotesOfOne({ userId, notify }: StaffNotesProps) {
  const [text, setText] = useState("");
  // Encoded, so that an id with "&" or "#" in it remains one value of the query.
  const { answer, load } = useQuestion(() => api<NotesAnswer>(`/admin-ops?user=${encodeURIComponent(userId)}`));
  const { perform, busy } = useDeeds({ notify, onChanged: load });
  // Nothing is drawn until there is an answer, not even after a failure.
  if (!answer) return null;

  const { notes, watched } = answer;
  // `then` adds what differs between the deeds. Deleting passes none, so it has no message of
  // success.
  const post = (fields: object, then: { success?: string; done?(): void } = {}) =>
    void perform({ run: () => api("/admin-ops", fields), failure: "تعذر التنفيذ.", ...then });

  // The note is sent as typed, not trimmed. After saving "abc" the field is emptied if it still
  // holds "abc", but "abcd" stays.
  return (
    <div className="zv-notes">
      <SubHeading>ملاحظات الفريق</SubHeading>
      {notes.length === 0 ? (
        <Note>لا ملاحظات.</Note>
      ) : (
        <FlatGroup>
          {notes.map(({ id, text: note, author_name, created_at }) => (
            <Row
              key={id}
              title={note}
              titleDir="auto"
              noI18n="title"
              hint={<Facts of={[<Author key="author" name={author_name} />, timeOrDash(created_at)]} />}
              trailing={
                <Pill mini disabled={busy} onClick={() => post({ action: "note-delete", id })}>
                  حذف
                </Pill>
              }
            />
          ))}
        </FlatGroup>
      )}
      <TextArea
        aria-label="ملاحظة خاصة بالفريق"
        placeholder="ملاحظة خاصة بالفريق، لا يراها المستخدم…"
        dir="auto"
        rows={2}
        maxLength={500}
        value={text}
        onChange={({ target }) => setText(target.value)}
      />
      <Actions>
        <Pill
          disabled={busy || text.trim().length < SHORTEST}
          onClick={() =>
            post(
              { action: "note-add", userId, text },
              // What was typed meanwhile is another note.
              { success: "أُضيفت الملاحظة.", done: () => setText((now) => (now === text ? "" : now)) },
            )
          }
        >
          إضافة ملاحظة
        </Pill>
        <Pill
          icon={watched ? <EyeOff /> : <Eye />}
          disabled={busy}
          onClick={() => post({ action: "watch", userId, on: !watched }, { success: "تم تحديث المراقبة." })}
        >
          {watched ? "إلغاء المراقبة" : "مراقبة"}
        </Pill>
      </Actions>
    </div>
  );
}

const Author = ({ name }: { name: string }) => (
  <bdi dir="auto" {...noI18n(true)}>
    {name}
  </bdi>
);
