/*
 * Gives the staff their tools for accounts: roles, renaming, bans and a summary of one account. A
 * ban lives in three places that have to agree: the text in `account.banned`, the history in
 * `bans`, and the end in `banEnds` if it has one. `ban` writes all three, while `lift`, called by
 * hand or by `due`, clears the first and the last and leaves the history. Role changes likewise
 * keep the account, its staff identity and the staff address list in step.
 */
import { createHash } from "node:crypto";
import type { InsightsAnswer } from "../../../../src/admin/panel/accounts/AccountInsights";
import type { AccountRole } from "../../../../src/core/records";
import { type Call, type Endpoints, refuse, type Sentence } from "../../call";
import type { Family, Town } from "../../families";
import { accountOf, friendsOf, touchable } from "../../people";
import { idOf } from "../../seed/people";
import { DAY_MS, HOUR_MS } from "../../spans";
import { behind, forbid, grantableRoles, log, may, mayTouch, setEntryRole, staffEmails } from "../../staff";
import { type Account, records, type State } from "../../state";
import { reports } from "../reports";
import { setStaffRoles } from "./roles";

interface Ban {
  /**
   * As the staff wrote it, so it may be empty; the account itself then shows a standard sentence
   * instead.
   */
  reason: string;
  /** what it holds for: "account", "device", "ip" or "all" */
  kind: string;
}

/** Every ban that an account has had, the latest first. */
export const bans = records<Account, Ban[]>(() => []);
/** by account, when its ban is over; those that are missing are for good */
const banEnds = records<State, Map<string, number>>(() => new Map());

/**
 * Adds to the history only and sets no end, so `due` has nothing to lift here.
 */
export function seed({ state }: Town): void {
  bans(accountOf(state, idOf("samer"))).push({ reason: "إزعاج", kind: "account" });
}

/**
 * Bans for good have no entry in the map and so never come up here.
 */
export const due: Family["due"] = ({ state, now }) => {
  for (const [id, end] of banEnds(state)) if (end <= now()) lift(state, id);
};

/**
 * The account may have been deleted while its ban was running; the end is dropped all the same.
 */
function lift(state: State, id: string): void {
  banEnds(state).delete(id);
  const account = state.accounts.get(id);
  if (account) delete account.banned;
}

/** An invented one for each device: nobody here comes over a network. */
function addressOf(device: string): string {
  // Hashing gives a device the same address at each call without storing one. 2001:db8::/32 is the
  // range reserved for documentation, so it belongs to no real host.
  const hex = createHash("sha256").update(device).digest("hex");
  return `2001:db8:${hex.slice(0, 4)}:${hex.slice(4, 8)}::1`;
}

const sharesDevice = (one: Account, other: Account) =>
  one !== other && one.devices.some(({ id }) => other.devices.some((device) => device.id === id));

interface BanWish {
  /**
   * "account" reaches this account alone; any other value also takes in those that share a device
   * with it.
   */
  scope: string;
  /** 0: for good */
  hours: number;
  reason: string;
}

/**
 * Bans an account, with those on its devices where that is wanted, or makes its ban longer. It gives how many others it
 * reached.
 */
export function ban(call: Call, account: Account, { scope, hours, reason }: BanWish): number {
  const { state, now } = call.desk;
  // With 24 hours the end is a day from now; with 0 it is infinity, which is later than any timed
  // end.
  const end = hours > 0 ? now() + hours * HOUR_MS : Number.POSITIVE_INFINITY;
  // True if the new ban would outlast the present one: 2 hours left give way to 24, but not the
  // reverse. A ban for good has no stored end, so `end` is compared with itself and the answer is
  // false.
  const isFreeBefore = ({ id, banned }: Account) => !banned || (banEnds(state).get(id) ?? end) < end;
  // Comes before anything is written, so a refusal leaves the other accounts untouched too.
  if (!isFreeBefore(account)) refuse(409, "هذا الحساب محظور لهذه المدة أو أطول.", "decided");
  const others = scope === "account" ? [] : [...state.accounts.values()].filter((one) => sharesDevice(account, one));
  // Accounts that the caller may not touch, or that are banned for as long already, are passed
  // over without an error.
  const reached = others.filter((other) => mayTouch(call, other) && isFreeBefore(other));
  for (const one of [account, ...reached]) {
    one.banned = reason.trim() || "أوقفت الإدارة هذا الحساب.";
    bans(one).unshift({ reason: reason.trim(), kind: scope });
    // Needed when a timed ban becomes one for good: the old end would otherwise let `due` lift it.
    banEnds(state).delete(one.id);
    if (hours > 0) banEnds(state).set(one.id, end);
  }
  log(call, "ban", `@${account.username}`);
  return reached.length;
}

/** The role that each rank is seen by. */
const WORN: Partial<Record<AccountRole, string>> = {
  director: "senior_management",
  deputy: "deputy",
  admin: "admin",
  moderator: "general_supervisor",
  support_lead: "support_lead",
  support: "support",
};

/**
 * Gives an account its role, and its address the rights that come with it. What it had by its former rank is gone; a
 * member has none left.
 */
