/*
 * Sets the limits for chosen media and finds them by words. Query, names and descriptions all pass
 * through mediaWords, so they are compared in the same form. The search cuts overlong input but
 * checks neither type nor size; that is left to areSearchableMedia, which the caller asks first.
 */
import { toAsciiDigits } from "../../core/digits";
import { searchText } from "../../core/searchText";

/** A file that one has chosen, and what one says of it. */
export interface ChosenMedia {
  id: string;
  file: File;
  description: string;
  /** as it was typed */
  second: string;
}

export interface FoundMedia extends ChosenMedia {
  seconds: number | undefined;
}

export const MEDIA_TYPES = [
  ...["image/jpeg", "image/png", "image/webp", "image/gif", "video/mp4", "video/webm"],
  ...["audio/mpeg", "audio/ogg", "audio/webm", "audio/wav", "audio/x-wav", "audio/mp4"],
];

const MIB = 1_048_576;
const MAX_FILES = 12;
const MAX_FILE = 25 * MIB;
const MAX_ALL = 64 * MIB;
export const MAX_DESCRIPTION = 220;
export const MAX_QUERY = 120;
const LAST_SECOND = 3_600;

export const isSearchableMedia = ({ type, size }: Pick<File, "type" | "size">): boolean =>
  MEDIA_TYPES.includes(type.toLowerCase()) && size > 0 && size <= MAX_FILE;

/**
 * Each file can be fine and the sum still too much: three of 22 MiB make 66, above 64. An empty
 * list passes.
 */
export const areSearchableMedia = (files: readonly Pick<File, "type" | "size">[]): boolean =>
  files.length <= MAX_FILES &&
  files.every(isSearchableMedia) &&
  files.reduce((all, { size }) => all + size, 0) <= MAX_ALL;

const mediaWords = (text: string): string[] => searchText(text).match(/[\p{L}\p{N}]+/gu) ?? [];

/** A second of the recording, if it is one. */
function secondOf(typed: string): number | undefined {
  // "١٢٫٥" becomes "12.5" and then 12.5. "1:05" fails the pattern and gives NaN, which is never <=
  // LAST_SECOND, so it ends as undefined just like 3601.
  const text = toAsciiDigits(typed.trim()).replace("٫", ".");
  const seconds = /^\d{1,5}(?:\.\d{1,3})?$/.test(text) ? Number(text) : Number.NaN;
  return seconds <= LAST_SECOND ? seconds : undefined;
}

/** Finds media by their names and by what was written about them. */
export function searchChosenMedia(items: readonly ChosenMedia[], query: string): FoundMedia[] {
  const words = mediaWords(query.slice(0, MAX_QUERY));
  // Without this, every() would hold for an empty list and a query of mere punctuation would find
  // everything.
  if (words.length === 0) return [];
  // Each word may stand anywhere, even inside a longer one: "بحر" finds "البحر".
  return items
    .slice(0, MAX_FILES)
    .filter(({ file, description }) => {
      const text = mediaWords(`${file.name} ${description.slice(0, MAX_DESCRIPTION)}`).join(" ");
      return words.every((word) => text.includes(word));
    })
    .map((item) => ({ ...item, seconds: secondOf(item.second) }));
}
