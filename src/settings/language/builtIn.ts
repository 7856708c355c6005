import { languageBase } from "./language";
import type { Pairs } from "./templates";

/** What the first page shows, the rest, and the families whose screens bring their own. */
const PARTS = ["first", "later", "watch", "assist", "admin", "staff"] as const;
export type TextPart = (typeof PARTS)[number];

type Files = Record<string, () => Promise<Pairs>>;

/** The languages that the app brings along, in the same files. */
const BUILT_IN: Record<string, Files> = {
  en: import.meta.glob<Pairs>("./texts/*.ts", { import: "pairs", query: "?en" }),
  tr: import.meta.glob<Pairs>("./texts/*.ts", { import: "pairs", query: "?tr" }),
};

/** Arabic needs no texts. For the other languages the server translates, which must know where values stand. */
export async function loadTexts(base: string, part: TextPart): Promise<Pairs> {
  const files = BUILT_IN[base];
  if (files) return (await files[`./texts/${part}.ts`]?.()) ?? [];
  return base !== "ar" && part === "first" ? (await import("./textsWithValues")).pairs : [];
}

/** For what the phone itself shows, where the page's translator doesn't reach: notifications, the share sheet. */
export async function inOwnLanguage(text: string): Promise<string> {
  const own = languageBase();
  // Who chose a language that only the server has reads English rather than Arabic.
  const base = own === "ar" || BUILT_IN[own] ? own : "en";
  for (const part of PARTS) {
    // A lost file leaves its texts Arabic.
    const pairs = await loadTexts(base, part).catch((): Pairs => []);
    const found = pairs.find(([source]) => source === text)?.[1];
    if (found) return found;
  }
  return text;
}
