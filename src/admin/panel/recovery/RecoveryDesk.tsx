import type { AccountRole } from "../../../core/records";
import type { Notify } from "../../../state/actions";

interface RecoveryDeskProps {
  myId: string;
  roleLabels: Record<AccountRole, string>;
  notify: Notify;
}

export function RecoveryDesk(_: RecoveryDeskProps) {
  return null;
}
