import { intlLocale, languageBase } from "../../../settings/language/language";

// How long a ban lasts, in hours; 0 never ends.

const TERMS: Record<number, { name: string; unit?: string }> = {
  0: { name: "دائم" },
  1: { name: "ساعة", unit: "hour" },
  24: { name: "يوم", unit: "day" },
  168: { name: "أسبوع", unit: "week" },
  720: { name: "شهر", unit: "month" },
};

/** The Arabic words mean "hours" and "days" elsewhere, so other languages take theirs from the platform. */
export function termName(hours: number, language = languageBase()): string {
  const { name = "", unit } = TERMS[hours] ?? {};
  if (language === "ar" || !unit) return name;
  return new Intl.NumberFormat(intlLocale(language), { style: "unit", unit, unitDisplay: "long" }).format(1);
}
