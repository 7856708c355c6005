/*
 * Sums up what waits for the user from the shared `fresh` store: friend requests and the unread
 * counts by kind.
 */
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
  const { dm = 0, group = 0, channel = 0 } = dashboard?.unread ?? {};
  const counts = { requests: social.requests.length, dm, group, channel };
  // `reduce` needs no start value because `counts` has four entries even when all are 0.
  return { ...counts, total: Object.values(counts).reduce((total, count) => total + count) };
}

/** What waits for the user: friend requests and everything unread. */
export const useNews = () => useStore(fresh, newsOf);
