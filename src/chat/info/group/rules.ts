import type { GroupChat, GroupMember, GroupRole } from "../../../core/records";
import { namedLike } from "../../../core/searchText";
import { languageBase } from "../../../settings/language/language";

/** What members may do without being admins. */
export type GroupPermission = "send" | "edit" | "add";

/** The group as the chat list has it, and once its details have come, with what only they tell. */
export interface GroupRecord extends GroupChat {
  avatar_id?: string | null;
  created_at?: number;
  /** each "all" or "admins" */
  perm_send?: string;
  perm_edit?: string;
  perm_add?: string;
}

export interface GroupRights {
  isOwner: boolean;
  /** true for the owner, too */
  isAdmin: boolean;
  mayEdit: boolean;
  mayAdd: boolean;
}

export const isForAll = (group: GroupRecord, permission: GroupPermission): boolean =>
  (group[`perm_${permission}`] ?? (permission === "send" ? "all" : "admins")) === "all";

/** `listedRole` counts until the details tell it. */
export function rightsOf(
  { group, members }: { group: GroupRecord; members: readonly GroupMember[] },
  userId: string,
  listedRole: GroupRole | undefined,
): GroupRights {
  const role = members.find(({ id }) => id === userId)?.groupRole ?? listedRole;
  const isOwner = group.owner ? group.owner === userId : listedRole === "owner";
  const isAdmin = isOwner || role === "admin";
  return {
    isOwner,
    isAdmin,
    mayEdit: isAdmin || isForAll(group, "edit"),
    mayAdd: isAdmin || isForAll(group, "add"),
  };
}

export function mayActOn({ isOwner, isAdmin }: GroupRights, userId: string, { id, groupRole }: GroupMember): boolean {
  if (!isAdmin || id === userId || groupRole === "owner") return false;
  return isOwner || groupRole !== "admin";
}

export const searchMembers = (members: readonly GroupMember[], text: string): GroupMember[] =>
  members.filter(namedLike(text));

export const groupRoleLabel = (role?: GroupRole): string =>
  role === "owner" ? "مالك المجموعة" : role === "admin" ? "مشرف المجموعة" : "";

// not translated: a number changes the word beside it in a way of its own in each language
export function memberCountText(count: number, language = languageBase()): string {
  if (language === "en") return `${count} ${count === 1 ? "member" : "members"}`;
  if (language === "tr") return `${count} üye`;
  if (count === 1) return "عضو واحد";
  if (count === 2) return "عضوان";
  return count >= 3 && count <= 10 ? `${count} أعضاء` : `${count} عضواً`;
}

// not translated: see above
export function membersAddedText(count: number, language = languageBase()): string {
  if (language === "en") return `${memberCountText(count, language)} added to the group.`;
  if (language === "tr") return `${count} üye gruba eklendi.`;
  return `تمت إضافة ${memberCountText(count, language)} إلى المجموعة.`;
}
