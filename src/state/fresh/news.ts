import { useStore } from "../../core/store";
import { fresh } from "../app";
import type { FreshView } from "./fresh";

export interface News {
  requests: number;
  dm: number;
  group: number;
  channel: number;
  total: number;
}

function newsOf({ social, dashboard }: Pick<FreshView, "social" | "dashboard">): News {
  const requests = social.requests.length;
  const { dm = 0, group = 0, channel = 0 } = dashboard?.unread ?? {};
  return { requests, dm, group, channel, total: requests + dm + group + channel };
}

/** What waits for the user: friend requests and everything unread. */
export const useNews = () => useStore(fresh, newsOf);
