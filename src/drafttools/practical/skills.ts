/*
 * Finds who in a typed list has a skill, from lines of name, skills and the word of agreement. A
 * skill matches when it contains all words of the search, in whatever order.
 */
import { searchText } from "../../core/searchText";
import { cleanField, readRecords } from "./fields";

export interface SkillMatch {
  /** the name as it is shown */
  display: string;
  matched: string[];
}

const MAX_FRIENDS = 30;
const MAX_MATCHES = 8;
const SHARED = "شارك";
/**
 * A single letter is no word, since it would turn up inside far too many skills.
 */
const WORDS = /[\p{L}\p{N}]{2,}/gu;

/** Who can do something, among those who agreed to be found by it. */
export function searchSharedSkills(skill: string, list: string): SkillMatch[] {
  const words = searchText(skill).match(WORDS);
  if (!words) return [];
  return readRecords(list, MAX_FRIENDS)
    .flatMap(([name = "", skills = "", flag, ...more]) => {
      const display = cleanField(name, 100);
      // Without exactly this third field and nothing after it, the person is left out.
      if (flag !== SHARED || more.length > 0 || !display || !cleanField(skills, 260)) return [];
      const matched = skills
        .split(/[،,]/)
        .map((one) => one.trim())
        .filter((one) => one && words.every((word) => searchText(one).includes(word)));
      return matched.length > 0 ? { display, matched } : [];
    })
    .slice(0, MAX_MATCHES);
}
