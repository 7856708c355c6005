/*
 * Holds the staff roles' ids and titles and turns the server's untyped identity into one that can
 * be drawn. `parseStaffIdentity` reads the roles through `readRole`, then lets `isValidStaffCode`
 * judge the code against them. Whatever fails yields undefined, so callers have a single case to
 * handle.
 */
import type { StaffIdentity, StaffRole, StaffRoleId } from "../../core/records";
import { site } from "../../core/site";

export const STAFF_ROLE_TITLES: Record<StaffRoleId, string> = {
  owner: "المالك الأساسي",
  deputy: "نائب المالك",
  senior_management: "الإدارة العليا",
  admin: "الأدمن",
  general_supervisor: "المشرف العام",
  security_investigator: "المحقق الأمني",
  safety_supervisor: "مشرف السلامة",
  report_reviewer: "مراقب البلاغات",
  appeal_reviewer: "مراقب الاعتراضات",
  support_lead: "مشرف الدعم",
  support: "الدعم الفني",
};
export const STAFF_ROLE_IDS = Object.keys(STAFF_ROLE_TITLES) as StaffRoleId[];

export const isStaffRoleId = (id: unknown): id is StaffRoleId => STAFF_ROLE_IDS.includes(id as StaffRoleId);

export const staffRoleTitle = (id: string): string => (isStaffRoleId(id) ? STAFF_ROLE_TITLES[id] : id);

/**
 * Exactly six digits are required because the emblem appends two more for opacity: "#12aBff"
 * becomes "#12aBff73". A short form such as "#123" would break that.
 */
export const hexColorOrEmpty = (value: unknown): string =>
  typeof value === "string" && /^#[0-9a-f]{6}$/i.test(value) ? value : "";

export const OWNER_STAFF_CODE = site.ownerStaffCode;

/** Nobody but the owner carries the owner's code, or one that looks like it. */
export function isValidStaffCode({ staffCode, roles }: Pick<StaffIdentity, "staffCode" | "roles">): boolean {
  if (typeof staffCode !== "string" || !/^[A-Z]{2}-\d{3,12}$/.test(staffCode)) return false;
  if (roles.some(({ id }) => id === "owner")) return staffCode === OWNER_STAFF_CODE;
  // For everybody else the owner's first three characters are barred, not just the full code: if
  // the owner's began with "AB-", "AB-999" would be refused too.
  return !staffCode.startsWith(OWNER_STAFF_CODE.slice(0, 3));
}

const LONGEST_NAME = 80;
const LONGEST_ROLE = 40;

/** A staff identity as the server sends it, with only what may be drawn; nothing when it can't be one. */
export function parseStaffIdentity(value: unknown): StaffIdentity | undefined {
  const { displayName, staffCode, roles, verified } = (value ?? {}) as Record<string, unknown>;
  if (!Array.isArray(roles)) return undefined;
  // The cast on `staffCode` proves nothing yet; the object may leave this function only after the
  // check in the return. That check needs the roles, so they are read first.
  const identity = {
    displayName: typeof displayName === "string" ? displayName.slice(0, LONGEST_NAME) : "",
    staffCode: staffCode as string,
    roles: roles.flatMap(readRole),
    verified: verified === true,
  };
  return identity.roles.length > 0 && isValidStaffCode(identity) ? identity : undefined;
}

/**
 * A list of one or none, so that `flatMap` drops a role that can't be read and keeps the others.
 */
function readRole(value: unknown): StaffRole[] {
  const { id, label, icon, color } = (value ?? {}) as Record<string, unknown>;
  // An overlong id drops the role instead of being cut like a label, since a cut id would be a
  // different id.
  if (typeof id !== "string" || id.length > LONGEST_ROLE) return [];
  return [
    {
      id,
      label: typeof label === "string" ? label.slice(0, LONGEST_ROLE) : undefined,
      icon: [icon, id].find(isStaffRoleId),
      color: hexColorOrEmpty(color) || undefined,
    },
  ];
}
