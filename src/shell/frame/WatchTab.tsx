/*
 * Joins the watch screen to the stores: the page store says whether it is shown, the watch layer
 * whether it stays mounted, and arrivals may bring an invitation. Shared content, a play link and
 * an invitation go down as props, and the callbacks take them out of their store once they are
 * handled.
 */
import { useEffect } from "react";
import { useStore } from "../../core/store";
import { account, fresh, place } from "../../state/app";
import { arrivals } from "../app";
import { Watch } from "../screens";
import { KeptPage } from "./PageArea";
import { patchWatch, watchLayer } from "./watchLayer";

/** Once opened, the watch tab stays mounted beside the current page, so that its small player keeps playing. */
export function WatchTab() {
  const active = useStore(place, ({ page }) => page === "watch");
  const { mounted, play, shared } = useStore(watchLayer);
  const profile = useStore(account, ({ user }) => user);
  const friends = useStore(fresh, ({ social }) => social.friends);
  const link = useStore(arrivals, ({ link }) => link);

  useEffect(() => {
    // Leaving the tab doesn't clear the flag. If onIdle clears it while the tab is active, the
    // screen stays until the person leaves, as the effect runs only when active changes.
    if (active) patchWatch({ mounted: true });
  }, [active]);

  // On the first opening mounted is still false here, because the effect runs after the render, so
  // active has to count too.
  if (!active && !mounted) return null;
  return (
    <KeptPage page="watch" isShown={active}>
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
    </KeptPage>
  );
}
