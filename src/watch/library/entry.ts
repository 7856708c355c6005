import { clampNumber } from "../../core/clampNumber";
import { itemTitle, type WatchMediaItem } from "../items/item";
import type { QueueMode } from "../items/queue";

/** One thing that was watched, saved or put into a list. Its link names it. */
export interface WatchLibraryEntry {
  url: string;
  title: string;
  thumb: string;
  /** of `WATCH_PROVIDERS` */
  provider: string;
  /** a media kind, or empty */
  kind: string;
  /** where it was left, in seconds */
  position: number;
  /** seconds; 0 while it is unknown */
  duration: number;
  watchedSeconds: number;
  /** only in the history, in ms */
  watchedAt?: number;
  /** only among the favourites, in ms */
  createdAt?: number;
  /** only in a list */
  id?: string;
}

/** What is told of a medium; what isn't known may be missing. */
export type EntryDraft = Pick<WatchLibraryEntry, "url"> & Partial<Omit<WatchLibraryEntry, "url">>;

export interface WatchPlaylist {
  id: string;
  name: string;
  /** everybody has one for later; the others are their own */
  kind: "later" | "custom";
  updatedAt: number;
  /** in the order in which they play */
  items: WatchLibraryEntry[];
}

export interface WatchLibraryOverview {
  playlists: (Omit<WatchPlaylist, "items"> & { count: number })[];
  counts: { history: number; favorites: number };
  /** the last ones watched */
  recent: WatchLibraryEntry[];
}

/** Each call may fail with a sentence for the person. */
export interface WatchLibrary {
  /** the server keeps it, not the phone */
  remote: boolean;
  overview(): Promise<WatchLibraryOverview>;
  history(): Promise<WatchLibraryEntry[]>;
  addHistory(entry: EntryDraft): Promise<void>;
  removeHistory(url: string): Promise<void>;
  clearHistory(): Promise<void>;
  favorites(): Promise<WatchLibraryEntry[]>;
  addFavorite(entry: EntryDraft): Promise<void>;
  removeFavorite(url: string): Promise<void>;
  /** Gives the list's id; of the list for later there is only one. */
  createPlaylist(name: string, kind?: WatchPlaylist["kind"]): Promise<string>;
  renamePlaylist(id: string, name: string): Promise<void>;
  deletePlaylist(id: string): Promise<void>;
  playlist(id: string): Promise<{ playlist: Pick<WatchPlaylist, "id" | "name" | "kind">; items: WatchLibraryEntry[] }>;
  addToPlaylist(id: string, entry: EntryDraft): Promise<{ duplicate: boolean }>;
  removeFromPlaylist(id: string, itemId: string): Promise<void>;
  orderPlaylist(id: string, itemIds: string[]): Promise<void>;
  report(url: string, reason: string, roomId?: string, detail?: string): Promise<void>;
}

/** Plays a list from one of its places. */
export type PlayEntries = (entries: WatchLibraryEntry[], index: number, mode: QueueMode) => void;

const MAX_TITLE = 200;
const MAX_NAME = 60;
const DAY_S = 86_400;
/** What began or is about to end is no place to go on from. */
const RESUME_MARGIN = 10;

export const libraryEntryOf = (item: WatchMediaItem): EntryDraft => {
  const { url, thumb, providerId: provider, kind } = item;
  return { url, title: itemTitle(item), thumb, provider, kind };
};

const seconds = (value = 0) => clampNumber(Math.round(value) || 0, 0, DAY_S);

/** As it is kept: with every field, and each of them within its bounds. */
export function libraryEntry(entry: EntryDraft): WatchLibraryEntry {
  const { url, title = "", thumb = "", provider = "", kind = "", position, duration, watchedSeconds } = entry;
  return {
    url,
    title: title.slice(0, MAX_TITLE),
    thumb,
    provider,
    kind,
    position: seconds(position),
    duration: seconds(duration),
    watchedSeconds: seconds(watchedSeconds),
  };
}

/** Where an entry goes on, in seconds; 0: from the start. */
export const resumePoint = ({ position, duration }: WatchLibraryEntry): number =>
  position > RESUME_MARGIN && position < duration - RESUME_MARGIN ? position : 0;

export function listName(text: string): string {
  const name = text.replace(/\s+/g, " ").trim().slice(0, MAX_NAME);
  if (!name) throw new Error("اكتب اسم القائمة.");
  return name;
}
