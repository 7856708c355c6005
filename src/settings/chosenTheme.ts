import type { Undo } from "../core/events";
import { undoAll } from "../core/events";
import { adminTheme, remoteAppConfig } from "../core/remoteConfig";
import { tryLocalJson } from "../core/storage/localJson";
import { createStore, keepIfSame, watch } from "../core/store";
import { notify } from "../state/app";
import { LIBERATION_THEME, liberationSeason } from "./season/season";
import { applyTheme } from "./themes/apply";
import { defaultTheme, startTheme as readKeptTheme, type Theme } from "./themes/theme";

const THEME_KEY = "zorva2.theme.v3";
const FIRST_RUN_KEY = "zorva2.skin.red";

/** The theme that the user chose; another may show while the staff or the season sets one. */
export const chosenTheme = createStore<Theme>(readTheme());

export function followTheme(): Undo {
  const show = () => {
    const season = liberationSeason.get().active ? LIBERATION_THEME : undefined;
    applyTheme(season ?? adminTheme(remoteAppConfig.get()) ?? chosenTheme.get());
  };
  const undos = [
    watch(
      chosenTheme,
      (theme) => theme,
      (theme) => {
        show();
        if (!tryLocalJson(THEME_KEY, theme)) notify("لم يُحفظ الثيم على الجهاز.", "bad");
      },
    ),
    watch(remoteAppConfig, (config) => JSON.stringify(config.theme), show),
    watch(liberationSeason, ({ active }) => active, show),
  ];
  requestIdleCallback(() => void refreshTheme());
  return undoAll(undos);
}

/** The first paint takes the colours that were stored; a newer app may have given the theme better ones. */
async function refreshTheme(): Promise<void> {
  try {
    const { resolveTheme } = await import("./themes/catalog");
    chosenTheme.set((theme) => keepIfSame(theme, resolveTheme(theme)));
  } catch {
    // The stored colours stay until the next start.
  }
}

function readTheme(): Theme {
  try {
    if (localStorage.getItem(FIRST_RUN_KEY))
      return readKeptTheme(JSON.parse(localStorage.getItem(THEME_KEY) ?? "null"));
    localStorage.setItem(FIRST_RUN_KEY, "1");
  } catch {
    // Without storage every run is a first one.
  }
  return defaultTheme;
}
