import { searchText } from "../../../core/searchText";
import type { AdminUserRow } from "../../../state/fresh/overview";

// Whom the accounts desk shows. It is asked with each letter, about everybody.

export type AccountFilter = "all" | "online" | "staff" | "banned";

const ONLINE_MS = 300_000;

export const isOnline = ({ active, seen_at }: AdminUserRow, now: number): boolean =>
  active && now - seen_at < ONLINE_MS;

const FILTERS: Record<AccountFilter, (person: AdminUserRow, now: number) => boolean> = {
  all: () => true,
  online: ({ seen_at }, now) => now - seen_at < ONLINE_MS,
  staff: ({ role }) => role !== undefined && role !== "member",
  banned: ({ active }) => !active,
};

/** All that one may search for, in one text. It is put together once for each record. */
const texts = new WeakMap<AdminUserRow, string>();

function textOf(person: AdminUserRow): string {
  let text = texts.get(person);
  if (text === undefined) {
    const { name, username, email, id } = person;
    text = searchText([name, username, email, id].join(" "));
    texts.set(person, text);
  }
  return text;
}

export function findAccounts(
  people: readonly AdminUserRow[],
  { text, filter, now }: { text: string; filter: AccountFilter; now: number },
): AdminUserRow[] {
  const wanted = searchText(text);
  return people.filter((person) => FILTERS[filter](person, now) && (wanted === "" || textOf(person).includes(wanted)));
}
