import type { ChatScope } from "../../core/records";
import { isPending } from "./rows";
import type { RowMessage, SelectionOffer } from "./types";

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

const isCall = ({ payload }: RowMessage) => payload?.type === "call";
const isDeleted = (row: RowMessage) => "deleted_at" in row && !!row.deleted_at;
export const isCopyable = (row: RowMessage) => !!row.text && !isDeleted(row) && !row.payload;

export function canEditMessage(row: RowMessage, { me, scope, now }: Pick<Situation, "me" | "scope" | "now">): boolean {
  if (isPending(row) || isDeleted(row) || row.sender !== me || scope === "ticket") return false;
  return !row.file_id && !row.payload && !row.forwarded && now - row.created_at < EDIT_WINDOW_MS;
}

/** What the toolbar offers for the selected rows, in its order. */
export function selectionOffers(rows: RowMessage[], situation: Situation): SelectionOffer[] {
  const { scope, me, closed, stars } = situation;
  const [one] = rows;
  if (!one) return [];
  const isTicket = scope === "ticket";
  const isOwn = one.sender === me;
  const isOne = rows.length === 1;
  const isSettled = isOne && !isDeleted(one) && !isPending(one);
  const isMessage = isSettled && !isCall(one);
  const hasInfo = scope === "dm" || scope === "group";

  const rules: [SelectionOffer, boolean][] = [
    ["edit", isOne && !closed && canEditMessage(one, situation)],
    ["pin", isMessage && !closed && !isTicket && !isPinned(one)],
    ["unpin", isMessage && !closed && !isTicket && isPinned(one)],
    ["reply", isSettled && !closed],
    ["translate", isOne && isCopyable(one)],
    ["copy", rows.some(isCopyable)],
    ["star", !isTicket && !rows.every(({ id }) => stars.includes(id))],
    ["unstar", !isTicket && rows.every(({ id }) => stars.includes(id))],
    ["forward", !isTicket && rows.every((row) => !isDeleted(row) && !isCall(row) && !isPending(row))],
    ["delete", true],
    ["info", isMessage && isOwn && hasInfo],
    ["more", isOne && !isTicket && !isDeleted(one) && !isOwn && !isCall(one)],
    ["react", isMessage && !isTicket && !closed],
  ];
  return rules.filter(([, isOffered]) => isOffered).map(([offer]) => offer);
}

const isPinned = (row: RowMessage) => "pinned_at" in row && !!row.pinned_at;

export const canDeleteForEveryone = (rows: RowMessage[], { closed, canModerate, me }: Situation): boolean =>
  !closed && rows.every((row) => !isDeleted(row) && (row.sender === me || canModerate));

/** All of them lose their star when each has one; else all have one afterwards. */
export function toggledStars(stars: string[], ids: string[]): string[] {
  if (ids.every((id) => stars.includes(id))) return stars.filter((id) => !ids.includes(id));
  return [...new Set([...stars, ...ids])];
}
