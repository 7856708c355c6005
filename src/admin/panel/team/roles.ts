import type { StaffIdentity, StaffRoleId } from "../../../core/records";
import { searchOf } from "../../../core/searchText";
import { staffRoleTitle } from "../../../people/badges/staff";
import { toLocalDateTime } from "../../kit/texts";

// Several roles for one person, each for good or until a time.

export const ROLE_COLORS = [
  "#FF5268",
  "#FFAC57",
  "#52D9D0",
  "#70DCA1",
  "#F88A98",
  "#88AEFF",
  "#92E9FF",
  "#83CFFF",
  "#C6A6FF",
  "#E04FA0",
] as const;

export const ROLE_ICON_IDS: readonly StaffRoleId[] = [
  "senior_management",
  "admin",
  "general_supervisor",
  "security_investigator",
  "safety_supervisor",
  "report_reviewer",
  "appeal_reviewer",
  "support_lead",
  "support",
  "deputy",
];

export interface TeamMember {
  id: string;
  name: string;
  username: string;
  staffIdentity?: StaffIdentity | undefined;
  /** role ids */
  roles: string[];
  /** by role id, when it ends */
  roleExpiries: Record<string, number | null>;
  revision: number;
  /** whose roles can't be changed here */
  protected: boolean;
  /** false: has no rank, and works with these roles alone */
  teamRank: boolean;
}

export interface StaffRoleDef {
  id: string;
  label?: string;
  /** a role's id whose emblem it has */
  icon?: string;
  color?: string;
  /** the highest first */
  order?: number;
  permissions: string[];
  /** this person may give it */
  assignable: boolean;
  /** this person may change what it is */
  editable: boolean;
  revision: number;
}

export interface RolesOverview {
  members: TeamMember[];
  roles: StaffRoleDef[];
  /** only for who may design roles */
  permissionCatalog?: { id: string; label: string }[];
}

export const roleName = ({ id, label }: Pick<StaffRoleDef, "id" | "label">): string => label || staffRoleTitle(id);

/** The owner's role is nobody else's. */
export const givenRoles = (roles: readonly StaffRoleDef[]): StaffRoleDef[] =>
  roles.filter(({ id }) => id !== "owner").sort((one, other) => (other.order ?? 0) - (one.order ?? 0));

const membersLike = searchOf(({ name, username, staffIdentity }: TeamMember) =>
  [name, username, staffIdentity?.staffCode].join(" "),
);

export const findMembers = (members: readonly TeamMember[], search: string): TeamMember[] =>
  members.filter(membersLike(search));

/** Somebody's roles while they are being changed. */
export interface RolesForm {
  /** as it was when the form began */
  member: TeamMember;
  /** those that are ticked */
  roles: string[];
  /** by role id, as the field for date and time has it; empty: for good */
  ends: Record<string, string>;
}

export const rolesFormOf = (member: TeamMember): RolesForm => ({
  member,
  roles: member.roles,
  ends: Object.fromEntries(Object.entries(member.roleExpiries).map(([id, end]) => [id, toLocalDateTime(end)])),
});

export const withRole = (form: RolesForm, id: string, isTicked: boolean): RolesForm => ({
  ...form,
  roles: isTicked ? [...form.roles, id] : form.roles.filter((one) => one !== id),
});

/**
 * When each ticked role ends. A time that nobody touched goes back as it came, to the millisecond and even when it has
 * passed; nothing at all when a new one isn't still to come.
 */
export function roleEndsOf({ member, roles, ends }: RolesForm, now: number): Record<string, number | null> | undefined {
  const times = roles.map((id) => {
    const text = ends[id] ?? "";
    const before = member.roleExpiries[id] ?? null;
    if (text === toLocalDateTime(before)) return [id, before] as const;
    return [id, text ? new Date(text).getTime() : null] as const;
  });
  const isFine = times.every(([id, end]) => end === null || end === member.roleExpiries[id] || end > now);
  return isFine ? Object.fromEntries(times) : undefined;
}

export function rolesBody({ member, roles }: RolesForm, roleExpiries: Record<string, number | null>) {
  const { id, revision, teamRank } = member;
  return {
    action: "set-roles",
    userId: id,
    roles,
    roleExpiries,
    revision,
    ...(teamRank === false && { standalone: true }),
  };
}

/** A role while it is being designed. */
export interface RoleDraft {
  /** missing for a new one */
  id?: string;
  label: string;
  icon: string;
  color: string;
  order: number;
  permissions: string[];
  revision?: number;
}

export const newRoleDraft = (): RoleDraft => ({
  label: "",
  icon: "admin",
  color: ROLE_COLORS[0],
  order: 0,
  permissions: [],
});

export const roleDraftOf = (role: StaffRoleDef): RoleDraft => ({
  id: role.id,
  label: roleName(role),
  icon: role.icon ?? role.id,
  color: role.color ?? ROLE_COLORS[0],
  order: role.order ?? 0,
  permissions: role.permissions ?? [],
  revision: role.revision,
});

export const roleBody = ({ label, ...draft }: RoleDraft) => ({ action: "save-role", ...draft, label: label.trim() });

/** The draft after it was saved: what is saved next changes that role, and doesn't make another. */
export function savedDraft(draft: RoleDraft, before: readonly StaffRoleDef[], after: readonly StaffRoleDef[]) {
  const isNew = ({ id, label }: StaffRoleDef) =>
    label === draft.label.trim() && !before.some((known) => known.id === id);
  const saved = after.find((role) => (draft.id ? role.id === draft.id : isNew(role)));
  return saved ? roleDraftOf(saved) : undefined;
}
