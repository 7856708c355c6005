/*
 * Builds the record of a user's own theme under one fixed id that no catalogue row has, so
 * `resolveTheme` hands it back unchanged.
 */
import type { Theme } from "./theme";

export const CUSTOM_THEME_ID = "custom";
export const CUSTOM_THEME_NAME = "ثيمي";

/** The ready accents for a theme of one's own. */
export const CUSTOM_ACCENTS = [
  "#00a884",
  "#25d366",
  "#34b7f1",
  "#1d9bf0",
  "#3b82f6",
  "#6366f1",
  "#8b5cf6",
  "#a855f7",
  "#d946ef",
  "#ec4899",
  "#f43f5e",
  "#ef4444",
  "#9f1239",
  "#f97316",
  "#f59e0b",
  "#eab308",
  "#84cc16",
  "#14b8a6",
  "#06b6d4",
  "#78716c",
];

export function customTheme(
  accent: string,
  bg: string,
  panel: string,
  accent2?: string,
  extra: Partial<Theme> = {},
): Theme {
  // Empty values are dropped because `isValidTheme` accepts a missing colour but rejects "".
  const given = Object.entries({ accent2, ...extra }).filter(([, value]) => value != null && value !== "");
  return { id: CUSTOM_THEME_ID, name: CUSTOM_THEME_NAME, accent, bg, panel, ...Object.fromEntries(given) };
}
