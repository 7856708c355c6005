/*
 * Draws the flag of a country code as an image, named in the language of the page.
 */
import { countryByCode, countryDisplayName } from "../core/countries";
import "./flags.css";

interface CountryFlagProps {
  code: string;
  className?: string;
  size?: "sm" | "md";
}

export function CountryFlag({ code, className = "", size = "md" }: CountryFlagProps) {
  const country = countryByCode(code);
  // A code that the country list doesn't know draws nothing, rather than a broken image.
  if (!country) return null;
  // Read anew at each render; in Arabic the alternative text gets the word for flag before the
  // name.
  const language = document.documentElement.lang;
  const name = countryDisplayName(language, country.code, country.name);
  return (
    <img
      className={`country-flag country-flag--${size} ${className}`.trim()}
      src={`/flags/${country.code.toLowerCase()}.svg`}
      alt={language.startsWith("ar") ? `علم ${name}` : name}
      title={name}
      decoding="async"
      loading="lazy"
    />
  );
}
