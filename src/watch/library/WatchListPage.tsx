/*
 * Shows entries that can be searched, opened, removed and cleared, while the loading and changing
 * itself is left to the callbacks in its props. useQuestion brings the entries, the search text
 * narrows them to `shown`, and Entries draws those. Removing and clearing both go through
 * `change`, which loads the list again afterwards, so what shows comes from `load` and not from a
 * local edit. The error of a change stands above the list; a failed load takes the list's place
 * only when there are no entries to draw.
 */
import { Bookmark, ListPlus, SearchX, Trash2 } from "lucide-react";
import { type ReactNode, useMemo, useState } from "react";
import { searchOf } from "../../core/searchText";
import { PageHeader } from "../../ui/bars";
import { IconButton, Pill } from "../../ui/buttons";
import { useConfirm } from "../../ui/Dialog";
import { LoadFailed } from "../../ui/LoadFailed";
import { LongList } from "../../ui/LongList";
import { Note } from "../../ui/rows";
import { SearchField } from "../../ui/SearchField";
import { EmptyState, LoadingIndicator } from "../../ui/states";
import { useQuestion } from "../../ui/useQuestion";
import { useTask } from "../../ui/useTask";
import { providerLabel } from "../items/item";
import type { WatchLibraryEntry } from "./entry";
import { WatchLibraryRow } from "./WatchLibraryRow";
import "./WatchListPage.css";

interface WatchListPageProps {
  title: string;
  subtitle: string;
  load(): Promise<WatchLibraryEntry[]>;
  /** with all that shows, in its order */
  onOpen(entry: WatchLibraryEntry, shown: readonly WatchLibraryEntry[]): void;
  onRemove(entry: WatchLibraryEntry): Promise<void>;
  /**
   * Without this there is no button to clear the list.
   */
  onClear?: () => Promise<void>;
  /**
   * The question asked before clearing; a general one is used when this is missing.
   */
  confirmClear?: string;
  /** what stands where there is nothing */
  empty: string;
  privateNote?: string | undefined;
  /**
   * Without this the rows have no button for adding to a list.
   */
  onAddToList?: (entry: WatchLibraryEntry) => void;
  /** what stands above the list */
  children?: ReactNode;
}

/** So few are seen at a glance. */
const SEARCHED_FROM = 5;

/**
 * The provider's label is searched too, so typing its name finds its entries.
 */
const entriesLike = searchOf(
  ({ title, url, provider }: WatchLibraryEntry) => `${title} ${url} ${providerLabel(provider)}`,
);

/** The history, or the favourites. */
export function WatchListPage(props: WatchListPageProps) {
  const { title, subtitle, privateNote } = props;
  const { answer: entries, error: lost, load } = useQuestion(props.load, { failure: "تعذر التحميل." });
  const [text, setText] = useState("");
  // Stays the same array until the entries or the text change, whatever else makes the page
  // render. It is empty while loading as well as without a match, so Entries is drawn only once
  // there are entries to judge by.
  const shown = useMemo(() => (entries ?? []).filter(entriesLike(text)), [entries, text]);
  const { error, run } = useTask();
  const { ask, dialog } = useConfirm();

  // Loads again only when the task went through; after a failure the old list stays and useTask
  // holds the error.
  async function change(task: () => Promise<void>, failure: string) {
    if (await run(task, failure)) await load();
  }
  async function clear(all: () => Promise<void>) {
    // The title of the dialog, which hides the page's own inside this function.
    const title = props.confirmClear ?? "مسح القائمة بالكامل؟";
    // Nothing is cleared until the person has agreed.
    if (await ask({ title, ok: "مسح الكل", danger: true })) await change(all, "تعذر المسح.");
  }

  // The search field goes by the number of all entries, not of those found, so it doesn't vanish
  // while a search narrows the list.
  return (
    <div className="zv-page wp-list">
      <PageHeader title={title} subtitle={subtitle} />
      {props.children}
      {privateNote && <Note>{privateNote}</Note>}
      {(entries?.length ?? 0) >= SEARCHED_FROM && (
        <SearchField placeholder="بحث" aria-label="بحث" value={text} onChange={setText} clears />
      )}
      {error && <Note tone="error">{error}</Note>}
      {entries ? (
        <Entries {...props} entries={entries} shown={shown} search={text} onChange={change} />
      ) : lost ? (
        <LoadFailed error={lost} load={load} />
      ) : (
        <LoadingLine />
      )}
      {props.onClear && entries && entries.length > 0 && (
        <Pill kind="danger" onClick={() => props.onClear && void clear(props.onClear)}>
          مسح الكل
        </Pill>
      )}
      {dialog}
    </div>
  );
}

interface EntriesProps extends Pick<WatchListPageProps, "onOpen" | "onRemove" | "onAddToList" | "empty"> {
  entries: readonly WatchLibraryEntry[];
  /**
   * What the search left over, and what onOpen is given beside the chosen entry.
   */
  shown: readonly WatchLibraryEntry[];
  search: string;
  onChange(task: () => Promise<void>, failure: string): Promise<void>;
}

/**
 * Rows have their link as key, so a link may stand only once among the entries.
 */
function Entries({ entries, shown, search, empty, onOpen, onRemove, onAddToList, onChange }: EntriesProps) {
  // Must come before the check of `shown`: an empty list has no matches either, and would be told
  // of as a search without results.
  if (entries.length === 0) return <EmptyState icon={<Bookmark />} title={empty} />;
  if (shown.length === 0) return <EmptyState icon={<SearchX />} title="لا نتائج مطابقة." />;
  return (
    <div className="zv-list">
      <LongList items={shown} search={search}>
        {(entry) => (
          <WatchLibraryRow
            key={entry.url}
            item={entry}
            onOpen={() => onOpen(entry, shown)}
            actions={
              <>
                {onAddToList && (
                  <IconButton label="إضافة إلى قائمة" icon={<ListPlus />} onClick={() => onAddToList(entry)} />
                )}
                <IconButton
                  label="حذف"
                  tone="danger"
                  icon={<Trash2 />}
                  onClick={() => void onChange(() => onRemove(entry), "تعذر الحذف.")}
                />
              </>
            }
          />
        )}
      </LongList>
    </div>
  );
}

/**
 * Exported because PlaylistsPage waits with the same line.
 */
export const LoadingLine = () => <LoadingIndicator label="جارٍ التحميل…" />;
