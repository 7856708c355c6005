/*
 * Offers the watch-later list, the user's own lists and a form for a new one, and puts the given
 * item into whichever is chosen. All three go through add, which first gets a list id, then adds
 * the item, and closes the sheet when that worked. A failure is told and leaves the sheet open for
 * another try.
 */
import { Clock } from "lucide-react";
import { useState } from "react";
import { errorText } from "../../core/errors/text";
import type { Notify } from "../../state/actions";
import { Dialog } from "../../ui/Dialog";
import { FlatGroup, Row } from "../../ui/rows";
import { useQuestion } from "../../ui/useQuestion";
import type { EntryDraft, WatchLibrary } from "./entry";
import { ListRow, NameForm } from "./PlaylistsPage";

interface AddToListSheetProps {
  library: WatchLibrary;
  item: EntryDraft;
  onClose(): void;
  notify: Notify;
}

/** Puts something into one of the lists, or into a new one. */
export function AddToListSheet({ library, item, onClose, notify }: AddToListSheetProps) {
  const { answer } = useQuestion(library.overview);
  const [busy, setBusy] = useState(false);
  // The watch-later list has its own row above, so it is kept out here. Empty until the overview
  // has arrived.
  const own = answer?.playlists.filter(({ kind }) => kind === "custom") ?? [];

  /** The list may first have to be made, or found. */
  async function add(listId: () => Promise<string>, lost = "تعذرت الإضافة."): Promise<boolean> {
    setBusy(true);
    // Names the step under way: at first getting the list, then, once its id is there, adding to
    // it. The catch thus falls back on words that fit the step that failed.
    let failure = lost;
    try {
      const id = await listId();
      failure = "تعذرت الإضافة.";
      const { duplicate } = await library.addToPlaylist(id, item);
      notify(duplicate ? "العنصر موجود في هذه القائمة." : "أُضيف إلى القائمة.");
      onClose();
      return true;
    } catch (error) {
      notify(errorText(error, failure), "bad");
      // Freed only after a failure; on success the controls stay disabled while the sheet closes,
      // so a second press adds nothing.
      setBusy(false);
      return false;
    }
  }
  return (
    <Dialog title="إضافة إلى قائمة" onClose={onClose}>
      <FlatGroup>
        <Row
          icon={<Clock />}
          title="شاهد لاحقاً"
          disabled={busy}
          onClick={() => void add(() => library.createPlaylist("شاهد لاحقاً", "later"))}
        />
        {own.map((list) => (
          <ListRow key={list.id} list={list} disabled={busy} onClick={() => void add(async () => list.id)} />
        ))}
      </FlatGroup>
      <NameForm
        label="اسم قائمة جديدة"
        button="إنشاء قائمة وإضافة"
        disabled={busy}
        onSend={(name) => add(() => library.createPlaylist(name), "تعذر إنشاء القائمة.")}
      />
    </Dialog>
  );
}
