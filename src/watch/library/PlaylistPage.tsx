/*
 * Shows one playlist, plays it, and lets its entries be moved or removed and the list itself be
 * renamed or deleted. Every change to the library goes through run, which turns a failure into a
 * notice and a false, so callers only decide what follows. A move is shown at once and reloaded if
 * it fails; removing and renaming reload after success. If the list can't be loaded at all, the
 * page tells why and goes back.
 */
import { ArrowDown, ArrowUp, ListVideo, Pencil, Play, Repeat, Shuffle, Trash2, X } from "lucide-react";
import { type ReactNode, useEffect, useEffectEvent, useState } from "react";
import { errorText } from "../../core/errors/text";
import type { Notify } from "../../state/actions";
import { PageHeader } from "../../ui/bars";
import { IconButton, Pill } from "../../ui/buttons";
import { useConfirm } from "../../ui/Dialog";
import { LongList } from "../../ui/LongList";
import { EmptyState } from "../../ui/states";
import { useQuestion } from "../../ui/useQuestion";
import type { PlayEntries, WatchLibrary, WatchLibraryEntry, WatchPlaylist } from "./entry";
import { NameForm } from "./PlaylistsPage";
import { WatchLibraryRow } from "./WatchLibraryRow";
import { LoadingLine } from "./WatchListPage";
import "./Playlists.css";

interface PlaylistPageProps {
  library: WatchLibrary;
  id: string;
  onPlay: PlayEntries;
  onBack(): void;
  notify: Notify;
  /** what stands above the list */
  children?: ReactNode;
}

export function PlaylistPage({ library, id, onPlay, onBack, notify, children }: PlaylistPageProps) {
  const { answer, error, load, change } = useQuestion(() => library.playlist(id), {
    about: id,
    failure: "تعذر التحميل.",
  });
  // Held here and not beside shuffle in the actions, because opening a single row hands it to the
  // player as well.
  const [repeat, setRepeat] = useState(false);
  // As an effect event it uses the current notify and onBack without making the effect below
  // depend on them, so new callbacks from the parent don't tell the same failure twice.
  const leave = useEffectEvent((reason: string) => {
    notify(reason, "bad");
    onBack();
  });
  // Carries the error text, but only while there is no answer. A reload that fails with the list
  // still on screen doesn't throw the user out.
  const isLost = !answer && error;
  useEffect(() => {
    if (isLost) leave(isLost);
  }, [isLost]);

  /** True when it went well; else its words are told. */
  async function run(task: () => Promise<unknown>, failure: string): Promise<boolean> {
    try {
      await task();
      return true;
    } catch (reason) {
      notify(errorText(reason, failure), "bad");
      return false;
    }
  }
  // Trades the places of two entries, shows the result before the library has confirmed it, then
  // sends the order.
  async function move(items: WatchLibraryEntry[], from: number, to: number) {
    const [one, other] = [items[from], items[to]];
    // Also catches a place outside the list, where the lookup gives undefined.
    if (!one || !other) return;
    // Builds a new array and leaves the shown one untouched. With entries a, b, c, moving from 1
    // to 0 gives b, a, c.
    const next = items.map((item) => (item === one ? other : item === other ? one : item));
    change((now) => ({ ...now, items: next }));
    // The library gets the ids of the whole list in their new order, not just the two that moved.
    const order = next.map((item) => item.id ?? "");
    // The screen already shows the new order, so after a failure the list is loaded again to match
    // what the library holds.
    if (!(await run(() => library.orderPlaylist(id, order), "تعذر الترتيب."))) await load();
  }

  if (!answer)
    return (
      <div className="zv-page">
        <LoadingLine />
      </div>
    );
  const { playlist, items } = answer;
  return (
    <div className="zv-page wp-list">
      <PageHeader title={playlist.name} raw={playlist.kind !== "later"} subtitle={`العناصر: ${items.length}`} />
      {children}
      <ListActions
        playlist={playlist}
        isEmpty={items.length === 0}
        repeat={repeat}
        onRepeat={setRepeat}
        onPlay={(shuffle) => onPlay(items, 0, { shuffle, repeat })}
        onRename={async (name) => {
          const isDone = await run(() => library.renamePlaylist(id, name), "تعذر التغيير.");
          // Not awaited: the form learns of its success at once while the new name is being
          // fetched for the header.
          if (isDone) void load();
          return isDone;
        }}
        onDelete={async () => {
          // Leaves only once the list is really gone; after a failure the page stays with its
          // notice.
          if (await run(() => library.deletePlaylist(id), "تعذر الحذف.")) onBack();
        }}
      />
      {items.length === 0 && (
        <EmptyState icon={<ListVideo />} title="القائمة فارغة. أضف محتوى من زر «إضافة لقائمة» في أي مشغل." />
      )}
      {items.length > 0 && (
        <div className="zv-list">
          <LongList items={items}>
            {(item) => {
              // The row is given only its item, so its place is looked up by identity. Playing,
              // moving and the disabled arrows at both ends all count on it being the place in the
              // full list.
              const index = items.indexOf(item);
              return (
                <WatchLibraryRow
                  key={item.id}
                  wide
                  item={item}
                  onOpen={() => onPlay(items, index, { shuffle: false, repeat })}
                  actions={
                    <>
                      <IconButton
                        label="تحريك للأعلى"
                        icon={<ArrowUp />}
                        disabled={index === 0}
                        onClick={() => void move(items, index, index - 1)}
                      />
                      <IconButton
                        label="تحريك للأسفل"
                        icon={<ArrowDown />}
                        disabled={index === items.length - 1}
                        onClick={() => void move(items, index, index + 1)}
                      />
                      <IconButton
                        label="إزالة من القائمة"
                        tone="danger"
                        icon={<X />}
                        onClick={async () => {
                          const remove = () => library.removeFromPlaylist(id, item.id ?? "");
                          // Unlike a move, the entry stays visible until the removal has succeeded
                          // and the reload brings the shorter list.
                          if (await run(remove, "تعذر الحذف.")) void load();
                        }}
                      />
                    </>
                  }
                />
              );
            }}
          </LongList>
        </div>
      )}
    </div>
  );
}

