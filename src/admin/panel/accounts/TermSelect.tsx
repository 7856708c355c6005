import { intlLocale, languageBase } from "../../../settings/language/language";
import { Select } from "../../../ui/choosing";

/** what a ban lasts unless somebody chooses more */
export const DAY = 24;

/** in hours; 0 never ends */
const TERMS: Record<number, { name: string; unit?: string }> = {
  0: { name: "دائم" },
  1: { name: "ساعة", unit: "hour" },
  [DAY]: { name: "يوم", unit: "day" },
  168: { name: "أسبوع", unit: "week" },
  720: { name: "شهر", unit: "month" },
};

/** The Arabic words mean "hours" and "days" elsewhere, so other languages take theirs from the platform. */
function termName(hours: number, language = languageBase()): string {
  const { name = "", unit } = TERMS[hours] ?? {};
  if (language === "ar" || !unit) return name;
  return new Intl.NumberFormat(intlLocale(language), { style: "unit", unit, unitDisplay: "long" }).format(1);
}

interface TermSelectProps {
  /** what can be chosen */
  terms: readonly number[];
  hours: number;
  onHours(hours: number): void;
}

/** How long a ban lasts. */
export const TermSelect = ({ terms, hours, onHours }: TermSelectProps) => (
  <Select label="المدة" value={hours} onChange={({ target }) => onHours(Number(target.value))}>
    {terms.map((term) => (
      <option key={term} value={term}>
        {termName(term)}
      </option>
    ))}
  </Select>
);
