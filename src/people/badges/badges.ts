import { api, device } from "../../core/app";
import { createBadges } from "./store";

// The app's own badges, made once.

export const {
  badgeTypes,
  badgeHolderIds,
  rememberBadgeHolders,
  clearBadgeHolders,
  loadBadgeTypes,
  setBadgesEnabled,
  startBadges,
} = createBadges({ api, clock: device.clock });
