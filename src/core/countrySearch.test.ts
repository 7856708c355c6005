/*
 * Checks that countries are found by parts of names, codes and other spellings in several
 * languages, and that the list follows the order of the language.
 */
import { expect, it } from "vitest";
import { countriesIn, searchCountries } from "./countrySearch";

it.each([
  ["en", " GER", "DE"],
  ["en", "ألمانيا", "DE"],
  ["en", "jo", "JO"],
  ["tr", "IRAK", "IQ"],
  ["ar", "الاردن", "JO"],
  ["ar", "سورية", "SY"],
  ["ar", "فرنسه", "FR"],
  ["ar", "امريكا", "US"],
  ["en", "uk", "GB"],
  ["tr", "isviçre", "CH"],
  ["ar", "الدانمارك", "DK"],
  ["ar", "هنغاريا", "HU"],
  ["en", "turkey", "TR"],
])("in %s, '%s' finds %s", (language, text, code) => {
  const found = searchCountries(countriesIn(language), text);
  expect(found.map((country) => country.code)).toContain(code);
  // Finding the right one isn't enough: a search that matched nearly everything would pass the
  // line above.
  expect(found.length).toBeLessThan(10);
});

it("lists all by their names in the person's language", () => {
  const [first, second] = countriesIn("en");
  // English sorts Å beside A; by plain character codes it would come after Z.
  expect([first?.label, second?.label]).toEqual(["Afghanistan", "Åland Islands"]);
  expect(searchCountries(countriesIn("ar"), " ")).toHaveLength(250);
});
