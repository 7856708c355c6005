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
