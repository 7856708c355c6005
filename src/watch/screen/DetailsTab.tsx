/*
 * Draws the details tab for one item: its status, how far it can be kept in step, the room's
 * controls where they apply, and a grid of actions. DetailsTab works out whether the item is the
 * room's film and hands that to SyncLine, while FilmActions reads the shared stores itself. None
 * of them holds state of its own: a press goes out through the functions that useScreen gives.
 */
import { Copy, ExternalLink, Flag, Heart, Link, ListPlus, RefreshCw, Share2 } from "lucide-react";
import { useStore } from "../../core/store";
import { ActionButton, ActionGrid, Pill } from "../../ui/buttons";
import { Note } from "../../ui/rows";
import type { WatchMediaItem } from "../items/item";
import { libraryEntryOf } from "../library/entry";
import { openExternal } from "../links/openExternal";
import { StatusText } from "../links/StatusText";
import { SyncMark } from "../links/SyncMark";
import { syncText } from "../links/status";
import { RoomControls } from "../rooms/RoomControls";
import { useScreen } from "./screen";

export function DetailsTab({ item }: { item: WatchMediaItem }) {
  const { watching, together } = useScreen();
  // An item can be on here while the room has another film. Then this is false and RoomControls
  // stays away, whatever the item's sync says.
  const isFilm = useStore(together, ({ filmId }) => filmId === item.id);
  return (
    <>
      <Note>
        <StatusText text={item.status} />
      </Note>
      <SyncLine item={item} isFilm={isFilm} />
      {isFilm && item.sync === "full" && item.mode !== "native" && (
        <RoomControls together={together} onError={watching.setError} />
      )}
      <FilmActions item={item} />
      <Pill kind="danger" onClick={watching.close}>
        إغلاق وحذف الرابط الحالي
      </Pill>
    </>
  );
}

function SyncLine({ item, isFilm }: { item: WatchMediaItem; isFilm: boolean }) {
  // The words before the sync text mark it as speaking of a room. They go once the item is the
  // room's film, and a local item does without them.
  return (
    <p className="wp-sync">
      <SyncMark sync={item.sync} />
      <span>
        {!isFilm && !item.local && <span>في الغرفة:</span>} <span>{syncText(item)}</span>
      </span>
    </p>
  );
}

function FilmActions({ item }: { item: WatchMediaItem }) {
  const { watching, shelf, share, copy, startOver, wish, withAccount } = useScreen();
  // There may be no answer yet, and then the heart counts as not saved. Items are matched by url,
  // not by id.
  const isSaved = useStore(shelf.favoriteUrls, ({ answer }) => answer?.includes(item.url) ?? false);
  // Six of the eight buttons work on the item's address and are off while it is empty. A new link
  // and a reload need none, so they stay on.
  const disabled = !item.url;
  return (
    <ActionGrid grid>
      <ActionButton icon={<Share2 />} label="مشاركة" disabled={disabled} onClick={() => void share(item)} />
      <ActionButton
        icon={<Heart />}
        label={isSaved ? "في المفضلة" : "المفضلة"}
        on={isSaved}
        disabled={disabled}
        onClick={() => void shelf.toggleFavorite(item)}
      />
      <ActionButton
        icon={<ListPlus />}
        label="إضافة لقائمة"
        disabled={disabled}
        onClick={() => wish({ addTarget: libraryEntryOf(item) })}
      />
      <ActionButton icon={<Link />} label="رابط جديد" onClick={startOver} />
      <ActionButton
        icon={<ExternalLink />}
        label="فتح المصدر"
        disabled={disabled}
        onClick={() => void openExternal(item.url)}
      />
      <ActionButton icon={<Copy />} label="نسخ الرابط" disabled={disabled} onClick={() => void copy(item)} />
      <ActionButton icon={<RefreshCw />} label="إعادة تحميل" onClick={watching.reload} />
      <ActionButton
        icon={<Flag />}
        label="إبلاغ"
        disabled={disabled}
        onClick={() => withAccount(() => wish({ reportOpen: true }))}
      />
    </ActionGrid>
  );
}
