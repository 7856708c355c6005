/*
 * Shows the appearance settings above the theme gallery, both fed by the one `chosenTheme` store.
 * Each gets the same value and the same setter, so a pick in either redraws both. `set` is handed
 * over detached from the store, so it must work without `this`.
 */
import { useStore } from "../../../core/store";
import { chosenTheme } from "../../../settings/chosenTheme";
import { ThemeGallery } from "../../../settings/gallery/ThemeGallery";
import { AppearanceSettings } from "../../../settings/pages/AppearanceSettings";
import { notify } from "../../../state/app";

export function Theme() {
  const theme = useStore(chosenTheme);
  return (
    <>
      <AppearanceSettings theme={theme} onTheme={chosenTheme.set} />
      <ThemeGallery theme={theme} onTheme={chosenTheme.set} onNotify={notify} />
    </>
  );
}
