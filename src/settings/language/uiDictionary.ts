type Rows = [arabic: string, english: string, turkish: string][];

const dictionaries = import.meta.glob<Rows>("../../**/dictionary.ts", { import: "rows", eager: true });

/** The rows of every feature in one chunk, which only the English and the Turkish interface load. */
export const rows: Rows = Object.values(dictionaries).flat();
