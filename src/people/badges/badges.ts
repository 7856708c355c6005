import { api, device } from "../../core/app";
import type { Undo } from "../../core/events";
import { watch } from "../../core/store";
import { account, fresh } from "../../state/app";
import { createBadges } from "./store";

// The app's own badges, made once.

const badges = createBadges({ api, clock: device.clock });
export const { badgeTypes, badgeHolderIds, rememberBadgeHolders, clearBadgeHolders, loadBadgeTypes } = badges;

/** Keeps the badges for whoever is signed in, while the server has them switched on. */
export function followBadges(): Undo {
  let forget: Undo | undefined;
  const undos = [
    watch(
      account,
      ({ user, signedIn }) => (signedIn ? user.id : ""),
      (id) => {
        forget?.();
        forget = id ? badges.startBadges() : undefined;
      },
    ),
    watch(fresh, ({ config }) => config?.features?.badges === true, badges.setBadgesEnabled),
    device.events.listen("live-state", (connected) => connected && badges.askForMissing()),
  ];
  return () => {
    for (const undo of undos) undo();
    forget?.();
  };
}
