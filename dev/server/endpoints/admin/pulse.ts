/*
 * Counts the figures of the admin pulse: present activity, open work, the busiest senders of the
 * last seven days, and new accounts per day over two weeks. Nothing is stored here; each request
 * goes through the accounts, chats, calls, reports and tickets again. GET /admin-insights gives
 * the pulse to holders of "operations", or hands the call to accountInsights when a user is named.
 */
import type { PulseAnswer, StatsAnswer } from "../../../../src/admin/panel/pulse/AppPulse";
import type { Call, Endpoints } from "../../call";
import { ABOUT_MS } from "../../people";
import { DAY_MS, HOUR_MS } from "../../spans";
import { behind, forbid, may } from "../../staff";
import { placedCalls } from "../calls/placed";
import { reports } from "../reports";
import { tickets } from "../tickets/desk";
import { accountInsights, bans } from "./accounts";

/**
 * Days in the series, today included.
 */
const DAYS = 14;
const MOST_NAMED = 4;

/**
 * The day in UTC as YYYY-MM-DD, so it changes at midnight UTC whatever the server's time zone.
 */
const dayOf = (time: number) => new Date(time).toISOString().slice(0, 10);

/** The games are played without this server, so it knows of no matches. */
function pulse({ desk: { state, now } }: Call): PulseAnswer {
  const accounts = [...state.accounts.values()];
  const within = (ms: number, time: number) => now() - time < ms;
  // Split below by whether bans are listed for the account: with some it counts under activeBans,
  // with none under suspended, so the two add up to this list.
  const barred = accounts.filter(({ banned }) => banned);
  const sent = new Map<string, number>();
  let messages1h = 0;
  for (const { messages } of state.chats.values())
    for (let index = messages.length - 1; index >= 0; index--) {
      const { sender, created_at } = messages[index] ?? { sender: "", created_at: 0 };
      // Ends the walk through this chat, which relies on messages being in order of time. A
      // missing entry reads as time 0 and ends it as well.
      if (!within(7 * DAY_MS, created_at)) break;
      sent.set(sender, (sent.get(sender) ?? 0) + 1);
      // The hour lies inside the seven days, so nothing recent is missed by counting it in the
      // same loop.
      if (within(HOUR_MS, created_at)) messages1h++;
    }
  // newToday goes by the UTC date and active24h by a rolling day: at 01:00 UTC an account made two
  // hours ago is not new today.
  return {
    pulse: {
      online: accounts.filter(({ seenAt }) => within(ABOUT_MS, seenAt)).length,
      active24h: accounts.filter(({ seenAt }) => within(DAY_MS, seenAt)).length,
      newToday: accounts.filter(({ createdAt }) => dayOf(createdAt) === dayOf(now())).length,
      messages1h,
      calls24h: placedCalls(state).filter(({ placedAt }) => within(DAY_MS, placedAt)).length,
      openReports: reports(state).filter(({ isClosed }) => !isClosed).length,
      openTickets: tickets(state).filter(({ isDraft, status }) => !isDraft && status === "open").length,
      activeBans: barred.filter((account) => bans(account).length > 0).length,
      suspended: barred.filter((account) => bans(account).length === 0).length,
    },
    top: [...sent]
      .sort(([, one], [, other]) => other - one)
      .slice(0, MOST_NAMED)
      .map(([id, n]) => ({ name: state.accounts.get(id)?.name ?? "حساب محذوف", n })),
  };
}

export const endpoints: Endpoints = {
  "GET /admin-insights": (call) => {
    if (call.text("user")) return accountInsights(call);
    return may(call, "operations") ? pulse(call) : forbid();
  },
  ...behind("operations", {
    "GET /admin-stats": ({ desk: { state, now } }): StatsAnswer => {
      const counts = new Map<string, number>();
      // Fills in zeros from the oldest day on. A Map keeps the order of insertion, so the series
      // comes out sorted and shows days without signups.
      for (let ago = DAYS - 1; ago >= 0; ago--) counts.set(dayOf(now() - ago * DAY_MS), 0);
      for (const { createdAt } of state.accounts.values()) {
        const count = counts.get(dayOf(createdAt));
        // Undefined means a day outside the series. A plain truth test would also skip the days
        // that still stand at 0.
        if (count !== undefined) counts.set(dayOf(createdAt), count + 1);
      }
      return { series: { users: [...counts].map(([day, n]) => ({ day, n })) } };
    },
  }),
};
