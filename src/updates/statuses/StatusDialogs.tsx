/*
 * Two dialogs about a single status: one asks the server to delete or hide it, the other fetches
 * and lists who saw it. Both send their request to "/statuses" through useTask, whose error text
 * ends up in a note inside the dialog. Deleting reports success through onDone and leaves closing
 * to the caller, while the viewers are held here for as long as their dialog is mounted.
 */
import { EyeOff, Trash2 } from "lucide-react";
import { useState } from "react";
import { api } from "../../core/app";
import { timeAgo } from "../../settings/language/timeAgo";
import { Pill } from "../../ui/buttons";
import { Dialog } from "../../ui/Dialog";
import { Actions } from "../../ui/fields";
import { FlatGroup, Note, Row } from "../../ui/rows";
import { Skeleton } from "../../ui/states";
import { useLoading } from "../../ui/useLoading";
import { useTask } from "../../ui/useTask";
import { StatusRing } from "./StatusRing";
import type { StatusItem, StatusPerson } from "./status";

interface StatusDialogProps {
  item: StatusItem;
  onClose(): void;
}

export function StatusDeleteDialog({ item, onClose, onDone }: StatusDialogProps & { onDone(): void }) {
  const { busy, error, run } = useTask();
  // Called while rendering, it returns the click handler for one row, so nothing is sent before
  // that row is clicked.
  const remove = (action: "delete" | "hide") => () => {
    const task = async () => {
      await api("/statuses", { action, id: item.id });
      // A failed request throws before this line, so the caller is not told that it is done.
      onDone();
    };
    void run(task, "تعذر الحذف.");
  };
  return (
    <Dialog title="حذف الحالة" onClose={onClose}>
      <Note>اختر طريقة الحذف:</Note>
      <FlatGroup>
        <Row
          icon={<Trash2 />}
          title="حذف من عند الجميع"
          tone="danger"
          chevron={false}
          disabled={busy}
          onClick={remove("delete")}
        />
        <Row icon={<EyeOff />} title="حذف من عندي فقط" chevron={false} disabled={busy} onClick={remove("hide")} />
      </FlatGroup>
      {error && <Note tone="error">{error}</Note>}
      <Actions>
        <Pill disabled={busy} onClick={onClose}>
          إلغاء
        </Pill>
      </Actions>
    </Dialog>
  );
}

export interface StatusViewerRow extends StatusPerson {
  /** when they saw it */
  at: number;
}

/** Who saw one of the account's own statuses. */
export function StatusViewersDialog({ item, counted, onClose }: StatusDialogProps & { counted?: boolean }) {
  // Undefined until an answer has come, which is what tells the skeleton from an empty list.
  const [rows, setRows] = useState<StatusViewerRow[]>();
  const { error, run } = useTask();
  const load = async () => {
    const answer = await api<{ viewers: StatusViewerRow[] }>("/statuses", { action: "viewers", id: item.id });
    setRows(answer.viewers);
  };
  useLoading(() => run(load, "تعذر تنفيذ العملية."), error !== "");
  // The item's own count stands in until the viewers arrive. An empty answer still counts: with
  // views 5 and rows [] this gives 0, since ?? passes over null and undefined alone.
  const count = rows?.length ?? item.views ?? 0;
  return (
    <Dialog title={counted ? `شاهدوا حالتك (${count})` : "شاهدوا حالتك"} onClose={onClose}>
      {rows && <StatusViewerList rows={rows} />}
      {!rows && !error && <Skeleton rows={3} />}
      {error && <Note tone="error">{error}</Note>}
    </Dialog>
  );
}

/**
 * Splits the time off each row; the rest is the person that StatusRing takes.
 */
export function StatusViewerList({ rows }: { rows: StatusViewerRow[] }) {
  if (rows.length === 0) return <Note>لم يشاهدها أحد بعد.</Note>;
  return (
    <FlatGroup>
      {rows.map(({ at, ...person }) => (
        <Row
          key={person.id}
          lead={<StatusRing person={person} ring="plain" />}
          title={person.name}
          titleDir="auto"
          noI18n="title"
          value={timeAgo(at)}
        />
      ))}
    </FlatGroup>
  );
}
