/*
 * Builds the main answer of the admin panel from accounts, chats, settings and the staff log, cut
 * to what the caller's rights allow. A missing right gives an empty list or a false flag instead
 * of a refusal, while the summary counts depend on no right. The endpoints turn away callers who
 * have no right at all. GET /admin goes through desk.overview, so that what other sections add is
 * part of the answer.
 */
import type { AdminOverview, AdminSetting } from "../../../../src/state/fresh/overview";
import { Bytes, type Endpoints, type OpenEndpoints, type Sentence } from "../../call";
import type { Family } from "../../families";
import { ABOUT_MS } from "../../people";
import { forbid, grantableRoles, rightsOf, staffEmails, staffLog } from "../../staff";
import type { State } from "../../state";

// What the panel shows beyond what its sections know themselves: those add their own in an `overview`.

const LONGEST_LOG = 200;

export const overview: Family["overview"] = ({ desk, me }): AdminOverview => {
  const { state } = desk;
  // The panel's queue names come from these rights: "safety.reports" becomes "reports", and a
  // right without the prefix maps to an empty array, which flatMap drops.
  const may = rightsOf({ desk, me });
  const accounts = [...state.accounts.values()];
  // Without "team" this stays empty, which empties both staffPerms and adminEmails below.
  const emails = may.has("team") ? staffEmails(state) : [];
  const isOnline = (seenAt: number) => desk.now() - seenAt < ABOUT_MS;
  return {
    capabilities: {
      recovery: may.has("recovery"),
      safetyQueues: [...may].flatMap((right) => (right.startsWith("safety.") ? right.slice("safety.".length) : [])),
      staffRolesV2: may.has("team"),
      devAgent: may.has("devAgent"),
      grantRoles: grantableRoles({ desk, me }),
      access: {
        legacy: may.has("operations") && may.has("moderation"),
        accounts: { read: may.has("accounts"), restrict: may.has("accounts.restrict") },
        names: { edit: may.has("accounts.rename") },
        operations: { read: may.has("operations"), manage: may.has("control") },
        tickets: { read: may.has("tickets") },
      },
    },
    summary: {
      users: accounts.length,
      groups: [...state.chats.values()].filter(({ scope }) => scope === "group").length,
      online: accounts.filter(({ seenAt }) => isOnline(seenAt)).length,
    },
    users: !may.has("accounts")
      ? []
      : accounts.map(({ id, name, username, email, role, banned, seenAt }) => ({
          id,
          name,
          username,
          email,
          role,
          active: !banned,
          // People who are always about were seen just now, in steps: a poll without news shall bring none.
          seen_at: Math.min(seenAt, desk.now() - (desk.now() % ABOUT_MS)),
        })),
    settings: may.has("control") ? settingsOf(state) : [],
    staffPerms: emails.map(({ email, perms }) => ({ email, perms: [...perms].join(",") })),
    adminEmails: emails.map(({ email, role, fixed }) => ({ email, role, fixed })),
    audit: may.has("log") ? staffLog(state).slice(0, LONGEST_LOG) : [],
  };
};

/**
 * Each value is turned into JSON by itself, so the reader has to parse it once more after parsing
 * the answer. The app settings travel under the key "appconfig".
 */
function settingsOf({ settings: { maintenance, app, restart } }: State): AdminSetting[] {
  // Spreading false adds nothing, so a restart count of 0 leaves the entry out, while 3 gives {
  // restart: { epoch: 3 } }.
  const all = { maintenance, appconfig: app, ...(restart > 0 && { restart: { epoch: restart } }) };
  return Object.entries(all).map(([key, value]) => ({ key, value: JSON.stringify(value) }));
}

/**
 * One right of whatever kind is enough to get in; the overview then decides part by part.
 */
export const endpoints: Endpoints = {
  "GET /admin": ({ desk, me }) => (rightsOf({ desk, me }).size > 0 ? desk.overview(me) : forbid()),

  "POST /admin-session": ({ desk, me }) => {
    // Answers nothing on success: that the call isn't refused is the whole message.
    if (rightsOf({ desk, me }).size === 0) forbid();
  },
};

const PAGE = `<!doctype html>
<html lang="ar" dir="rtl">
<meta charset="utf-8">
<meta name="viewport" content="width=device-width, initial-scale=1">
<title>ZORVA</title>
<body style="font: 18px sans-serif; padding: 24px">
<h1>لوحة الموقع الكاملة</h1>
<p>هنا يفتح الخادم الحقيقي موقع الإدارة.</p>
<p><a href="/">العودة إلى التطبيق</a></p>
`;

/**
 * Takes no notice of who asks, and gives the same fixed page each time.
 */
export const openEndpoints: OpenEndpoints = {
  "GET /site/admin": () => new Bytes(PAGE, "text/html; charset=utf-8"),
};

export const sentences: Sentence[] = [
  ["ليست لديك صلاحية لهذا.", "You don't have the right to do this.", "Bunun için yetkin yok."],
];
