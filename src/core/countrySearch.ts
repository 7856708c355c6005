import { COUNTRIES, type Country, countryDisplayName } from "./countries";
import { searchText } from "./searchText";

export interface NamedCountry extends Country {
  /** in the interface's language */
  label: string;
}

/** Every country under its name in a language, in that language's order. */
export function countriesIn(language: string): readonly NamedCountry[] {
  const named = COUNTRIES.map((country) => ({
    ...country,
    label: countryDisplayName(language, country.code, country.name),
  }));
  if (language.startsWith("ar")) return named;
  const { compare } = new Intl.Collator(language);
  return named.sort((one, other) => compare(one.label, other.label));
}

// not translated: what people call them besides
const ALSO: Partial<Record<string, string>> = {
  SY: "سورية",
  US: "أمريكا أميركا USA America Amerika",
  GB: "بريطانيا إنجلترا إنكلترا UK England İngiltere",
};

/** Finds countries by a part of their name, of their Arabic name, of their code, or of what else they are called. */
export function searchCountries(countries: readonly NamedCountry[], text: string) {
  const query = searchText(text);
  if (!query) return countries;
  return countries.filter(({ label, name, code }) =>
    searchText(`${label} ${name} ${code} ${ALSO[code] ?? ""}`).includes(query),
  );
}
