import type { AccountRole } from "../../../core/records";
import type { AdminUserRow, AuditEntry, StaffEmailEntry } from "../../../state/fresh/overview";
import type { AdminSectionContract } from "../section";

interface StaffAccessPanelProps extends AdminSectionContract {
  part: "staff" | "audit";
  perms: readonly { email: string; perms: string }[];
  isManager: boolean;
  isOwner?: boolean;
  staff: readonly StaffEmailEntry[];
  audit: readonly AuditEntry[];
  /** for the names of who did what */
  users: readonly AdminUserRow[];
  roleLabels: Record<AccountRole, string>;
  myEmail: string;
  canRemove(role: AccountRole): boolean;
}

export function StaffAccessPanel(_: StaffAccessPanelProps) {
  return null;
}
