/*
 * Narrows the list of accounts by a filter and a search text, both of which a person must pass.
 * The order of the list is kept, and an empty text leaves the choice to the filter.
 */
import { searchOf } from "../../../core/searchText";
import type { AdminUserRow } from "../../../state/fresh/overview";

// Whom the accounts desk shows. It is asked with each letter, about everybody.

export type AccountFilter = "all" | "online" | "staff" | "banned";

/**
 * Five minutes. The comparisons are strict, so somebody seen exactly 300,000 ms ago is no longer
 * online.
 */
const ONLINE_MS = 300_000;

export const isOnline = ({ active, seen_at }: AdminUserRow, now: number): boolean =>
  active && now - seen_at < ONLINE_MS;

const FILTERS: Record<AccountFilter, (person: AdminUserRow, now: number) => boolean> = {
  all: () => true,
  online: ({ seen_at }, now) => now - seen_at < ONLINE_MS,
  // A row without a role counts as a member's, not as staff.
  staff: ({ role }) => role !== undefined && role !== "member",
  banned: ({ active }) => !active,
};

/**
 * `join` turns a missing field into nothing, so a search for "undefined" finds nobody by accident.
 * The spaces keep the end of one field from forming a word with the start of the next.
 */
const accountsLike = searchOf(({ name, username, email, id }: AdminUserRow) => [name, username, email, id].join(" "));

export function findAccounts(
  people: readonly AdminUserRow[],
  { text, filter, now }: { text: string; filter: AccountFilter; now: number },
): AdminUserRow[] {
  // Made once before the pass, so the text isn't prepared again for each of thousands of people.
  const isFound = accountsLike(text);
  return people.filter((person) => FILTERS[filter](person, now) && isFound(person));
}
