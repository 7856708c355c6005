import type { Device } from "../../core/device";

const MB = 1024 * 1024;
export const DUPLICATE_LIMITS = { files: 32, bytesEach: 12 * MB, bytes: 64 * MB };

export interface Duplicates {
  groups: { bytes: number; files: { name: string; index: number }[] }[];
  /** what the surplus copies take */
  extraBytes: number;
}

const sum = (numbers: number[]) => numbers.reduce((all, one) => all + one, 0);

/** Whether files can be compared: at least two, and not more than a phone reads in a moment. */
export function withinDuplicateLimits(files: readonly Pick<File, "size">[]): boolean {
  const sizes = files.map(({ size }) => size);
  return (
    files.length >= 2 &&
    files.length <= DUPLICATE_LIMITS.files &&
    Math.max(...sizes) <= DUPLICATE_LIMITS.bytesEach &&
    sum(sizes) <= DUPLICATE_LIMITS.bytes
  );
}

/** Finds files that are the same byte for byte. Only those that are as large as another one are read. */
export async function findDuplicateFiles(
  files: readonly File[],
  signal: AbortSignal,
  { sha256 }: Pick<Device, "sha256">,
): Promise<Duplicates> {
  if (!withinDuplicateLimits(files)) throw new Error("unavailable");
  const numbered = files.map((file, at) => ({ file, name: file.name, index: at + 1 }));
  const groups: Duplicates["groups"] = [];
  for (const [bytes, alike] of groupBy(numbered, ({ file }) => file.size)) {
    if (alike.length < 2) continue;
    const digests = new Map<File, string>();
    for (const { file } of alike) {
      signal.throwIfAborted();
      const content = await file.arrayBuffer();
      signal.throwIfAborted();
      digests.set(file, await sha256(content));
    }
    signal.throwIfAborted();
    for (const same of groupBy(alike, ({ file }) => digests.get(file)).values())
      if (same.length > 1) groups.push({ bytes, files: same.map(({ name, index }) => ({ name, index })) });
  }
  return { groups, extraBytes: sum(groups.map(({ bytes, files }) => bytes * (files.length - 1))) };
}

/** In the order in which the keys first come. */
function groupBy<Item, Key>(items: Item[], keyOf: (item: Item) => Key): Map<Key, Item[]> {
  const groups = new Map<Key, Item[]>();
  for (const item of items) groups.set(keyOf(item), [...(groups.get(keyOf(item)) ?? []), item]);
  return groups;
}
