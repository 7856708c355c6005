import type { AccountRole } from "../../../core/records";
import type { AdminSectionContract } from "../section";

interface StaffEmailGrantsProps extends AdminSectionContract {
  isOwner: boolean;
  /** those that may be given */
  roles: readonly AccountRole[];
  labels: Record<AccountRole, string>;
}

export function StaffEmailGrants(_: StaffEmailGrantsProps) {
  return null;
}
