import { api, cached, device, whileSignedIn } from "../core/app";
import { shareInvite } from "../settings/permissions/invite";
import { appHosts } from "../state/place/links";
import { createChannels } from "./channels/channels";
import { createStatusFeed } from "./statuses/feed";

// Kept between two visits to the page, so that it opens with what was there.

export const statusFeed = createStatusFeed({ api });
export const channels = createChannels({ device, server: { api, cached }, hosts: appHosts, share: shareInvite });

whileSignedIn(statusFeed.start);
whileSignedIn(channels.start);
