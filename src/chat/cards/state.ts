/*
 * Builds the live shares and link lookups that the chat's cards use, once for the module, from the
 * app's clocks, server access and storage.
 */
import { api, device, whileSignedIn } from "../../core/app";
import { serverClock } from "../../state/app";
import { sendQueue } from "../app";
import { createLinkLookups } from "./links";
import { createLiveShares } from "./liveShares";
import { watchPlace } from "./watchPlace";

export const { isFromHere, startLiveShare, stopLiveShare, isStopped, isLiveSharing, onLiveShareEnd } = createLiveShares(
  {
    clock: serverClock,
    api,
    storage: device.storage,
    whileSignedIn,
    hasSent: (id) => sendQueue.confirmed().has(id),
    watchPlace,
  },
);

const links = createLinkLookups({ clock: device.clock, api });
export const { fetchLinkMeta } = links;
// Hands forget back instead of calling it here.
whileSignedIn(() => links.forget);
