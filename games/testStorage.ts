export type StorageState = "works" | "full" | "refused";

/** A phone's storage over `stored`: a full one takes nothing more, a refused one can't even be read. */
export const testStorage = (stored: Record<string, string>, state: StorageState) => ({
  read(key: string): string | null {
    if (state === "refused") throw new Error(state);
    return stored[key] ?? null;
  },
  write(key: string, text: string): void {
    if (state !== "works") throw new Error(state);
    stored[key] = text;
  },
});
