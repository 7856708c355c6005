import { Suspense, useEffect, useState } from "react";
import { useStore } from "../../core/store";
import { languageBase } from "../../settings/language/language";
import { place } from "../../state/app";
import { ErrorBoundary } from "../../ui/ErrorBoundary";
import { ZorvaStudio } from "../screens";
import { useMaintenance } from "./Maintenance";
import { OpeningSection } from "./PageArea";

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
    <div className="v2-main-flow">
      <Suspense fallback={isShown ? <OpeningSection /> : null}>
        <ErrorBoundary scope="tab:studio" variant="inline" onHome={() => place.go("home")}>
          <ZorvaStudio lang={languageBase()} isShown={isShown} onBack={leave} />
        </ErrorBoundary>
      </Suspense>
    </div>
  );
}
