/*
 * Lists the statuses it is given, with their number and views, and offers to open, add or delete
 * one or see who watched it. The items belong to the parent: this sheet keeps nothing but which
 * dialog is open and for which status. Opening hands back a place in items, so the parent must
 * read it against the same list. After a deletion onChanged tells the parent, which has to bring
 * the new items.
 */
import { Eye, Image, Plus, Trash2, Type, Video } from "lucide-react";
import { useState } from "react";
import { timeAgo } from "../../settings/language/timeAgo";
import { IconButton, Pill } from "../../ui/buttons";
import { Dialog } from "../../ui/Dialog";
import { noI18n } from "../../ui/noI18n";
import { FlatGroup, Note } from "../../ui/rows";
import { StatusDeleteDialog, StatusViewersDialog } from "./StatusDialogs";
import type { StatusItem } from "./status";
import "./grounds.css";
import "./MyStatusesSheet.css";

const TITLE_MAX = 40;
const ICONS = { text: Type, image: Image, video: Video };

interface MyStatusesSheetProps {
  items: StatusItem[];
  /** receives the place of the status to show */
  onOpen(place: number): void;
  onAdd(): void;
  onClose(): void;
  onChanged(): void;
}

export function MyStatusesSheet({ items, onOpen, onAdd, onClose, onChanged }: MyStatusesSheetProps) {
  // One state for both dialogs, so they can't be open together. It holds the status itself and not
  // its place, which keeps the dialog on the same one if items changes beneath it.
  const [dialog, setDialog] = useState<{ about: StatusItem; what: "viewers" | "delete" }>();
  const closeDialog = () => setDialog(undefined);
  // A status without a count adds nothing: views of 2, none and 3 make 5.
  const views = items.reduce((sum, item) => sum + (item.views ?? 0), 0);
  return (
    <Dialog title="حالتي" onClose={onClose}>
      <Pill kind="main" className="zv-mine-add" icon={<Plus />} onClick={onAdd}>
        إضافة حالة
      </Pill>
      <Note>{`الحالات النشطة: ${items.length} · المشاهدات: ${views}. تختفي كل حالة بعد 24 ساعة.`}</Note>
      <FlatGroup>
        {items.map((item, place) => (
          <MyStatus
            key={item.id}
            item={item}
            onOpen={() => onOpen(place)}
            onViewers={() => setDialog({ about: item, what: "viewers" })}
            onDelete={() => setDialog({ about: item, what: "delete" })}
          />
        ))}
      </FlatGroup>
      {dialog?.what === "viewers" && <StatusViewersDialog item={dialog.about} counted onClose={closeDialog} />}
      {dialog?.what === "delete" && (
        <StatusDeleteDialog
          item={dialog.about}
          onClose={closeDialog}
          onDone={() => {
            // Lets go of the deleted status before the parent hears of the change.
            closeDialog();
            onChanged();
          }}
        />
      )}
    </Dialog>
  );
}

interface MyStatusProps {
  item: StatusItem;
  onOpen(): void;
  onViewers(): void;
  onDelete(): void;
}

function MyStatus({ item, onOpen, onViewers, onDelete }: MyStatusProps) {
  const Icon = ICONS[item.kind];
  // Spreading splits the text by code points, so the cut at 40 can't halve an emoji made of two
  // UTF-16 units. Blank text leaves an empty string, and the row then names the kind instead.
  const words = [...item.text.trim()].slice(0, TITLE_MAX).join("");
  return (
    <div className="zv-mine">
      <button type="button" className="zv-thumb" aria-label="عرض الحالة" data-ground={item.bg ?? ""} onClick={onOpen}>
        <Icon />
      </button>
      <span className="zv-txt">
        <b dir="auto" {...noI18n(words !== "")}>
          {words || (item.kind === "video" ? "فيديو" : "صورة")}
        </b>
        <small data-tpl="">{`المشاهدات: ${item.views ?? 0} · ${timeAgo(item.created_at)}`}</small>
      </span>
      <IconButton icon={<Eye />} label="من شاهد الحالة" onClick={onViewers} />
      <IconButton icon={<Trash2 />} tone="danger" label="حذف" onClick={onDelete} />
    </div>
  );
}
