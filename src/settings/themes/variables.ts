/*
 * Translates a theme into the style variables that `applyTheme` writes onto the root element. The
 * parts are spread in order and later ones win: `textAndSurfaces` may replace the grounds, and
 * `extras` may replace the line colour. Variables that don't apply are returned as `REMOVE` rather
 * than left out, because the root element still carries those of the theme before.
 */
import { contrastRatio, inkOn, isColor, mixColors } from "./colors";
import { SECTION_ACCENT_KEYS } from "./sections";
import type { Theme } from "./theme";

/** Style variables of the root element. "remove" takes one off: the style sheet asks which ones are there. */
export type ThemeVariables = Record<`--${string}`, string>;

export const REMOVE = "remove";

/** The plain light colours, for themes that bring none of their own. */
export const LIGHT_PALETTE: ThemeVariables = {
  "--surface2": "#f1f3f5",
  "--surface3": "#e4e7eb",
  "--text": "#111b21",
  "--muted": "#5b6b75",
  "--line": "#0000001a",
};

/** `light` draws a dark theme on light pages; a theme's own texts and bubbles then don't apply. */
export function themeVariables(theme: Theme, light = theme.scheme === "light"): ThemeVariables {
  // False when a dark theme is drawn on a light page, or a light one as dark.
  const ownScheme = light === (theme.scheme === "light");
  const accent2 = isColor(theme.accent2) ? theme.accent2 : theme.accent;
  return {
    "--accent": theme.accent,
    "--accent2": accent2,
    "--on-accent": inkOn(theme.accent),
    "--purple": theme.accent,
    "--purple2": accent2,
    "--bg": theme.bg,
    "--panel": theme.panel,
    "--surface": theme.panel,
    ...textAndSurfaces(theme, light, ownScheme),
    ...bubbles(theme, ownScheme),
    ...extras(theme),
  };
}

function textAndSurfaces(theme: Theme, light: boolean, ownScheme: boolean): ThemeVariables {
  const { bg, panel, text } = theme;
  // The dark grounds set by the caller are overridden here, since dark text follows.
  if (!ownScheme && light) return { ...LIGHT_PALETTE, "--bg": "#eef0f3", "--panel": "#ffffff", "--surface": "#ffffff" };
  // Without a text colour there is nothing to mix from, so a dark theme leaves these to the style
  // sheet.
  if (!ownScheme || !text) {
    if (light) return LIGHT_PALETTE;
    return { "--surface2": REMOVE, "--surface3": REMOVE, "--text": REMOVE, "--muted": REMOVE, "--line": REMOVE };
  }
  // Surfaces are the ground with a little text mixed in. The line is the text colour with an alpha
  // byte added: "1f" is 31 of 255, about 12%, and "17" is 23, about 9%.
  return {
    "--text": text,
    "--muted": theme.muted ?? mixColors(text, bg, 0.4),
    "--surface2": light ? mixColors(bg, text, 0.05) : mixColors(panel, text, 0.06),
    "--surface3": light ? mixColors(bg, text, 0.11) : mixColors(panel, text, 0.12),
    "--line": text + (light ? "1f" : "17"),
  };
}

function bubbles(theme: Theme, ownScheme: boolean): ThemeVariables {
  if (!ownScheme) return { "--t-out": REMOVE, "--t-in": REMOVE, "--t-out-ink": REMOVE, "--t-in-ink": REMOVE };
  // Keeps the theme's text where it reaches 4.5 on the bubble, else takes black or white. #101010
  // on #202020 reaches only about 1.2, so the ink becomes #ffffff.
  const ink = (fill?: string) => {
    if (!fill) return REMOVE;
    return theme.text && contrastRatio(theme.text, fill) >= 4.5 ? theme.text : inkOn(fill);
  };
  return {
    "--t-out": theme.out ?? REMOVE,
    "--t-in": theme.inc ?? REMOVE,
    "--t-out-ink": theme.outText ?? ink(theme.out),
    "--t-in-ink": theme.incText ?? ink(theme.inc),
  };
}

function extras(theme: Theme): ThemeVariables {
  const variables: ThemeVariables = {};
  for (const key of ["nav", "edge", "glow"] as const) variables[`--t-${key}`] = colorOrRemove(theme[key]);
  variables["--t-nav-ink"] = isColor(theme.nav) ? inkOn(theme.nav) : REMOVE;
  // Set only when there is an edge, so that the line chosen in `textAndSurfaces` survives
  // otherwise.
  if (isColor(theme.edge)) variables["--line"] = `color-mix(in srgb, ${theme.edge} 42%, transparent)`;
  for (const key of SECTION_ACCENT_KEYS) {
    const color = theme[key];
    variables[`--t-${key}`] = colorOrRemove(color);
    variables[`--t-${key}-ink`] = isColor(color) ? inkOn(color) : REMOVE;
  }
  return variables;
}

const colorOrRemove = (color?: string) => (isColor(color) ? color : REMOVE);