interface ListActionsProps {
  playlist: Pick<WatchPlaylist, "name" | "kind">;
  isEmpty: boolean;
  repeat: boolean;
  onRepeat(on: boolean): void;
  onPlay(shuffle: boolean): void;
  /**
   * True when the name was saved; false keeps the form open.
   */
  onRename(name: string): Promise<boolean>;
  onDelete(): Promise<void>;
}

/**
 * The row of buttons above the entries, with the rename form under it when opened. Shuffle lives
 * here because only playing the whole list uses it. The watch-later list gets no rename button,
 * though it can be deleted.
 */
function ListActions(props: ListActionsProps) {
  const { playlist, isEmpty, repeat, onRepeat, onPlay, onRename, onDelete } = props;
  const [shuffle, setShuffle] = useState(false);
  const [isRenaming, setRenaming] = useState(false);
  const { ask, dialog } = useConfirm();

  async function remove() {
    const question = { title: "حذف هذه القائمة؟", text: "لا يُحذف المحتوى نفسه.", ok: "حذف القائمة", danger: true };
    // Nothing is deleted unless the question is answered with yes.
    if (await ask(question)) await onDelete();
  }
  return (
    <>
      <div className="wp-list-acts">
        <Pill kind={isRenaming ? "quiet" : "main"} icon={<Play />} disabled={isEmpty} onClick={() => onPlay(shuffle)}>
          تشغيل الكل
        </Pill>
        <Toggle label="تشغيل عشوائي" icon={<Shuffle />} on={shuffle} onChange={setShuffle} />
        <Toggle label="تكرار القائمة" icon={<Repeat />} on={repeat} onChange={onRepeat} />
        {playlist.kind !== "later" && (
          <IconButton
            label="تغيير الاسم"
            icon={<Pencil />}
            aria-expanded={isRenaming}
            onClick={() => setRenaming(!isRenaming)}
          />
        )}
        <IconButton label="حذف القائمة" tone="danger" icon={<Trash2 />} onClick={() => void remove()} />
      </div>
      {isRenaming && (
        <NameForm
          label="الاسم الجديد"
          button="حفظ الاسم"
          first={playlist.name}
          onSend={async (name) => {
            const isDone = await onRename(name);
            // The form closes only after success, so a name that failed to save can be sent again.
            // The result is passed on to the form too.
            if (isDone) setRenaming(false);
            return isDone;
          }}
        />
      )}
      {dialog}
    </>
  );
}

interface ToggleProps {
  label: string;
  icon: ReactNode;
  on: boolean;
  onChange(on: boolean): void;
}

/**
 * Keeps no state of its own: it reports the opposite of on, and looks pressed only when the parent
 * passes the new value back.
 */
const Toggle = ({ label, icon, on, onChange }: ToggleProps) => (
  <IconButton label={label} icon={icon} aria-pressed={on} onClick={() => onChange(!on)} />
);
