/*
 * Decides which theme shows and keeps the user's choice on the device. A season's theme goes
 * before the one from the remote config, and that one before the user's own. A change of the
 * choice or of the remote theme applies the result anew; the season is not watched, so its owner
 * has to call `showAgain`.
 */
import { adminTheme, remoteAppConfig } from "../core/remoteConfig";
import { createStore, watch } from "../core/store";
import { applyTheme } from "../settings/themes/apply";
import { defaultTheme, startTheme as readKeptTheme, type Theme } from "../settings/themes/theme";

const THEME_KEY = "zorva2.theme.v3";
const FIRST_RUN_KEY = "zorva2.skin.red";

/** The theme that the user chose; another may show while the staff or the season sets one. */
export const chosenTheme = createStore<Theme>(readTheme());

export function followTheme(seasonTheme: () => Theme | undefined, notify: (text: string) => void) {
  const show = () => applyTheme(seasonTheme() ?? adminTheme(remoteAppConfig.get()) ?? chosenTheme.get());
  const undos = [
    watch(
      chosenTheme,
      (theme) => theme,
      (theme) => {
        // Shown before it is stored, so that a refused write costs the user no more than the
        // memory of it.
        show();
        try {
          localStorage.setItem(THEME_KEY, JSON.stringify(theme));
        } catch {
          notify("لم يُحفظ الثيم على الجهاز.");
        }
      },
    ),
    watch(remoteAppConfig, (config) => JSON.stringify(config.theme), show),
  ];
  return { showAgain: show, end: () => undos.forEach((undo) => void undo()) };
}

function readTheme(): Theme {
  try {
    // A kept theme counts from the second run on: the first one sets the mark and takes the
    // default, even if a theme is already stored. Text that is no JSON throws and ends at the
    // default too.
    if (localStorage.getItem(FIRST_RUN_KEY))
      return readKeptTheme(JSON.parse(localStorage.getItem(THEME_KEY) ?? "null"));
    localStorage.setItem(FIRST_RUN_KEY, "1");
  } catch {
    // Without storage every run is a first one.
  }
  return defaultTheme;
}
