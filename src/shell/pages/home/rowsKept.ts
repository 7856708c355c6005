import { readLocalJson, tryLocalJson } from "../../../core/storage/localJson";
import { account } from "../../../state/app";

const KEY = "zorva-home-rows";

/**
 * How many recent chats home showed this account last; nothing on a phone where it never did. Home is drawn with as many
 * empty rows before the chats themselves are read, and nothing moves when they come.
 */
export function rowsKept(): number | undefined {
  const kept = readLocalJson(KEY) as { user?: string; rows?: number } | null;
  return kept?.user === account.get().user.id ? kept.rows : undefined;
}

export function keepRows(rows: number): void {
  if (rows !== rowsKept()) tryLocalJson(KEY, { user: account.get().user.id, rows });
}
