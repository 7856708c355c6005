import type { SharedContent } from "../../core/records";
import { sharedFileItem, type WatchMediaItem } from "../items/item";

export const SHARED_LINK_PATTERN = /https:\/\/[^\s<>"']+/i;
/** what closes a sentence or a bracket around the link */
const AFTER_LINK = /[.,;:!?،؛؟)\]]+$/;

/** The first link in what another app has shared. */
export function sharedLink({ text = "", subject = "" }: Partial<SharedContent>): string | null {
  const [found] = SHARED_LINK_PATTERN.exec(`${text}\n${subject}`) ?? [];
  return found?.replace(AFTER_LINK, "") ?? null;
}

/** The shared files that play here. */
export const sharedFiles = ({ files = [] }: Partial<SharedContent>): WatchMediaItem[] =>
  files.flatMap((file) => sharedFileItem(file) ?? []);
