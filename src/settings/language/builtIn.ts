import { languageBase } from "./language";

export type Pairs = readonly (readonly [source: string, target: string])[];
type Texts = () => Promise<{ pairs: Pairs }>;

/** The languages that the app brings along: what the first page shows, then the rest. Arabic needs neither. */
const BUILT_IN: Record<string, [first: Texts, later: Texts]> = {
  en: [() => import("./texts/en"), () => import("./texts/enLater")],
  tr: [() => import("./texts/tr"), () => import("./texts/trLater")],
};

/** Hands the texts of a language over as they come, and ends when all are there. */
export async function loadDictionary(base: string, take: (pairs: Pairs) => void): Promise<void> {
  for (const load of BUILT_IN[base] ?? []) take((await load()).pairs);
}

/** For what the phone itself shows, where the page's translator doesn't reach: notifications, the share sheet. */
export async function inOwnLanguage(text: string): Promise<string> {
  let found: string | undefined;
  await loadDictionary(languageBase(), (pairs) => {
    found ??= pairs.find(([source]) => source === text)?.[1];
  }).catch(() => {
    // It stays Arabic.
  });
  return found ?? text;
}
