/*
 * Checks the country table, the lookup by code, and that every doubtful language or code ends in
 * the Arabic name that the caller passed.
 */
import { expect, it } from "vitest";
import { COUNTRIES, countryByCode, countryDisplayName } from "./countries";

it("knows every country by its code and in Arabic order", () => {
  expect(COUNTRIES).toHaveLength(250);
  expect(countryByCode("jo")).toEqual({ code: "JO", name: "الأردن", flag: "🇯🇴" });
  expect(countryByCode("ZZ")).toBeUndefined();
  const place = (code: string) => COUNTRIES.findIndex((country) => country.code === code);
  expect(place("JO")).toBeLessThan(place("SY"));
});

// "ar-123" is cut to "ar" and needs no platform; "QX" is well formed but unknown; "?" makes the
// platform throw.
it.each([
  ["en", "de", "Germany"],
  ["tr-TR", "DE", "Almanya"],
  ["ar-123", "DE", "ألمانيا"],
  ["", "DE", "ألمانيا"],
  ["no such language", "DE", "ألمانيا"],
  ["en", "QX", "ألمانيا"],
  ["en", "?", "ألمانيا"],
])("names a country in '%s' by the code %s: %s", (language, code, name) => {
  expect(countryDisplayName(language, code, "ألمانيا")).toBe(name);
});
