import type { SectionMode } from "../../core/records";

/** Parts of the app that the staff can pause or try out first, and with whom. */
export interface AdminSections {
  /** by its key the name of each, in the order to show */
  sections: Record<string, string>;
  /** A missing one is on. */
  modes: Record<string, SectionMode>;
  /** may change all this */
  canChange: boolean;
  groups?: Record<string, string>;
  testerGroups: string[];
  /** ids of accounts */
  testers: string[];
}

export const SECTION_MODES: readonly (readonly [mode: SectionMode, label: string])[] = [
  ["on", "مفعّل للجميع"],
  ["off", "متوقف مؤقتاً"],
  ["hidden", "مخفي عن العامة"],
  ["testers", "للمختبرين فقط"],
];

/** The ids of accounts in a text, whatever stands between them. */
export const readIds = (text: string): string[] => text.split(/[\s,]+/).filter(Boolean);

/** A list as it is now, with what somebody has changed in it since it was as in `from`. */
export function withChanges(now: readonly string[], from: readonly string[], wanted: readonly string[]): string[] {
  const isDropped = (one: string) => from.includes(one) && !wanted.includes(one);
  const added = wanted.filter((one) => !from.includes(one));
  return [...new Set([...now.filter((one) => !isDropped(one)), ...added])];
}
