import { device, onSessionWipe } from "../../../core/app";
import { readLocalJson, tryLocalJson } from "../../../core/storage/localJson";

const KEY = "zorva-home-rows";

/**
 * How many recent chats home showed last; nothing on a phone where it never did. Home is drawn with as many empty rows
 * before the chats themselves are read, and nothing moves when they come.
 */
export function rowsKept(): number | undefined {
  const rows = readLocalJson(KEY);
  return typeof rows === "number" ? rows : undefined;
}

export function keepRows(rows: number): void {
  if (rows !== rowsKept()) tryLocalJson(KEY, rows);
}

onSessionWipe(() => device.storage.removeItem(KEY));
