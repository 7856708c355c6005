/*
 * Holds the rules that turn pages of messages into what the tabs show, without state or requests.
 * A page is first split into files and links, newest first; the files are then filtered for a tab
 * and, for the tiles, grouped into months and rows. The later steps keep the order they are given,
 * so newest first has to be settled at the start.
 */
import type { Message } from "../../../core/records";
import { type FileKind, fileKindOf } from "../../../media/files/kinds";

/**
 * Pairs of value and label, in the order shown. `MediaTab` is derived from the values, so a new
 * tab here also needs an entry in `filesOf`.
 */
export const MEDIA_TABS = [
  ["all", "الكل"],
  ["image", "صور"],
  ["video", "فيديوهات"],
  ["file", "ملفات"],
  ["audio", "صوتيات"],
  ["link", "روابط"],
] as const;
export type MediaTab = (typeof MEDIA_TABS)[number][0];

/** Pages are loaded by themselves until a tab has so many items, */
export const MEDIA_MIN_ITEMS = 18;
/** but not more pages than these. */
export const MEDIA_AUTO_PAGES = 8;

export interface SharedFile {
  message: Message;
  kind: FileKind;
}

export interface SharedLink {
  key: string;
  url: string;
  host: string;
  at: number;
}

/** What was shared in a chat, newest first. */
export interface Shared {
  files: SharedFile[];
  links: SharedLink[];
}

/**
 * The Arabic comma and semicolon end a link even with no space after them. `matchAll` throws
 * without the `g` flag.
 */
const LINK_PATTERN = /https?:\/\/[^\s<>"'،؛]+/gi;
const AFTER_LINK = /[.,;:!?)\]]+$/;

export function linksInMessage({ id, created_at, deleted_at, file_id, text }: Message): SharedLink[] {
  if (deleted_at || file_id || !text) return [];
  const found = Array.from(text.matchAll(LINK_PATTERN), ([link]) => link.replace(AFTER_LINK, ""));
  return [...new Set(found)].map((url) => ({ key: `${id}:${url}`, url, host: hostOf(url), at: created_at }));
}

function hostOf(url: string): string {
  try {
    return new URL(url).hostname.replace(/^www\./, "");
  } catch {
    return url;
  }
}

/** Takes a page as the server gives it, oldest first. */
export function sharedIn(page: readonly Message[]): Shared {
  // `filter` makes a new array, so `reverse` leaves the caller's page as it was.
  const messages = page.filter((message) => !message.deleted_at).reverse();
  return {
    files: messages
      .filter((message) => message.file_id)
      .map((message) => ({ message, kind: fileKindOf(message.file_name ?? "", message.file_mime ?? "") })),
    links: messages.flatMap(linksInMessage),
  };
}

export const isVisual = ({ kind }: SharedFile): boolean => kind === "image" || kind === "video";
const isDocument = (file: SharedFile): boolean => !isVisual(file) && file.kind !== "audio";

/** `only`: of the documents, those of one kind. */
export function filesOf(files: SharedFile[], tab: MediaTab, only: FileKind | "all" = "all"): SharedFile[] {
  const belongs: Record<MediaTab, (file: SharedFile) => boolean> = {
    // Sounds are left out because "all" is drawn as tiles, and there is no tile for them.
    all: ({ kind }) => kind !== "audio",
    image: ({ kind }) => kind === "image",
    video: ({ kind }) => kind === "video",
    audio: ({ kind }) => kind === "audio",
    file: (file) => isDocument(file) && (only === "all" || file.kind === only),
    link: () => false,
  };
  return files.filter(belongs[tab]);
}

/** In the order in which they first come. */
export const documentKinds = (files: SharedFile[]): FileKind[] => [
  ...new Set(filesOf(files, "file").map(({ kind }) => kind)),
];

const TILES_IN_ROW = 3;

export interface Month {
  /** a time in it */
  at: number;
  rows: SharedFile[][];
}

/**
 * Expects files already sorted by time: each is compared only with the one before, so unsorted
 * input would give the same month twice.
 */
export function monthsOf(files: SharedFile[]): Month[] {
  const months: Month[] = [];
  let last = "";
  for (const file of files) {
    const date = new Date(file.message.created_at);
    const month = `${date.getFullYear()} ${date.getMonth()}`;
    if (month !== last) months.push({ at: file.message.created_at, rows: [] });
    last = month;
    // A month just begun has no row yet, so its first file opens one. A full row of three does the
    // same: 5 files give rows of 3 and 2.
    const rows = months.at(-1)?.rows;
    const row = rows?.at(-1);
    if (row && row.length < TILES_IN_ROW) row.push(file);
    else rows?.push([file]);
  }
  return months;
}
