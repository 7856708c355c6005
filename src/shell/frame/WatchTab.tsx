import { Suspense, useEffect } from "react";
import { useStore } from "../../core/store";
import { account, fresh, place } from "../../state/app";
import { ErrorBoundary } from "../../ui/ErrorBoundary";
import { arrivals } from "../app";
import { Watch } from "../screens";
import { OpeningSection } from "./PageArea";
import { patchWatch, watchLayer } from "./watchLayer";

/** Once opened, the watch tab stays mounted beside the current page, so that its small player keeps playing. */
export function WatchTab() {
  const active = useStore(place, ({ page }) => page === "watch");
  const { mounted, play, shared } = useStore(watchLayer);
  const profile = useStore(account, ({ user }) => user);
  const friends = useStore(fresh, ({ social }) => social.friends);
  const link = useStore(arrivals, ({ link }) => link);

  useEffect(() => {
    if (active) patchWatch({ mounted: true });
  }, [active]);

  if (!active && !mounted) return null;
  return (
    <div className="v2-main-flow">
      <Suspense fallback={active ? <OpeningSection /> : null}>
        <ErrorBoundary scope="tab:watch" variant="inline" onHome={() => place.go("home")}>
          <Watch
            profile={profile}
            linked
            active={active}
            onAccount={() => {}}
            invitation={link?.kind === "watch" ? link.value : undefined}
            onInvited={arrivals.dropWatch}
            shared={shared}
            onSharedHandled={() => patchWatch({ shared: undefined })}
            playLink={play}
            onPlayLinkHandled={() => patchWatch({ play: undefined })}
            friends={friends}
            onExpand={() => place.go("watch")}
            onIdle={() => patchWatch({ mounted: false })}
            onBack={() => place.openSettings()}
          />
        </ErrorBoundary>
      </Suspense>
    </div>
  );
}
