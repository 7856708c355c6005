import { Suspense } from "react";
import { BootSplash } from "../../ui/BootSplash";
import { lazyScreen } from "../../ui/lazy";

const JoinPage = lazyScreen<object>(() => import("./JoinPage").then((file) => file.JoinPage));

export const preloadOnboarding = JoinPage.preload;

/** What a signed-out person sees. Whoever is signed in never loads it. */
export function Onboarding() {
  return (
    <Suspense fallback={<BootSplash />}>
      <JoinPage />
    </Suspense>
  );
}
