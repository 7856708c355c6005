import type { AccountRole } from "../../../core/records";
import type { AdminUserRow } from "../../../state/fresh/overview";
import type { AdminSectionContract } from "../section";

interface AccountsDeskProps extends AdminSectionContract {
  users: readonly AdminUserRow[];
  myId: string;
  roleLabels: Record<AccountRole, string>;
  grantRoles: readonly AccountRole[];
  canGrant(role: AccountRole | undefined): boolean;
  canRename: boolean;
  /** the account to open, or empty */
  focusId: string;
  onFocused(): void;
  onBan(person: AdminUserRow): void;
}

export function AccountsDesk(_: AccountsDeskProps) {
  return null;
}
