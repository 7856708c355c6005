import type { CSSProperties } from "react";
import type { Theme } from "../themes/theme";
import { REMOVE, type ThemeVariables, themeVariables } from "../themes/variables";

/** What a dark and a light page write with when the theme says nothing. */
const PLAIN_TEXT = {
  dark: { "--text": "#ffffff", "--muted": "#b4b0b8" },
  light: { "--text": "#111b21", "--muted": "#5b6b75" },
};

/** The style variables of an element that shows a theme whatever the page's own is. */
export function themeVars(theme: Theme, light = theme.scheme === "light"): ThemeVariables {
  const variables = Object.entries(themeVariables(theme, light)).filter(([, value]) => value !== REMOVE);
  const vars: ThemeVariables = Object.fromEntries(variables);
  return {
    ...(!vars["--text"] && PLAIN_TEXT[light ? "light" : "dark"]),
    ...vars,
    ...(theme.out && { "--tp-out": theme.out }),
    ...(theme.inc && { "--tp-in": theme.inc }),
  };
}

/** To spread on an element of the class "zv-themed". */
export const themedProps = (theme: Theme, light = theme.scheme === "light") => ({
  "data-mode": light ? "light" : "dark",
  style: themeVars(theme, light) as CSSProperties,
});
