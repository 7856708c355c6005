import type { ChatScope } from "../../core/records";
import { writtenText } from "../emoji/stickerCode";
import { isPending } from "./rows";
import type { RowMessage } from "./types";

/** so long a sent text can be changed */
export const EDIT_WINDOW_MS = 48 * 3_600_000;

export interface Situation {
  scope: ChatScope;
  me: string;
  now: number;
  closed: boolean;
  canModerate: boolean;
  stars: string[];
}

export const isDeleted = (row: RowMessage) => "deleted_at" in row && !!row.deleted_at;
/** A sticker's code says nothing to anybody. */
export const isCopyable = (row: RowMessage) => !!writtenText(row.text) && !isDeleted(row) && !row.payload;

export function canEditMessage(row: RowMessage, { me, scope, now }: Pick<Situation, "me" | "scope" | "now">): boolean {
  if (isPending(row) || isDeleted(row) || row.sender !== me || scope === "ticket") return false;
  return isCopyable(row) && !row.file_id && !row.forwarded && now - row.created_at < EDIT_WINDOW_MS;
}

export const canDeleteForEveryone = (rows: RowMessage[], { closed, canModerate, me }: Situation): boolean =>
  !closed && rows.every((row) => !isDeleted(row) && (row.sender === me || canModerate));

/** All of them lose their star when each has one; else all have one afterwards. */
export function toggledStars(stars: string[], ids: string[]): string[] {
  if (ids.every((id) => stars.includes(id))) return stars.filter((id) => !ids.includes(id));
  return [...new Set([...stars, ...ids])];
}
