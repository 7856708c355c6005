import { api, whileSignedIn } from "../core/app";
import { createStatusFeed } from "./statuses/feed";

// Kept between two visits to the page, so that it opens with what was there.

export const statusFeed = createStatusFeed({ api });

whileSignedIn(statusFeed.start);
