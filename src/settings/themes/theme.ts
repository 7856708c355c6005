import { isColor } from "./colors";

/** A colour scheme of the app. What is missing is derived from the colours that are there. */
export interface Theme extends Partial<Record<OptionalColor, string>> {
  id: string;
  name: string;
  accent: string;
  accent2?: string;
  bg: string;
  panel: string;
  /** dark when missing */
  scheme?: "dark" | "light";
  /** "lux", with lit planes, when missing */
  style?: "calm" | "lux";
  /** the wallpaper that suits it */
  wall?: string;
}

export const THEME_OPTIONAL_COLORS = [
  "text",
  "muted",
  "out",
  "inc",
  "outText",
  "incText",
  "nav",
  "edge",
  "glow",
  "rooms",
  "store",
  "admin",
] as const;
type OptionalColor = (typeof THEME_OPTIONAL_COLORS)[number];

export const DEFAULT_THEME_ID = "zorva-red";

export const defaultTheme: Theme = {
  id: DEFAULT_THEME_ID,
  name: "الأحمر الملكي",
  accent: "#c8102e",
  accent2: "#ff6b81",
  bg: "#060406",
  panel: "#160a0e",
};

export function isValidTheme(value: unknown): value is Theme {
  if (typeof value !== "object" || value === null) return false;
  const theme = value as Record<keyof Theme, unknown>;
  const absentOr = (part: unknown, fits: (part: unknown) => boolean) => part == null || fits(part);
  return (
    isColor(theme.accent) &&
    isColor(theme.bg) &&
    isColor(theme.panel) &&
    absentOr(theme.accent2, isColor) &&
    THEME_OPTIONAL_COLORS.every((field) => absentOr(theme[field], isColor)) &&
    absentOr(theme.scheme, (scheme) => scheme === "dark" || scheme === "light") &&
    absentOr(theme.style, (style) => style === "calm" || style === "lux") &&
    absentOr(theme.wall, (wall) => typeof wall === "string" && /^[a-z]\d{2,3}$/.test(wall))
  );
}

/**
 * The theme of the first paint, from the one stored whole on the device. The catalogue loads later; its
 * `resolveTheme` then brings the colours up to date.
 */
export const startTheme = (stored: unknown): Theme => (isValidTheme(stored) ? stored : defaultTheme);
