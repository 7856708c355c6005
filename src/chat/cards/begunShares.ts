import type { KeyValue } from "../../core/device";
import { readLocalJson, tryLocalJson } from "../../core/storage/localJson";
import { OWN } from "../../core/storage/storage";

const KEY = `${OWN}live-shares`;
/** more than anybody shares at once */
const MOST = 30;

/** The live places that began on this phone: until when, by message. */
export function readBegunShares(storage: KeyValue): Record<string, number> {
  const begun = readLocalJson(KEY, storage) ?? {};
  // Earlier versions kept the ids alone. A card that is drawn again tells the time.
  return Array.isArray(begun) ? Object.fromEntries(begun.map((id) => [id, 0])) : (begun as Record<string, number>);
}

/** Those of them whose time isn't over. */
export const readRunningShares = (storage: KeyValue, now: number): string[] =>
  Object.entries(readBegunShares(storage)).flatMap(([id, until]) => (until > now ? [id] : []));

export function noteBegunShare(storage: KeyValue, id: string, until: number): void {
  const begun = Object.entries({ ...readBegunShares(storage), [id]: until });
  tryLocalJson(KEY, Object.fromEntries(begun.slice(-MOST)), storage);
}