export function setRole(state: State, account: Account, role: AccountRole): void {
  // Reads the former rank, so it has to run before `account.role` changes. A moderator with
  // "general_supervisor" and one more role who becomes an admin keeps the other one and gets
  // "admin".
  const others = account.staffIdentity?.roles.map(({ id }) => id).filter((id) => id !== WORN[account.role]) ?? [];
  setStaffRoles({ state }, account, role === "member" ? [] : [...others, WORN[role] ?? ""]);
  account.role = role;
  const emails = staffEmails(state);
  const index = emails.findIndex(({ email }) => email === account.email);
  const entry = emails[index];
  // Without an entry the index is -1, and splice would count from the end: the 0 keeps it from
  // removing somebody else's entry.
  if (role === "member") emails.splice(index, entry ? 1 : 0);
  else if (entry) setEntryRole(entry, role);
  else emails.push({ email: account.email, role, fixed: false, perms: new Set() });
}

/** What GET `/admin-insights` tells of one account. */
export function accountInsights(call: Call): InsightsAnswer {
  // Checked here because this function isn't wrapped in `behind` as the endpoints below are.
  if (!may(call, "accounts")) forbid();
  const { state, now } = call.desk;
  const account = accountOf(state, call.text("user"));
  const { id, role, createdAt, seenAt, countryCode, devices } = account;
  // Goes by sender alone, so messages that were erased but keep their place in the chat count as
  // well.
  const sent = [...state.chats.values()].flatMap(({ messages }) => messages.filter(({ sender }) => sender === id));
  // A `seenAt` ahead of the clock is shown as now. The devices are copied before sorting, since
  // sort would reorder the account's own list.
  return {
    user: { role, created_at: createdAt, seen_at: Math.min(seenAt, now()), country: countryCode },
    stats: {
      messages: sent.length,
      messages7d: sent.filter(({ created_at }) => now() - created_at < 7 * DAY_MS).length,
      // The games keep their scores on the phone here.
      matches: 0,
      friends: friendsOf(state, id).length,
      reportsAgainst: reports(state).filter(({ against }) => against === id).length,
      reportsBy: reports(state).filter(({ by }) => by === id).length,
    },
    sameDevice: [...state.accounts.values()]
      .filter((other) => sharesDevice(account, other))
      .map(({ name, username }) => ({ name, username })),
    bans: bans(account),
    devices: [...devices]
      .sort((one, other) => other.seenAt - one.seenAt)
      .map((device) => ({ ip_plain: addressOf(device.id) })),
  };
}

export const endpoints: Endpoints = {
  ...behind("accounts", {
    "POST /admin role": (call) => {
      // The cast checks nothing; an unknown role is stopped by the comparison with the grantable
      // ones.
      const role = call.text("role") as AccountRole;
      const account = touchable(call);
      if (!grantableRoles(call).includes(role)) forbid();
      setRole(call.desk.state, account, role);
      log(call, "role", `@${account.username}: ${role}`);
    },
  }),
  ...behind("accounts.rename", {
    "POST /admin rename-user": (call) => {
      const account = touchable(call);
      const name = call.text("name").trim();
      if (name.length < 2 || name.length > 40) refuse(400, "اكتب اسماً من حرفين على الأقل.", "bad-name");
      account.name = name;
      return { name };
    },
  }),
  ...behind("accounts.restrict", {
    "POST /admin active": (call) => {
      const account = touchable(call);
      // This action only lifts bans; imposing one goes through "ban-user", which needs a scope, a
      // length and a reason.
      if (call.field("active") !== true) return refuse(400, "خيار غير معروف.");
      lift(call.desk.state, account.id);
      log(call, "unban", `@${account.username}`);
    },
    "POST /admin ban-user": (call) => {
      const { text, number } = call;
      const account = touchable(call);
      // Who is banned isn't offered there: the page is older than a colleague's decision.
      if (account.banned) refuse(409, "هذا الحساب محظور من قبل.", "decided");
      // The account is known to be free by now, so `ban` can't refuse it; others on its devices
      // may still have a shorter ban lengthened.
      const others = ban(call, account, {
        scope: text("scope"),
        hours: number("hours"),
        reason: text("reason"),
      });
      return others > 0 ? { note: "تم الحظر، ومعه الحسابات الأخرى على الجهاز نفسه." } : {};
    },
  }),
};

/**
 * Each entry starts with the exact Arabic text used above, then has it in English and Turkish; a
 * change to one needs the same change in the other.
 */
export const sentences: Sentence[] = [
  ["هذا الحساب محظور من قبل.", "This account is already banned.", "Bu hesap zaten engellendi."],
  [
    "هذا الحساب محظور لهذه المدة أو أطول.",
    "This account is already banned for that long or longer.",
    "Bu hesap zaten bu süre boyunca ya da daha uzun engelli.",
  ],
  ["أوقفت الإدارة هذا الحساب.", "The staff have suspended this account.", "Yönetim bu hesabı askıya aldı."],
  [
    "تم الحظر، ومعه الحسابات الأخرى على الجهاز نفسه.",
    "Blocked, with the other accounts on the same device.",
    "Aynı cihazdaki diğer hesaplarla birlikte engellendi.",
  ],
];
