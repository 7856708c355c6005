/*
 * Holds the fixed choices that LiveControl and StaffLook draw their controls from. The rows are
 * mapped straight to the screen, so their order is the order shown. Their keys are also the names
 * under which edits are saved, so changing a key changes what is written to the record.
 */
import type { StaffTheme } from "../../../core/records";

// What can be changed for every phone without a new build.

export type ThemeColors = Omit<StaffTheme, "enabled">;

/**
 * The first row is also the default: `storedConfig` takes from it each colour a record lacks, so
 * another row on top would change those looks. The names serve as React keys and must stay
 * distinct.
 */
export const THEME_PRESETS: readonly (readonly [name: string, colors: ThemeColors])[] = [
  ["أخضر", colors("#1ea65a", "#6ee7a0", "#030a06", "#0a1a11", "#1f7a45", "#22c55e")],
  ["أحمر", colors("#e5384f", "#ff8a98", "#0a0305", "#1a0a0e", "#8a2233", "#ff4d63")],
  ["أزرق", colors("#2f7df6", "#8dbbff", "#030711", "#0a1224", "#244d99", "#4c93ff")],
  ["ذهبي", colors("#d9a520", "#ffd873", "#0a0803", "#1a1507", "#8a6a14", "#ffbf2e")],
  ["بنفسجي", colors("#8b5cf6", "#c4b0ff", "#07030f", "#130a24", "#5a3aa8", "#a07bff")],
];

/**
 * Has to stay a function declaration: the presets above call it while the module loads, before a
 * `const` here would be set. All six arguments are strings, so the compiler won't notice two that
 * are swapped.
 */
function colors(accent: string, accent2: string, bg: string, panel: string, edge: string, glow: string): ThemeColors {
  return { accent, accent2, bg, panel, edge, glow };
}

/**
 * Drives both the colour pickers and the test for a worn preset. A field left out here could not
 * be edited and would be ignored in that comparison.
 */
export const THEME_COLORS: readonly (readonly [field: keyof ThemeColors, label: string])[] = [
  ["accent", "اللون الأساسي"],
  ["accent2", "اللون الثانوي"],
  ["bg", "الخلفية"],
  ["panel", "البطاقات"],
  ["edge", "الحدود"],
  ["glow", "التوهج"],
];

type SwitchRow<Key extends string> = readonly [key: Key, title: string, hint: string];

/** The sections that can be taken off the page of all sections. */
export const SECTION_SWITCHES: readonly SwitchRow<string>[] = [
  ["friends", "أصدقائي", "قائمة الأصدقاء وطلبات الصداقة"],
  ["groups", "المجموعات", "دردشات المجموعات"],
  ["updates", "الأحداث والقنوات", "أخبار القنوات"],
  ["calls", "سجل المكالمات", "المكالمات الواردة والصادرة"],
  ["voicerooms", "الغرف الصوتية", "الغرف الصوتية بين الأصدقاء"],
  ["assist", "التحكم عن بُعد", "مشاركة الشاشة والتحكم"],
  ["watch", "المشاهدة المشتركة", "غرف المشاهدة"],
  ["support", "المساعدة والدعم", "تذاكر الدعم"],
];

/** What the server itself refuses while it is off. */
export const FEATURE_SWITCHES: readonly SwitchRow<"watch" | "uploads" | "newAccounts">[] = [
  ["watch", "المشاهدة المشتركة", "غرف المشاهدة"],
  ["uploads", "رفع الملفات والصور", "المرفقات في المحادثات"],
  ["newAccounts", "التسجيل بحسابات جديدة", "إغلاقه يمنع إنشاء حسابات"],
];
