import { memo, type ReactNode, Suspense, useEffect } from "react";
import { accentSectionFor } from "../../settings/themes/sections";
import { place } from "../../state/app";
import type { PageId } from "../../state/place/place";
import { ErrorBoundary } from "../../ui/ErrorBoundary";
import { LoadingIndicator } from "../../ui/states";
import { renderPage } from "../pages/PageContent";

let isFirst = true;

/** One page inside its own safety net: what fails here leaves the bars standing. The last one rests while the next is made. */
export const PageArea = memo(function PageArea({ page }: { page: PageId }) {
  useEffect(() => {
    // The first page stands at its top, and to scroll there would lay it out twice.
    if (!isFirst) window.scrollTo({ top: 0, behavior: "instant" });
    isFirst = false;
  }, []);
  return (
    <Suspense fallback={<OpeningSection />}>
      <ErrorBoundary scope={`tab:${page}`} variant="inline" onHome={() => place.go("home")}>
        <div className="v2-sect" data-sect={accentSectionFor(page)}>
          {renderPage(page)}
        </div>
      </ErrorBoundary>
    </Suspense>
  );
});

interface KeptPageProps {
  page: PageId;
  isShown: boolean;
  children: ReactNode;
}

/** A page that goes on behind the others. What fails in it is told in its own place, and tried again there. */
export function KeptPage({ page, isShown, children }: KeptPageProps) {
  return (
    <div className="v2-main-flow">
      <Suspense fallback={isShown ? <OpeningSection /> : null}>
        <ErrorBoundary
          scope={`tab:${page}`}
          variant="inline"
          about={isShown}
          instead={isShown ? undefined : null}
          onHome={() => place.go("home")}
        >
          {children}
        </ErrorBoundary>
      </Suspense>
    </div>
  );
}

function OpeningSection() {
  return (
    <section className="v2-card">
      <LoadingIndicator label="جارٍ فتح القسم…" />
    </section>
  );
}
