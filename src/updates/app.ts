import { api, cached, device, whileSignedIn } from "../core/app";
import { createStore } from "../core/store";
import { shareInvite } from "../people/codes/invite";
import { notify } from "../state/app";
import { appHosts } from "../state/place/links";
import { createChannels } from "./channels/createChannels";
import type { StatusDraft } from "./statuses/draft";
import { createStatusFeed } from "./statuses/feed";

// Kept between two visits to the page, so that it opens with what was there.

export const statusFeed = createStatusFeed({ api });
export const channels = createChannels({
  device,
  server: { api, cached },
  hosts: appHosts,
  share: shareInvite,
  notify,
});

/** A touch beside its dialog closes that: what was written is there at the next opening. */
export const statusDraft = createStore<StatusDraft | undefined>(undefined);

whileSignedIn(statusFeed.start);
whileSignedIn(() => () => statusDraft.set(undefined));
whileSignedIn(channels.start);
