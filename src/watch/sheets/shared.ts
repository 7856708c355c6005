import type { SharedContent } from "../../core/records";
import { sharedFileItem, type WatchMediaItem } from "../items/item";
import { LONGEST_LINK } from "../links/classify";

export const SHARED_LINK_PATTERN = /https:\/\/[^\s<>"']+/i;
/** what closes a sentence or a bracket around the link */
const AFTER_LINK = /[.,;:!?،؛؟)\]]+$/;

/** The first link in what another app has shared. */
export function sharedLink({ text = "", subject = "" }: Partial<SharedContent>): string | null {
  const [found] = SHARED_LINK_PATTERN.exec(`${text}\n${subject}`) ?? [];
  // One that is too long is refused later, and reading its end could take for ever.
  if (!found || found.length > LONGEST_LINK) return found?.slice(0, LONGEST_LINK + 1) ?? null;
  return found.replace(AFTER_LINK, "");
}

/** The shared files that play here. */
export const sharedFiles = ({ files = [] }: Partial<SharedContent>): WatchMediaItem[] =>
  files.flatMap((file) => sharedFileItem(file) ?? []);
