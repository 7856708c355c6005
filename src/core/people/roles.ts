import type { AccountRole, AppUser } from "../records";

/** What a person with this role is called beside their name. */
export const ROLE_TITLES: Record<AccountRole, string> = {
  owner: "المالك",
  director: "مدير عام",
  deputy: "نائب المالك",
  admin: "أدمن",
  moderator: "مراقب",
  support_lead: "مشرف الدعم",
  support: "دعم فني",
  member: "عضو",
};

export const roleTitle = (role: AccountRole | undefined): string | undefined => role && ROLE_TITLES[role];

const MANAGER_ROLES: readonly (AccountRole | undefined)[] = ["admin", "director", "deputy", "owner"];
const STAFF_ROLES: readonly (AccountRole | undefined)[] = [...MANAGER_ROLES, "support", "support_lead", "moderator"];

/** Sees every section, and works on through a maintenance. */
export const isManager = (role: AccountRole | undefined): boolean => MANAGER_ROLES.includes(role);

/** May open the admin panel, of which they then see their part. */
export const isStaff = ({ role, adminPanel }: Pick<AppUser, "role" | "adminPanel">): boolean =>
  STAFF_ROLES.includes(role) || adminPanel === true;
