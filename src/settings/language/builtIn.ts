import { languageBase } from "./language";

/** Where the two built-in languages stand in a dictionary row. */
const COLUMNS: Record<string, 1 | 2> = { en: 1, tr: 2 };

export async function loadDictionary(base: string): Promise<[source: string, target: string][]> {
  const column = COLUMNS[base];
  if (!column) return [];
  const { rows } = await import("./uiDictionary");
  return rows.filter((row) => row[column]).map((row) => [row[0], row[column]]);
}

/** For what the phone itself shows, where the page's translator doesn't reach: notifications, the share sheet. */
export async function inOwnLanguage(text: string): Promise<string> {
  const pairs = await loadDictionary(languageBase()).catch(() => []);
  return pairs.find(([source]) => source === text)?.[1] ?? text;
}
