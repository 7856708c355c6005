/*
 * Draws the page of playlists: a form that makes a new one, and a row for each that is there. The
 * lists come from the library's overview through useQuestion, and a creation that worked asks for
 * it again, so no copy of the lists is kept here. An answer is drawn before an error, and an error
 * before the loading line. ListRow and NameForm know nothing of the library: they get plain values
 * and callbacks, so other screens can use them too.
 */
import { Clock, ListVideo } from "lucide-react";
import { useState } from "react";
import { errorText } from "../../core/errors/text";
import type { Notify } from "../../state/actions";
import { PageHeader } from "../../ui/bars";
import { Pill } from "../../ui/buttons";
import { LoadFailed } from "../../ui/LoadFailed";
import { Note, Row } from "../../ui/rows";
import { EmptyState } from "../../ui/states";
import { useQuestion } from "../../ui/useQuestion";
import type { WatchLibrary, WatchPlaylist } from "./entry";
import { LoadingLine } from "./WatchListPage";
import "./Playlists.css";

/**
 * The same number as MAX_NAME in entry.ts, where listName cuts. Were this one larger, the end of a
 * typed name could be lost without a word.
 */
const MAX_LIST_NAME = 60;

interface PlaylistsPageProps {
  library: WatchLibrary;
  onOpenList(listId: string): void;
  notify: Notify;
}

/** One's lists, and a new one. */
export function PlaylistsPage({ library, onOpenList, notify }: PlaylistsPageProps) {
  const { answer, error, load } = useQuestion(library.overview, { failure: "تعذر التحميل." });

  // Tells NameForm whether to empty its field: after a failure it gives false, and the typed name
  // stays for another try.
  async function create(name: string): Promise<boolean> {
    try {
      await library.createPlaylist(name);
    } catch (reason) {
      notify(errorText(reason, "تعذر الإنشاء."), "bad");
      return false;
    }
    // Not awaited, so the field empties once the list is made, however long the reload takes.
    void load();
    return true;
  }
  return (
    <div className="zv-page">
      <PageHeader title="قوائم التشغيل" subtitle="شاهد لاحقاً وقوائمك الخاصة" />
      <NameForm label="اسم قائمة جديدة" button="إنشاء قائمة" onSend={create} />
      {answer ? (
        <Lists lists={answer.playlists} onOpen={onOpenList} />
      ) : error ? (
        <LoadFailed error={error} load={load} />
      ) : (
        <LoadingLine />
      )}
      <Note>القوائم خاصة بك. مشاركة قائمة مع الأصدقاء ستُضاف لاحقاً.</Note>
    </div>
  );
}

/**
 * A list as the overview gives it, with the number of its items in place of the items.
 */
type ListedPlaylist = Omit<WatchPlaylist, "items"> & { count: number };

/**
 * Draws the lists in the order given; the library has sorted them already.
 */
function Lists({ lists, onOpen }: { lists: readonly ListedPlaylist[]; onOpen(id: string): void }) {
  if (lists.length === 0)
    return <EmptyState icon={<ListVideo />} title="لا قوائم بعد. أنشئ قائمة، أو أضف أي محتوى إلى «شاهد لاحقاً»." />;
  return (
    <div className="zv-group">
      {lists.map((list) => (
        <ListRow key={list.id} list={list} onClick={() => onOpen(list.id)} />
      ))}
    </div>
  );
}

interface ListRowProps {
  /**
   * Only what is drawn, so a row can be shown without an id or a date.
   */
  list: Pick<ListedPlaylist, "name" | "kind" | "count">;
  disabled?: boolean;
  onClick(): void;
}

/** The list for later has a name of the app's; every other one its owner's. */
export function ListRow({ list: { name, kind, count }, disabled, onClick }: ListRowProps) {
  // Besides the icon, this decides whether the title is marked with noI18n: an owner's own words
  // are, the app's name isn't.
  const isLater = kind === "later";
  return (
    <Row
      icon={isLater ? <Clock /> : <ListVideo />}
      title={name}
      titleDir="auto"
      noI18n={isLater ? undefined : "title"}
      value={`العناصر: ${count}`}
      disabled={disabled}
      onClick={onClick}
    />
  );
}

interface NameFormProps {
  label: string;
  button: string;
  first?: string;
  disabled?: boolean;
  /** The field empties when this gives true. */
  onSend(name: string): Promise<boolean>;
}

/**
 * `first` is only the starting value: a change of it after mounting doesn't reach the field.
 */
export function NameForm({ label, button, first = "", disabled = false, onSend }: NameFormProps) {
  const [name, setName] = useState(first);
  return (
    <form
      className="zv-find wp-name"
      onSubmit={async (event) => {
        // Without this the browser would send the form itself and load the page anew.
        event.preventDefault();
        // Blank text isn't sent. Anything else goes out as typed, outer spaces too, since listName
        // tidies it in the library.
        if (name.trim() && (await onSend(name))) setName("");
      }}
    >
      <input
        className="zv-field"
        placeholder={label}
        aria-label={label}
        maxLength={MAX_LIST_NAME}
        value={name}
        onChange={({ target }) => setName(target.value)}
      />
      <Pill kind="main" type="submit" disabled={disabled || !name.trim()}>
        {button}
      </Pill>
    </form>
  );
}
