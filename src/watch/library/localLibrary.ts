/*
 * Keeps the history, the favourites and the playlists on the device. Nothing is held in memory
 * between calls: a change reads the stored document, works out the new part and writes it back
 * with no await between, so two calls in one page can't mix. The history is written through
 * keepHistory, which lets a refused write pass, the rest through `keep`, whose error reaches the
 * caller as a rejected promise. Playlists are looked up by listOf and altered by keepList.
 */
import { device } from "../../core/app";
import { readLocalJson, tryLocalJson, writeLocalJson } from "../../core/storage/localJson";
import { libraryEntry, listName, type WatchLibrary, type WatchLibraryEntry, type WatchPlaylist } from "./entry";

/**
 * A history beyond its number drops its oldest; favourites, playlists and their items refuse a new
 * one instead.
 */
export const WATCH_LIBRARY_LIMITS = { history: 300, favorites: 500, playlists: 50, items: 200 };

const STORAGE_KEY = "zorva-watch-library";
const RECENT = 12;

interface LocalDocument {
  /** newest first, as all three */
  history: WatchLibraryEntry[];
  favorites: WatchLibraryEntry[];
  /**
   * Stands in the order of creation, and a change leaves a list in its place; overview sorts them
   * for showing.
   */
  playlists: WatchPlaylist[];
}

function readDocument(): LocalDocument {
  // Object() turns a null into an empty object, so a missing document gives three undefined parts
  // here and doesn't throw.
  const { history, favorites, playlists } = Object(readLocalJson(STORAGE_KEY, device.storage)) as LocalDocument;
  // One part that is no array empties all three, and the next write starts from that. The entries
  // inside aren't looked at.
  return [history, favorites, playlists].every(Array.isArray)
    ? { history, favorites, playlists }
    : { history: [], favorites: [], playlists: [] };
}

/**
 * With the entry put in front again, this is how one moves to the top without standing there
 * twice.
 */
const without = (entries: WatchLibraryEntry[], link: string) => entries.filter(({ url }) => url !== link);

