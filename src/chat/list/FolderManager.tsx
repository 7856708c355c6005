/*
 * Lets the person create, rename and delete chat folders in one dialog. Each row shows its name, a
 * rename form or a question before deletion, picked by two ids held in the dialog. Every change
 * runs through `act`, which shares one busy state and one error among all rows and the create
 * form. What is open or typed is cleared only after a change has succeeded.
 */
import { Check, Pencil, Trash2 } from "lucide-react";
import { type SubmitEvent, useState } from "react";
import type { ChatFolder } from "../../core/records";
import { IconButton, Pill } from "../../ui/buttons";
import { Dialog } from "../../ui/Dialog";
import { Field } from "../../ui/fields";
import { noI18n } from "../../ui/noI18n";
import { useTask } from "../../ui/useTask";
import { FOLDER_NAME_MAX, MAX_FOLDERS } from "./rules";
import "./folders.css";

type FolderAction =
  | { action: "folder.create"; name: string }
  | { action: "folder.rename"; id: string; name: string }
  | { action: "folder.delete"; id: string };

interface FolderManagerProps {
  folders: ChatFolder[];
  onClose(): void;
  /**
   * Must reject on failure, or the form would be closed or cleared as though the change had been
   * saved.
   */
  onAction(action: FolderAction): Promise<unknown>;
}

export function FolderManager({ folders, onClose, onAction }: FolderManagerProps) {
  const { busy, error, run } = useTask();
  // The id of the folder being renamed, or empty for none. One id means one rename form at a time:
  // starting another closes the first and drops what was typed there.
  const [editing, setEditing] = useState("");
  // The id of the folder whose deletion is being asked about, or empty for none. It is independent
  // of `editing`, so one row may ask while another is renamed.
  const [asking, setAsking] = useState("");
  // `then` runs only when the action went through. After a failed rename the form stays with the
  // typed name, and after a failed creation the field keeps its text.
  const act = async (action: FolderAction, then: () => void) => {
    if (await run(() => onAction(action), "تعذر حفظ التغيير.")) then();
  };

  // Picks one of three faces for a row. Renaming is checked first, so it would win if both ids
  // named the same folder.
  const row = ({ id, name }: ChatFolder) => {
    if (id === editing)
      return (
        <NameForm
          label="اسم المجلد"
          start={name}
          busy={busy}
          onSave={(next) => act({ action: "folder.rename", id, name: next }, () => setEditing(""))}
        />
      );
    // Deleting takes a second click. Focus starts on the cancel button, so pressing Enter straight
    // away backs out and deletes nothing.
    if (id === asking)
      return (
        <div className="wa-folder-ask">
          <p>تبقى المحادثات في قائمتك.</p>
          <Pill
            kind="danger"
            mini
            className="wa-danger"
            disabled={busy}
            onClick={() => act({ action: "folder.delete", id }, () => setAsking(""))}
          >
            حذف المجلد
          </Pill>
          <Pill mini autoFocus disabled={busy} onClick={() => setAsking("")}>
            إلغاء
          </Pill>
        </div>
      );
    return (
      <>
        <b {...noI18n(true)}>{name}</b>
        <IconButton
          className="wa-icon"
          icon={<Pencil />}
          label={`تعديل اسم ${name}`}
          disabled={busy}
          onClick={() => setEditing(id)}
        />
        <IconButton
          className="wa-icon"
          icon={<Trash2 />}
          label={`حذف ${name}`}
          disabled={busy}
          onClick={() => setAsking(id)}
        />
      </>
    );
  };

  // The create form gives way to a notice once the number of folders reaches MAX_FOLDERS, and
  // comes back when one is deleted. The error stands below all rows, since it may belong to any of
  // them.
  return (
    <Dialog title="مجلدات المحادثات" onClose={onClose}>
      <div className="wa-folders">
        {folders.map((folder) => (
          <div key={folder.id} className="wa-folder-row">
            {row(folder)}
          </div>
        ))}
        {folders.length === 0 && (
          <p className="wa-empty">لا مجلدات بعد. المجلد يجمع محادثات مثل «العمل» أو «العائلة» في شريحة واحدة.</p>
        )}
        {folders.length < MAX_FOLDERS ? (
          <CreateForm busy={busy} onCreate={(name, clear) => act({ action: "folder.create", name }, clear)} />
        ) : (
          <p className="wa-empty" data-tpl="">{`وصلت إلى الحد الأقصى: ${MAX_FOLDERS} مجلدات.`}</p>
        )}
        {error && (
          <p className="wa-chatmenu-error" role="alert">
            {error}
          </p>
        )}
      </div>
    </Dialog>
  );
}

interface NameFormProps {
  label: string;
  start: string;
  busy: boolean;
  onSave(name: string): void;
}

function NameForm({ label, start, busy, onSave }: NameFormProps) {
  // `start` is read only on mount. The form is unmounted when renaming ends, so the next time it
  // begins with the folder's name as it then is.
  const [name, setName] = useState(start);
  const submit = (event: SubmitEvent) => {
    event.preventDefault();
    // The same condition as on the button, kept in the handler too, so that a submit sends neither
    // a blank name nor a second request during the first.
    if (!busy && name.trim()) onSave(name);
  };
  return (
    <form className="wa-folder-form" onSubmit={submit}>
      <input
        className="zv-field"
        aria-label={label}
        maxLength={FOLDER_NAME_MAX}
        value={name}
        // biome-ignore lint/a11y/noAutofocus: the person has just asked to write here
        autoFocus
        onChange={(event) => setName(event.target.value)}
      />
      <IconButton type="submit" tone="main" icon={<Check />} label="حفظ الاسم" disabled={busy || !name.trim()} />
    </form>
  );
}

/**
 * Hands the caller a `clear` to call after success, because this form can't tell by itself whether
 * the folder was created.
 */
function CreateForm({ busy, onCreate }: { busy: boolean; onCreate(name: string, clear: () => void): void }) {
  const [name, setName] = useState("");
  const submit = (event: SubmitEvent) => {
    event.preventDefault();
    if (!busy && name.trim()) onCreate(name, () => setName(""));
  };
  return (
    <form className="wa-folder-form" onSubmit={submit}>
      <Field
        label="اسم مجلد جديد"
        maxLength={FOLDER_NAME_MAX}
        value={name}
        onChange={(event) => setName(event.target.value)}
      />
      <Pill kind="main" type="submit" disabled={busy || !name.trim()}>
        إنشاء
      </Pill>
    </form>
  );
}
