import type { AccountRole } from "../../src/core/records";
import { type Call, type Endpoints, refuse } from "./call";
import { type Account, records, type State } from "./state";

// Who of the staff may do what. Every endpoint of theirs stands behind a right.

export const RIGHTS = [
  "operations",
  "moderation",
  "tickets",
  /** those of people who are banned */
  "tickets.banned",
  /** gives tickets out and takes part in all of them */
  "tickets.assign",
  "safety.security",
  "safety.reports",
  "safety.staff",
  "safety.appeals",
  /** everybody's name, address and role */
  "accounts",
  "accounts.restrict",
  "accounts.rename",
  "recovery",
  "badges",
  "team",
  /** a deputy gives roles only with it */
  "roles",
  /** what reaches every phone: the app's settings, maintenance, emergency */
  "control",
  "releases",
  "log",
  "lab",
  /** the modes of the app's sections, and who tries them */
  "sections",
  "market",
  "bots",
  /** the credentials of outside services */
  "secrets",
  "aiPlans",
  "devAgent",
] as const;
export type Right = (typeof RIGHTS)[number];

const MANAGER: readonly Right[] = [
  "operations",
  "moderation",
  "tickets",
  "tickets.banned",
  "tickets.assign",
  "accounts",
  "accounts.restrict",
  "badges",
  "team",
  "control",
  "releases",
  "log",
  "lab",
  "bots",
];

const BY_ROLE: Record<AccountRole, readonly Right[]> = {
  owner: RIGHTS,
  director: MANAGER,
  deputy: MANAGER,
  admin: MANAGER,
  moderator: ["operations", "moderation", "tickets", "tickets.assign"],
  support_lead: ["tickets", "tickets.assign"],
  support: ["tickets"],
  member: [],
};

/** What the owner and the managers add for one address. */
const BY_PERMISSION: Record<string, readonly Right[]> = {
  banned_tickets: ["tickets.banned"],
  account_recovery: ["recovery"],
  store_apps: ["market"],
  telegram_bots: ["bots"],
  finance: [],
  reports: ["safety.reports", "safety.appeals"],
  dev_agent: ["devAgent"],
  deputy_roles: ["roles"],
  deputy_sections: ["sections"],
};

/** Another role keeps what an address was given, but for what only deputies can have. */
export function setEntryRole(entry: StaffEmail, role: AccountRole): void {
  entry.role = role;
  if (role !== "deputy") for (const name of [...entry.perms]) if (name.startsWith("deputy_")) entry.perms.delete(name);
}

export const isPermission = (name: string): boolean => Object.hasOwn(BY_PERMISSION, name);

export interface StaffEmail {
  email: string;
  role: AccountRole;
  /** the owner's first address */
  fixed: boolean;
  perms: Set<string>;
}

/** The addresses that somebody may work with. */
export const staffEmails = records<State, StaffEmail[]>(({ accounts }) =>
  [...accounts.values()]
    .filter(({ role }) => role !== "member")
    .map(({ email, role }) => ({ email, role, fixed: role === "owner", perms: new Set() })),
);

export interface StaffRoleRecord {
  id: string;
  label?: string;
  icon?: string;
  color?: string;
  order: number;
  permissions: Right[];
  revision: number;
}

const role = (id: string, order: number, ...permissions: Right[]): StaffRoleRecord => ({
  id,
  order,
  permissions,
  revision: 1,
});

/** The roles that a person has beside their rank, several at once. Who has which stands in the `staffIdentity`. */
export const staffRoles = records<State, StaffRoleRecord[]>(() => [
  role("owner", 100, ...RIGHTS),
  role("senior_management", 90, "operations", "moderation", "tickets", "tickets.assign", "accounts", "log"),
  role("deputy", 85),
  role("admin", 80, "operations", "moderation", "tickets", "tickets.assign", "accounts"),
  role("general_supervisor", 70, "operations", "moderation", "tickets", "tickets.assign"),
  role("security_investigator", 60, "safety.security"),
  role("safety_supervisor", 50, "safety.security", "safety.reports", "safety.staff"),
  role("report_reviewer", 40, "safety.reports", "moderation"),
  role("appeal_reviewer", 30, "safety.appeals"),
  role("support_lead", 20, "tickets", "tickets.assign"),
  role("support", 10, "tickets"),
]);

/** By role, when it ends; those that are missing are for good. */
export const roleEnds = records<Account, Map<string, number>>(() => new Map());

type Asking = Pick<Call, "desk" | "me">;

export function rightsOf({ desk, me }: Asking): Set<Right> {
  const ends = roleEnds(me);
  const held = me.staffIdentity?.roles.filter(({ id }) => (ends.get(id) ?? Number.POSITIVE_INFINITY) > desk.now());
  const roles = staffRoles(desk.state).filter(({ id }) => id !== "owner" && held?.some((role) => role.id === id));
  const perms = staffEmails(desk.state).find(({ email }) => email === me.email)?.perms ?? [];
  return new Set([
    ...BY_ROLE[me.role],
    ...[...perms].flatMap((name) => BY_PERMISSION[name] ?? []),
    ...roles.flatMap(({ permissions }) => permissions),
  ]);
}

export const may = (call: Asking, right: Right): boolean => rightsOf(call).has(right);

export const forbid = (): never => refuse(403, "ليست لديك صلاحية لهذا.", "forbidden");

/** The endpoints of those who have one of the rights. */
export const behind = (rights: Right | readonly Right[], endpoints: Endpoints): Endpoints =>
  Object.fromEntries(
    Object.entries(endpoints).map(([name, answer]) => [
      name,
      (call: Call) => ([rights].flat().some((right) => may(call, right as Right)) ? answer(call) : forbid()),
    ]),
  );

const RANKS: readonly AccountRole[] = ["director", "deputy", "admin", "moderator", "support_lead", "support", "member"];

/** The roles that one may give, and so take away. */
export function grantableRoles(call: Asking): AccountRole[] {
  const { role } = call.me;
  if (role === "owner") return [...RANKS];
  if (role === "director") return RANKS.slice(RANKS.indexOf("admin"));
  return role === "admin" || (role === "deputy" && may(call, "roles")) ? RANKS.slice(RANKS.indexOf("moderator")) : [];
}

/** Nobody touches themselves, or who stands as high. */
export const mayTouch = (call: Asking, { id, role }: Account): boolean =>
  id !== call.me.id && (role === "member" || grantableRoles(call).includes(role));

interface LogEntry {
  id: string;
  action: string;
  actor: string;
  detail: string;
  created_at: number;
}

/** What the staff did, the latest first. */
export const staffLog = records<State, LogEntry[]>(() => []);

export function log({ desk, me }: Asking, action: string, detail = ""): void {
  staffLog(desk.state).unshift({ id: desk.newId(), action, actor: me.id, detail, created_at: desk.now() });
}
