import { emit } from "../../core/events";
import type { Theme } from "./theme";
import { REMOVE, themeVariables } from "./variables";

let applied: Theme | undefined;

export const appliedThemeIsLight = (): boolean => applied?.scheme === "light";

/** Tells whoever follows the page's colours, such as the phone's system bars. */
export const announceLook = (): void => void emit("look");

/** Writes a theme onto the root element. A dark theme follows a light page, a light theme makes the page light. */
export function applyTheme(theme: Theme): void {
  const wasLight = appliedThemeIsLight();
  applied = theme;
  // The preferences answer at once by setting the page's mode, which is read below.
  if (appliedThemeIsLight() !== wasLight) emit("scheme");

  const root = document.documentElement;
  const themeIsLight = theme.scheme === "light";
  const light = themeIsLight || root.dataset.mode === "light";
  for (const [name, value] of Object.entries(themeVariables(theme, light))) {
    if (value === REMOVE) root.style.removeProperty(name);
    else root.style.setProperty(name, value);
  }
  root.dataset.theme = theme.id;
  root.dataset.style = theme.style === "calm" ? "calm" : "lux";
  root.toggleAttribute("data-t-ink", Boolean(theme.out) && light === themeIsLight);
  announceLook();
}

export function reapplyTheme(): void {
  if (applied) applyTheme(applied);
}
