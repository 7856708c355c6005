/*
 * Builds one table of countries from the library's Arabic names, sorted by those names, and finds
 * or names a country by its code. Table and index are made once, when the module loads. Names in
 * other languages come from the platform, through one formatter for each base language; where that
 * has no name, the caller's Arabic one is returned.
 */
import arabic from "i18n-iso-countries/langs/ar.json" with { type: "json" };

export interface Country {
  /** ISO 3166-1 alpha-2, upper case */
  code: string;
  /** in Arabic */
  name: string;
  flag: string;
}

/** "A" becomes the regional indicator A, and so on. */
export const flagEmoji = (code: string): string =>
  String.fromCodePoint(...[...code.toUpperCase()].map((letter) => 127397 + letter.charCodeAt(0)));

const { compare } = new Intl.Collator("ar");

export const COUNTRIES: readonly Country[] = Object.entries(arabic.countries)
  .map(([code, name]) => ({ code, name, flag: flagEmoji(code) }))
  .sort((one, other) => compare(one.name, other.name));

const byCode = new Map(COUNTRIES.map((country) => [country.code, country]));

export const countryByCode = (code: string | undefined): Country | undefined =>
  code ? byCode.get(code.toUpperCase()) : undefined;

/** One formatter a language; nothing for a language that the platform refuses. */
export const regionNameCache = new Map<string, Intl.DisplayNames | undefined>();

function regionNames(language: string): Intl.DisplayNames | undefined {
  // `has` and not a check of the value: a refused language is kept as undefined and isn't tried
  // again.
  if (!regionNameCache.has(language)) {
    let names: Intl.DisplayNames | undefined;
    try {
      names = new Intl.DisplayNames([language], { type: "region" });
    } catch {
      // The Arabic names stand in.
    }
    regionNameCache.set(language, names);
  }
  return regionNameCache.get(language);
}

export function countryDisplayName(language: string, code: string, arabicName: string): string {
  const base = language.split("-")[0];
  if (!base || base === "ar") return arabicName;
  const region = code.toUpperCase();
  try {
    const name = regionNames(base)?.of(region);
    // For an unknown code `of` hands back the code itself, so "QX" gives "QX", which counts as no
    // name.
    return name && name.toUpperCase() !== region ? name : arabicName;
  } catch {
    return arabicName;
  }
}
