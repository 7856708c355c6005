import { COUNTRIES, type Country, countryDisplayName } from "./countries";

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

/** Finds countries by a part of their name, of their Arabic name, or of their code. */
export function searchCountries(countries: readonly NamedCountry[], text: string, language: string) {
  const query = text.trim().toLocaleLowerCase(language);
  if (!query) return countries;
  return countries.filter(
    ({ label, name, code }) =>
      label.toLocaleLowerCase(language).includes(query) ||
      name.toLocaleLowerCase("ar").includes(query) ||
      code.toLowerCase().includes(query),
  );
}
