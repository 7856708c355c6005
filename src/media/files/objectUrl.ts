import type { Undo } from "../../core/events";

const held = new Map<Blob, { url: string; holders: number }>();

/** An address for showing a local file. All get the same one: a picture that the page has drawn by it appears at once. */
export function holdUrl(blob: Blob): { url: string; letGo: Undo } {
  const entry = held.get(blob) ?? { url: URL.createObjectURL(blob), holders: 0 };
  held.set(blob, entry);
  entry.holders++;
  return {
    url: entry.url,
    // Whatever shows the file next may be about to take it over.
    letGo: () =>
      void setTimeout(() => {
        entry.holders--;
        if (entry.holders > 0) return;
        held.delete(blob);
        URL.revokeObjectURL(entry.url);
      }),
  };
}
