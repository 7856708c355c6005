/*
 * Keeps the recent items and the favourite links that the watch screen shows, each as a question
 * to the library whose last answer can be read at once. Changes go to the library first and then
 * into the kept answer, so a refused change leaves the display alone.
 */
import { errorText } from "../../core/errors/text";
import { createQuestion } from "../../core/question";
import type { Notify } from "../../state/actions";
import type { WatchMediaItem } from "../items/item";
import { libraryEntryOf, type WatchLibrary, type WatchLibraryEntry } from "../library/entry";

export type Shelf = ReturnType<typeof createShelf>;

/** What the screen itself shows of the library. What can't be had stays as it was. */
export function createShelf(library: WatchLibrary, notify: Notify) {
  /** what was watched last, newest first */
  const recent = createQuestion(async () => (await library.overview()).recent);
  /** the links of the favourites */
  const favoriteUrls = createQuestion(async () => (await library.favorites()).map(({ url }) => url));

  return {
    recent,
    favoriteUrls,
    async load(): Promise<void> {
      await Promise.all([recent.load(), favoriteUrls.load()]);
    },
    // Gives 0 and 0 for a link that isn't among the recent ones, or before they are loaded.
    placeOf(link: string): Pick<WatchLibraryEntry, "position" | "duration"> {
      const known = recent.get().answer?.find(({ url }) => url === link);
      return { position: known?.position ?? 0, duration: known?.duration ?? 0 };
    },
    async toggleFavorite(item: WatchMediaItem): Promise<void> {
      const { url } = item;
      // Read before the wait, so the request, the list and the message agree. Without an answer it
      // is undefined and the item is added.
      const isSaved = favoriteUrls.get().answer?.includes(url);
      try {
        await (isSaved ? library.removeFavorite(url) : library.addFavorite(libraryEntryOf(item)));
      } catch (error) {
        return notify(errorText(error, "تعذر التحديث."), "bad");
      }
      // Filtering first prevents duplicates: with [a, b], adding c gives [c, a, b] and removing a
      // gives [b].
      favoriteUrls.change((links) => [...(isSaved ? [] : [url]), ...links.filter((link) => link !== url)]);
      notify(isSaved ? "أُزيل من المفضلة." : "أُضيف إلى المفضلة.");
      // With no earlier answer there was no list to change, so it is fetched.
      if (!favoriteUrls.get().answer) await favoriteUrls.load();
    },
    async clearHistory(): Promise<void> {
      try {
        await library.clearHistory();
      } catch (error) {
        return notify(errorText(error), "bad");
      }
      recent.change(() => []);
      notify("حُذف السجل.");
    },
  };
}
