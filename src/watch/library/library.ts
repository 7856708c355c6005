/*
 * Chooses where the library lives, and holds the one that talks to the server. All its calls go to
 * one path: reading names a `part`, or nothing for the overview, and changing sends an `action`
 * with its fields. Entries and names pass through libraryEntry and listName before they leave, as
 * they do in the phone's library, so both keep to the same bounds.
 */
import { api } from "../../core/app";
import { libraryEntry, listName, type WatchLibrary, type WatchLibraryEntry, type WatchLibraryOverview } from "./entry";
import { localLibrary } from "./localLibrary";

/** What one watched, saved and listed: on the server for whoever has an account, else on this phone. */
export const createWatchLibrary = (linked: boolean): WatchLibrary => (linked ? remoteLibrary() : localLibrary());

const PATH = "/watch-library";

function remoteLibrary(): WatchLibrary {
  // `part` goes into the address as it is, so it has to be a plain word; the id of a playlist is
  // encoded further down.
  const entries = async (part: string) => (await api<{ items: WatchLibraryEntry[] }>(`${PATH}?part=${part}`)).items;
  // The fields are spread after `action`, so none of them may bear that name.
  const act = <Answer = void>(action: string, fields: object = {}) => api<Answer>(PATH, { action, ...fields });
  return {
    remote: true,
    overview: () => api<WatchLibraryOverview>(PATH),
    history: () => entries("history"),
    addHistory: (entry) => act("history-add", { item: libraryEntry(entry) }),
    removeHistory: (url) => act("history-remove", { url }),
    clearHistory: () => act("history-clear"),
    favorites: () => entries("favorites"),
    addFavorite: (entry) => act("fav-add", { item: libraryEntry(entry) }),
    removeFavorite: (url) => act("fav-remove", { url }),
    async createPlaylist(name, kind = "custom") {
      return (await act<{ id: string }>("list-create", { name: listName(name), kind })).id;
    },
    // Being async turns the error listName throws for an empty name into a rejected promise, as
    // callers expect.
    renamePlaylist: async (id, name) => act("list-rename", { id, name: listName(name) }),
    deletePlaylist: (id) => act("list-delete", { id }),
    playlist: (id) => api(`${PATH}?part=playlist&id=${encodeURIComponent(id)}`),
    async addToPlaylist(id, entry) {
      const { duplicate } = await act<{ duplicate?: boolean }>("list-add", { id, item: libraryEntry(entry) });
      // A missing answer counts as false, so the caller gets a true boolean.
      return { duplicate: duplicate === true };
    },
    removeFromPlaylist: (id, itemId) => act("list-remove", { id, itemId }),
    orderPlaylist: (id, order) => act("list-order", { id, order }),
    report: (url, reason, roomId = "", detail = "") => act("report", { url, reason, roomId, detail }),
  };
}
