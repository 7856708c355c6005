import type { Notify } from "../../../state/actions";

interface StaffRolesPanelProps {
  notify: Notify;
}

export function StaffRolesPanel(_: StaffRolesPanelProps) {
  return null;
}
