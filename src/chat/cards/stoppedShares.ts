import type { KeyValue } from "../../core/device";
import { readLocalJson, tryLocalJson } from "../../core/storage/localJson";

const keyOf = (account: string) => `zorva2.stopped-shares:${account}`;

/** The live places that an account has ended on this phone, which the server doesn't know yet. */
export function readStoppedShares(storage: KeyValue, account: string): string[] {
  const ids = readLocalJson(keyOf(account), storage);
  return Array.isArray(ids) ? ids.filter((id) => typeof id === "string") : [];
}

/** Read anew each time: another tab may have ended one, too. */
export function noteStoppedShare(storage: KeyValue, account: string, id: string, isUntold: boolean): void {
  const others = readStoppedShares(storage, account).filter((one) => one !== id);
  tryLocalJson(keyOf(account), isUntold ? [...others, id] : others, storage);
}
