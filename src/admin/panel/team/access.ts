/*
 * Pure helpers for the staff's addresses: they check and compare them, look up a permission and
 * build the body that switches one.
 */
import type { StaffEmailEntry } from "../../../state/fresh/overview";
import type { StaffPermission } from "./tables";

/**
 * Looks at the shape only: one @, no spaces, and a dot with something on both sides after the @.
 */
export const isAddress = (text: string): boolean => /^[^\s@]+@[^\s@]+\.[^\s@]+$/.test(text);

export const sameAddress = (one: string, other: string): boolean => one.toLowerCase() === other.toLowerCase();

/** `perms`: each address with its permissions, with commas between */
export const holdsPermission = (
  perms: readonly { email: string; perms: string }[],
  { email }: StaffEmailEntry,
  permission: string,
): boolean => perms.some((entry) => sameAddress(entry.email, email) && entry.perms.split(",").includes(permission));

/** What gives a permission, or takes it back. */
export function permissionBody({ id, action }: StaffPermission, email: string, isOn: boolean) {
  if (action === "ticket-perms") return { action, email, bannedTickets: isOn };
  if (action === "recovery-perms") return { action, email, recovery: isOn };
  // Any other action names the permission by its id: `store_apps` switched off gives `perm:
  // "store_apps", on: false`.
  return { action, email, perm: id, on: isOn };
}
