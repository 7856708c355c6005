import { useEffect, useState } from "react";
import { useStore } from "../../core/store";
import { languageBase } from "../../settings/language/language";
import { place } from "../../state/app";
import { ZorvaStudio } from "../screens";
import { useMaintenance } from "./Maintenance";
import { KeptPage } from "./PageArea";

/** Once opened, the studio keeps its film whatever page or chat comes up, until one leaves it by its own way back. */
export function StudioTab() {
  const isPage = useStore(place, ({ page }) => page === "studio");
  const isShown = !useMaintenance("studio") && isPage;
  const [isOpen, setOpen] = useState(false);
  useEffect(() => {
    if (isShown) setOpen(true);
  }, [isShown]);
  const leave = () => {
    setOpen(false);
    place.go(place.get().returns.studio);
  };
  if (!isShown && !isOpen) return null;
  return (
    <KeptPage page="studio" isShown={isShown}>
      <ZorvaStudio lang={languageBase()} isShown={isShown} onBack={leave} />
    </KeptPage>
  );
}
