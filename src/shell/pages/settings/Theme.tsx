import { useStore } from "../../../core/store";
import { ThemeGallery } from "../../../settings/gallery/ThemeGallery";
import { AppearanceSettings } from "../../../settings/pages/AppearanceSettings";
import { notify } from "../../app";
import { chosenTheme } from "../../../settings/themes/chosen";

export function Theme() {
  const theme = useStore(chosenTheme);
  return (
    <>
      <AppearanceSettings theme={theme} onTheme={chosenTheme.set} />
      <ThemeGallery theme={theme} onTheme={chosenTheme.set} onNotify={notify} />
    </>
  );
}
