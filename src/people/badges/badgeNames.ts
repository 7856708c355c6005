/*
 * Arabic words for a badge's kind, colour and emblem; as each table is a Record over its union
 * type, a value added to the union without a word here fails type checking.
 */
import type { BadgeColor, BadgeEmblem, BadgeType } from "./badgeTypes";

export const BADGE_KIND_LABELS: Record<BadgeType["kind"], string> = {
  verification: "شارة توثيق",
  rank: "شارة رتبة",
};

export const BADGE_COLOR_NAMES: Record<BadgeColor, string> = {
  blue: "أزرق",
  red: "أحمر",
  gold: "ذهبي",
  green: "أخضر",
  purple: "بنفسجي",
  pink: "وردي",
  cyan: "سماوي",
  silver: "فضي",
  orange: "برتقالي",
  rainbow: "متعدد الألوان",
};

export const BADGE_EMBLEM_NAMES: Record<BadgeEmblem, string> = {
  seal: "ختم التوثيق",
  crown: "تاج",
  guard: "درع",
  headset: "سماعة الدعم",
  star: "نجمة",
  gem: "جوهرة",
};
