/*
 * Holds the words and fixed choices of the badge office, and turns a stored term into text. The
 * constant lists also give office.ts its types for a term and a granter, so a new entry widens
 * those forms too.
 */
import type { BadgeType } from "../../../people/badges/badgeTypes";
import { formatDate } from "../../../settings/language/format";
import { NOTHING } from "../../kit/texts";

export const BADGE_KIND_WORDS: Record<BadgeType["kind"], string> = { verification: "توثيق", rank: "رتبة" };

export const BADGE_LOG_LABELS: Record<string, string> = {
  grant: "منح",
  revoke: "سحب",
  change: "تعديل المدة",
  "type-create": "شارة جديدة",
  "type-change": "تعديل شارة",
  "type-off": "إيقاف شارة",
  "type-delete": "حذف شارة",
  "type-order": "ترتيب الشارات",
};

/** For how long a badge is given; 0 days: for good. */
export const BADGE_TERMS = [
  { id: "0", label: "دائمة", days: 0 },
  { id: "7", label: "أسبوع", days: 7 },
  { id: "30", label: "شهر", days: 30 },
  { id: "90", label: "3 أشهر", days: 90 },
  { id: "365", label: "سنة", days: 365 },
] as const;

/** Who may give badges of a type. */
export const BADGE_GRANTER_OPTIONS = [
  ["admin", "الإدارة فما فوق"],
  ["director", "المدير العام والمالك"],
  ["owner", "المالك وحده"],
] as const;

/**
 * Spread into each new form by newTypeForm. The const assertion keeps the literal types, without
 * which "rank" would be a mere string and not fit a kind.
 */
export const BADGE_TYPE_DEFAULTS = {
  kind: "rank",
  icon: "star",
  color: "blue",
  style: "flat",
  nameAr: "",
  nameEn: "",
  nameTr: "",
  meaningAr: "",
  meaningEn: "",
  meaningTr: "",
  minRole: "admin",
  active: true,
} as const;

/**
 * HeldFacts writes this prefix out by itself, so both must change together.
 */
const UNTIL = "until:";
const DAY: Intl.DateTimeFormatOptions = { day: "numeric", month: "long", year: "numeric" };

/** A term as the log has it. */
export function badgeTermText(term: string | undefined): string {
  // "until:1000" becomes the date of 1000 ms; an unknown term is shown as it is, and an empty or
  // absent one as NOTHING.
  if (term === "permanent") return "دائمة";
  if (term?.startsWith(UNTIL)) return `حتى ${formatDate(Number(term.slice(UNTIL.length)), DAY)}`;
  return term || NOTHING;
}
