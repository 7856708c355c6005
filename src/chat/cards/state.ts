import { api, device, whileSignedIn } from "../../core/app";
import { createLinkLookups } from "./links";
import { createLiveShares } from "./liveShares";
import { watchPlace } from "./watchPlace";

const { clock, storage } = device;

export const { startLiveShare, stopLiveShare, isStopped, isLiveSharing, onLiveShareEnd } = createLiveShares({
  clock,
  api,
  storage,
  whileSignedIn,
  watchPlace,
});

const links = createLinkLookups({ clock, api });
export const { fetchLinkMeta } = links;
whileSignedIn(() => links.forget);
