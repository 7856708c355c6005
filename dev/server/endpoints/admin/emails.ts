/*
 * Manages the staff as a list of email addresses, where an address can stand before anybody has an
 * account with it. If an account exists, its role is changed through `setRole`; otherwise only the
 * entry in the list changes. Extra permissions belong to the entry, and `setPermission` both sets
 * and logs them. Whoever calls must stand high enough, which `mayChange` and `byOwner` decide in
 * their different ways.
 */
import { isManager } from "../../../../src/core/people/roles";
import type { AccountRole } from "../../../../src/core/records";
import { type Call, type Endpoints, refuse, type Sentence } from "../../call";
import {
  behind,
  forbid,
  grantableRoles,
  isPermission,
  log,
  type StaffEmail,
  setEntryRole,
  staffEmails,
} from "../../staff";
import { setRole } from "./accounts";

// Who works for the app, by their address.

const EMAIL = /^[^\s@]+@[^\s@]+\.[^\s@]+$/;

/**
 * Entries are compared with this form exactly, and new ones are stored in it.
 */
const addressOf = ({ text }: Call) => text("email").trim().toLowerCase();

/**
 * The account's own address is lowered for the comparison, as it may be kept with capitals.
 */
const accountAt = ({ desk }: Call, email: string) =>
  [...desk.state.accounts.values()].find((account) => account.email.toLowerCase() === email);

function entryOf(call: Call): StaffEmail {
  const entry = staffEmails(call.desk.state).find(({ email }) => email === addressOf(call));
  return entry ?? refuse(404, "هذا البريد ليس في الفريق.", "not-found");
}

/** Nobody touches their own address, the owner's, or one that stands as high. */
const mayChange = (call: Call, { email, role, fixed }: StaffEmail) =>
  !fixed && email !== call.me.email && grantableRoles(call).includes(role);

function setPermission(call: Call, entry: StaffEmail, permission: string, isOn: boolean): void {
  if (isOn) entry.perms.add(permission);
  else entry.perms.delete(permission);
  // Two permissions are logged under other names: granting "account_recovery" is written as
  // "grant-recovery". The rest keep their own.
  const names: Record<string, string> = { account_recovery: "recovery", banned_tickets: "banned-tickets" };
  log(call, `${isOn ? "grant" : "revoke"}-${names[permission] ?? permission}`, entry.email);
}

function byOwner(call: Call): StaffEmail {
  // An unknown address ends in a 404 here, before the role is asked. A fixed entry is closed even
  // to the owner.
  const entry = entryOf(call);
  return call.me.role === "owner" && !entry.fixed ? entry : forbid();
}

export const endpoints: Endpoints = behind("team", {
  "POST /admin allow-email": (call) => {
    const emails = staffEmails(call.desk.state);
    const email = addressOf(call);
    const role = call.text("role") as AccountRole;
    const known = emails.find((entry) => entry.email === email);
    if (!EMAIL.test(email)) refuse(400, "اكتب بريداً صحيحاً.", "bad-email");
    // "member" isn't a staff role, so it can't be given here. A known entry must also pass
    // `mayChange`; otherwise adding an address again would be a way to lower somebody who stands
    // higher.
    if (role === "member" || !grantableRoles(call).includes(role) || (known && !mayChange(call, known))) forbid();
    const account = accountAt(call, email);
    // The account goes first. Only an address without one has its entry changed or added directly,
    // and a new entry starts without permissions.
    if (account) setRole(call.desk.state, account, role);
    else if (known) setEntryRole(known, role);
    else emails.push({ email, role, fixed: false, perms: new Set() });
    log(call, "allow-admin-email", email);
  },

  "POST /admin remove-email": (call) => {
    const emails = staffEmails(call.desk.state);
    const entry = entryOf(call);
    if (!mayChange(call, entry)) forbid();
    const account = accountAt(call, entry.email);
    // Somebody with an account becomes a plain member; an address without one is taken out of the
    // list itself.
    if (account) setRole(call.desk.state, account, "member");
    else emails.splice(emails.indexOf(entry), 1);
    log(call, "remove-admin-email", entry.email);
  },

  "POST /admin ticket-perms": (call) => {
    const entry = entryOf(call);
    // Only a manager may set this, and not for another manager.
    if (!isManager(call.me.role) || isManager(entry.role)) forbid();
    setPermission(call, entry, "banned_tickets", call.field("bannedTickets") === true);
  },

  "POST /admin recovery-perms": (call) =>
    setPermission(call, byOwner(call), "account_recovery", call.field("recovery") === true),

  "POST /admin store-perms": (call) => {
    const permission = call.text("perm");
    const entry = byOwner(call);
    const isForDeputies = permission.startsWith("deputy_");
    // Permissions that begin with "deputy_" fit only an entry whose role is deputy; for others
    // they are refused like an unknown name.
    if (!isPermission(permission) || (isForDeputies && entry.role !== "deputy")) refuse(400, "خيار غير معروف.");
    setPermission(call, entry, permission, call.field("on") === true);
  },
});

export const sentences: Sentence[] = [
  ["هذا البريد ليس في الفريق.", "This address isn't on the staff.", "Bu adres ekipte değil."],
];
