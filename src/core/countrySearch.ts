import { COUNTRIES, type Country, countryDisplayName } from "./countries";
import { searchOf } from "./searchText";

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
  AE: "UAE",
  BY: "بيلاروسيا",
  CI: "Ivory Coast",
  CL: "شيلي",
  CZ: "تشيكيا Czech Republic",
  DK: "الدانمارك الدنمرك",
  GB: "بريطانيا إنجلترا إنكلترا UK England İngiltere",
  HU: "هنغاريا",
  MM: "ميانمار",
  NL: "Holland",
  NZ: "نيوزلندا",
  OM: "سلطنة عمان",
  PL: "بولونيا",
  SA: "المملكة العربية السعودية KSA",
  TR: "Turkey",
  US: "أمريكا أميركا USA America ABD Amerika",
};

const countriesLike = searchOf(({ label, name, code }: NamedCountry) => {
  // not translated: many end them so, as in "سورية" and "فرنسة"
  const otherwise = name.replace(/ا$/, "ة");
  return [label, name, otherwise, code, ALSO[code]].join(" ");
});

/** Finds countries by a part of their name, of their Arabic name, of their code, or of what else they are called. */
export const searchCountries = (countries: readonly NamedCountry[], text: string): readonly NamedCountry[] =>
  countries.filter(countriesLike(text));
