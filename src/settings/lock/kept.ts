/** What the browser's storage holds; nothing where it can't be read. */
export function readKept(key: string, storage: () => Storage = () => localStorage): string | null {
  try {
    return storage().getItem(key);
  } catch {
    return null;
  }
}
