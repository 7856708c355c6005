import { parseCents } from "../kit/money";

/** What an item was offered for at one time. */
export interface Snapshot {
  /** in cents */
  price: number;
  available: boolean;
  at: number;
}

export interface Change {
  at: number;
  text: string;
  /** from and to */
  prices?: [number, number];
}

/** One item that is watched. A snapshot that was handed in waits until it is looked at. */
export interface Watch {
  name: string;
  latest: Snapshot;
  examined: Snapshot;
  count: number;
  /** the newest first */
  changes: Change[];
}

const MOST_CHANGES = 8;
const LARGEST_FILE = 2_400;

export const parsePriceCents = (text: string): number | undefined => parseCents(text, 7);

/** What differs in the newer one; nothing when it isn't newer. */
export function compareSnapshots(older: Snapshot, newer: Snapshot) {
  if (newer.at <= older.at) return undefined;
  return { price: newer.price !== older.price, available: newer.available !== older.available };
}

export const startWatch = (name: string, first: Snapshot): Watch => ({
  name: name.trim(),
  latest: first,
  examined: first,
  count: 0,
  changes: [],
});

export const isWaiting = ({ latest, examined }: Watch): boolean => latest.at > examined.at;

/** Two snapshots never have the same time, also when the phone's clock was turned back. */
export const handIn = (watch: Watch, { price, available, at }: Snapshot): Watch => ({
  ...watch,
  latest: { price, available, at: Math.max(at, watch.latest.at + 1) },
});

/** Looks at the snapshot that waits. */
export function examine(watch: Watch): Watch {
  const { examined, latest, count, changes } = watch;
  const differs = compareSnapshots(examined, latest);
  if (!differs) return watch;
  const { at } = latest;
  const found: Change[] = [];
  if (differs.price) found.push({ at, text: "تغيّر السعر:", prices: [examined.price, latest.price] });
  if (differs.available) found.push({ at, text: latest.available ? "صار متوفّر" : "صار غير متوفّر" });
  return { ...watch, examined: latest, count: count + 1, changes: [...found, ...changes].slice(0, MOST_CHANGES) };
}

/** Reads a snapshot of the item out of a file. The price stays as it was written. */
export async function readSnapshotFile(file: File, item: string): Promise<{ price: string; available: boolean }> {
  if (!/\.json$/i.test(file.name) || file.size > LARGEST_FILE) throw new Error("unsupported");
  const { name, price, available } = JSON.parse(await file.text()) ?? {};
  const isItem = typeof name === "string" && name.trim() === item;
  if (!isItem || typeof price !== "string" || parsePriceCents(price) === undefined || typeof available !== "boolean")
    throw new Error("unsupported");
  return { price, available };
}
