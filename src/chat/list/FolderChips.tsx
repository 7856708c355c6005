/*
 * Shows the chips that narrow the chat lists: all, unread, one for each folder, and a button that
 * opens the folder manager. FolderChips only draws what it is given, while ListFilter ties it to
 * the stored folders and to the one filter choice that both lists share.
 */
import { FolderPlus } from "lucide-react";
import type { ChatFolder } from "../../core/records";
import { useStore } from "../../core/store";
import { fresh } from "../../state/app";
import { openSheet } from "../../state/place/sheets";
import { noI18n } from "../../ui/noI18n";
import { chatFilter } from "./state";
import { useChatFilter } from "./useListed";
import "./folders.css";

interface FolderChipsProps {
  folders: ChatFolder[];
  /**
   * Either "all", "unread" or a folder's id. They share one set of values, so a folder id must
   * never equal one of those two words.
   */
  filter: string;
  onFilter(id: string): void;
  onManage(): void;
}

export function FolderChips({ folders, filter, onFilter, onManage }: FolderChipsProps) {
  // A plain function and not a component, so it sets the key itself. `isOwn` marks names that a
  // person gave, which go through `noI18n`; the two built-in labels don't.
  const chip = (id: string, name: string, isOwn = false) => (
    <button
      key={id}
      type="button"
      className={id === filter ? "zv-chip is-on zv-lean" : "zv-chip"}
      aria-pressed={id === filter}
      onClick={() => onFilter(id)}
      {...noI18n(isOwn)}
    >
      {name}
    </button>
  );
  return (
    // biome-ignore lint/a11y/useSemanticElements: a fieldset is for form fields
    <div className="zv-chips" role="group" aria-label="تصفية المحادثات">
      {chip("all", "الكل")}
      {chip("unread", "غير المقروءة")}
      {folders.map(({ id, name }) => chip(id, name, true))}
      <button type="button" className="zv-chip is-add" aria-label="إدارة المجلدات" onClick={onManage}>
        <FolderPlus />
        {folders.length === 0 && <span>مجلد جديد</span>}
      </button>
    </div>
  );
}

/**
 * Outside the component, so it stays the same function from render to render.
 */
const manage = () => openSheet({ folders: true });

/** The chips of both chat lists, which share one choice. */
export function ListFilter() {
  const folders = useStore(fresh, ({ folders }) => folders);
  return <FolderChips folders={folders} filter={useChatFilter()} onFilter={chatFilter.set} onManage={manage} />;
}
