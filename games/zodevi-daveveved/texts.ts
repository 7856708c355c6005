import type { InterviewReply } from "./robots";
import { ar, type PageTexts } from "./texts/ar";
import { en } from "./texts/en";
import { tr } from "./texts/tr";

/** The page's languages; Arabic is the default. */
export const LOCALES = ["ar", "en", "tr"] as const;
export type Locale = (typeof LOCALES)[number];

export const I18N: Record<Locale, PageTexts> = { ar, en, tr };

/** The page's fixed texts: which element shows which. */
export const STATIC = {
  "t-title": "title",
  "t-lead": "lead",
  "t-archive": "archive",
  "t-chapters": "chapters",
  "t-chaptersLead": "chaptersLead",
  "t-count": "count",
  start: "newCase",
  modeTag: "offlineTag",
  "t-caseFile": "caseFile",
  "t-yourRole": "yourRole",
  "t-stamp": "stamp",
  "t-suspects": "suspects",
  "t-suspectsLead": "suspectsLead",
  "t-interrogation": "interrogation",
  "t-log": "log",
  "t-vote": "vote",
  "t-footer": "footer",
  discover: "discover",
  open: "openVote",
} as const;

/** Each "{0}" replaced by the value at that place. What a value holds is never read as a place. */
export const fill = (text: string, ...values: unknown[]): string =>
  text.replace(/\{(\d)\}/g, (_, place) => String(values[place] ?? ""));

/** The text under a name that came from outside, or the fallback. */
const entry = <Text>(table: Readonly<Record<string, Text>>, name: string, fallback: Text): Text =>
  Object.hasOwn(table, name) ? (table[name] as Text) : fallback;

/** Minutes and seconds, the last started second counting whole. */
export function clockText(milliseconds: number): string {
  const seconds = Math.max(0, Math.ceil(milliseconds / 1000));
  return `${Math.floor(seconds / 60)}:${String(seconds % 60).padStart(2, "0")}`;
}

export function createTexts() {
  let locale: Locale = "ar";
  const current = (): PageTexts => I18N[locale];
  const name = (id: string): string =>
    id === "human" ? current().you : fill(current().suspectN, id.replace("bot-", ""));

  return {
    L: current,
    name,
    locale: (): Locale => locale,
    /** Whether the page now speaks another language. */
    set(code: unknown): boolean {
      if (code === locale || !LOCALES.includes(code as Locale)) return false;
      locale = code as Locale;
      return true;
    },
    kindName: (kind = ""): string => entry(current().kinds, kind, current().kinds.clue),
    personalityName: (personality: string): string => entry(current().personality, personality, personality),
    story: (theme: string): readonly string[] => entry(current().stories, theme, current().stories.museum),
    resultText: (result: string | null | undefined): string => entry<string>(current().results, result ?? "", ""),

    /** What a robot says; its two ways of saying it take turns. */
    line({ kind, suspects }: Pick<InterviewReply, "kind" | "suspects">, variant = 0): string {
      const said = entry(current().lines, kind, current().lines.consider)[variant % 2] ?? "";
      return said + suspects.map(name).join(current().sep);
    },
  };
}

export type Texts = ReturnType<typeof createTexts>;