/** One document, read and written whole. What a person keeps on purpose fails aloud when the phone refuses it. */
export function localLibrary(): WatchLibrary {
  const now = () => device.clock.now();
  // Spreads the part over a fresh read, so the other two parts survive the write.
  const keep = (part: Partial<LocalDocument>) =>
    writeLocalJson(STORAGE_KEY, { ...readDocument(), ...part }, device.storage);
  const keepHistory = (history: WatchLibraryEntry[]) =>
    void tryLocalJson(STORAGE_KEY, { ...readDocument(), history }, device.storage);

  // For methods that can't go on without the list: an unknown id makes them reject.
  function listOf(id: string): WatchPlaylist {
    const list = readDocument().playlists.find((one) => one.id === id);
    if (!list) throw new Error("القائمة غير موجودة.");
    return list;
  }
  // An id that matches nothing leaves the lists as they were, without an error; whoever needs one
  // calls listOf first.
  const keepList = (id: string, part: Partial<WatchPlaylist>) =>
    keep({ playlists: readDocument().playlists.map((list) => (list.id === id ? { ...list, ...part } : list)) });

  return {
    remote: false,
    async overview() {
      const { history, favorites, playlists } = readDocument();
      // As 1 or 0 it can be subtracted: the list for later comes first, and among equals the one
      // changed last.
      const isLater = (kind: string) => Number(kind === "later");
      const lists = playlists
        .map(({ items, ...list }) => ({ ...list, count: items.length }))
        .sort((one, other) => isLater(other.kind) - isLater(one.kind) || other.updatedAt - one.updatedAt);
      const counts = { history: history.length, favorites: favorites.length };
      return { playlists: lists, counts, recent: history.slice(0, RECENT) };
    },

    history: async () => readDocument().history,
    async addHistory(entry) {
      const { history } = readDocument();
      const next = libraryEntry(entry);
      const old = history.find(({ url }) => url === next.url);
      // Empty texts and a duration of 0 mean unknown, so the old values fill them. The position is
      // the new one even when it is 0. Watched seconds are added, 4 and then 5 making 9, so
      // callers must give only those since their last call.
      const merged = {
        ...next,
        title: next.title || old?.title || "",
        thumb: next.thumb || old?.thumb || "",
        duration: next.duration || old?.duration || 0,
        watchedSeconds: next.watchedSeconds + (old?.watchedSeconds ?? 0),
        watchedAt: now(),
      };
      // Cut after the new one is in front: 300 and a new link make 301, and the last falls off.
      keepHistory([merged, ...without(history, next.url)].slice(0, WATCH_LIBRARY_LIMITS.history));
    },
    removeHistory: async (url) => keepHistory(without(readDocument().history, url)),
    clearHistory: async () => keepHistory([]),

    favorites: async () => readDocument().favorites,
    async addFavorite(entry) {
      // Leaves the entry itself out before counting, so with 500 kept one of them can still be
      // added again, with a new date.
      const others = without(readDocument().favorites, entry.url);
      if (others.length >= WATCH_LIBRARY_LIMITS.favorites) throw new Error("المفضلة ممتلئة. احذف بعض العناصر أولاً.");
      keep({ favorites: [{ ...libraryEntry(entry), createdAt: now() }, ...others] });
    },
    removeFavorite: async (url) => keep({ favorites: without(readDocument().favorites, url) }),

    async createPlaylist(text, kind = "custom") {
      const name = listName(text);
      const { playlists } = readDocument();
      // Comes before the limit, so asking for the list for later works with 50 lists too; the
      // given name is then not used, though it mustn't be empty.
      const later = kind === "later" && playlists.find((list) => list.kind === "later");
      if (later) return later.id;
      if (playlists.length >= WATCH_LIBRARY_LIMITS.playlists) throw new Error("وصلت إلى الحد الأقصى من القوائم.");
      const list: WatchPlaylist = { id: device.uuid(), name, kind, updatedAt: now(), items: [] };
      keep({ playlists: [list, ...playlists] });
      return list.id;
    },
    renamePlaylist: async (id, name) => keepList(id, { name: listName(name), updatedAt: now() }),
    deletePlaylist: async (id) => keep({ playlists: readDocument().playlists.filter((list) => list.id !== id) }),
    async playlist(id) {
      const { items, name, kind } = listOf(id);
      return { playlist: { id, name, kind }, items };
    },
    async addToPlaylist(id, entry) {
      const { items } = listOf(id);
      // Asked before the limit, so a link that is in a full list is a duplicate and not an error.
      if (items.some(({ url }) => url === entry.url)) return { duplicate: true };
      if (items.length >= WATCH_LIBRARY_LIMITS.items) throw new Error("القائمة ممتلئة.");
      // New items go to the end, as the order is that of playing, and get an id by which they are
      // removed and ordered.
      keepList(id, { items: [...items, { ...libraryEntry(entry), id: device.uuid() }], updatedAt: now() });
      return { duplicate: false };
    },
    // Leaves updatedAt alone, so the list keeps its place in the overview; ordering does the same.
    removeFromPlaylist: async (id, itemId) =>
      keepList(id, { items: listOf(id).items.filter((item) => item.id !== itemId) }),
    // Builds the items anew from the ids: one that isn't in the list is skipped, and an item whose
    // id isn't given is left out, so callers must pass every id. For items a and b, the ids b, x,
    // a give b, a. An unknown list is passed over.
    async orderPlaylist(id, itemIds) {
      const list = readDocument().playlists.find((one) => one.id === id);
      if (list)
        keepList(id, { items: itemIds.flatMap((itemId) => list.items.find((item) => item.id === itemId) ?? []) });
    },
    async report() {
      throw new Error("سجّل الدخول لإرسال بلاغ.");
    },
  };
}
