import { api, device, whileSignedIn } from "../../core/app";
import { watch } from "../../core/store";
import { fresh } from "../../state/app";
import { createBadges } from "./store";

// The app's own badges, made once: there for whoever is signed in, while the server has them switched on.

const badges = createBadges({ api, clock: device.clock });
export const { badgeTypes, badgeHolderIds, rememberBadgeHolders, clearBadgeHolders, loadBadgeTypes } = badges;

whileSignedIn(badges.startBadges);
watch(fresh, ({ config }) => config?.features?.badges === true, badges.setBadgesEnabled);
device.events.listen("live-state", (connected) => connected && badges.askForMissing());
