import { errorText } from "../../core/errors/text";
import { createStore, keepIfSame, type Readable } from "../../core/store";
import type { WatchMediaItem } from "../items/item";
import type { WatchLibrary, WatchLibraryEntry } from "../library/entry";
import { libraryEntryOf } from "../library/entry";

interface ShelfView {
  /** what was watched last, newest first */
  recent: readonly WatchLibraryEntry[];
  /** the links of the favourites */
  favoriteUrls: readonly string[];
}

export type Shelf = ReturnType<typeof createShelf>;

/** What the screen itself shows of the library. */
export function createShelf(library: WatchLibrary, notify: (text: string) => void) {
  const view = createStore<ShelfView>({ recent: [], favoriteUrls: [] });
  const patch = (part: Partial<ShelfView>) => view.set((now) => keepIfSame(now, { ...now, ...part }));

  return {
    ...(view as Readable<ShelfView>),
    /** What can't be had stays as it was. */
    async load(): Promise<void> {
      await Promise.allSettled([
        library.overview().then(({ recent }) => patch({ recent })),
        library.favorites().then((entries) => patch({ favoriteUrls: entries.map(({ url }) => url) })),
      ]);
    },
    placeOf(link: string): Pick<WatchLibraryEntry, "position" | "duration"> {
      const known = view.get().recent.find(({ url }) => url === link);
      return { position: known?.position ?? 0, duration: known?.duration ?? 0 };
    },
    async toggleFavorite(item: WatchMediaItem): Promise<void> {
      const { url } = item;
      const others = () => view.get().favoriteUrls.filter((link) => link !== url);
      const isSaved = view.get().favoriteUrls.includes(url);
      try {
        await (isSaved ? library.removeFavorite(url) : library.addFavorite(libraryEntryOf(item)));
        patch({ favoriteUrls: isSaved ? others() : [url, ...others()] });
        notify(isSaved ? "أُزيل من المفضلة." : "أُضيف إلى المفضلة.");
      } catch (error) {
        notify(errorText(error, "تعذر التحديث."));
      }
    },
    async clearHistory(): Promise<void> {
      try {
        await library.clearHistory();
        patch({ recent: [] });
        notify("حُذف السجل.");
      } catch (error) {
        notify(errorText(error));
      }
    },
  };
}
