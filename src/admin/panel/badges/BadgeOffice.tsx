import type { Notify } from "../../../state/actions";
import type { AdminUserRow } from "../../../state/fresh/overview";

interface BadgeOfficeProps {
  users: readonly AdminUserRow[];
  /** the account that is chosen at the start, or empty */
  focusUser: string;
  notify: Notify;
}

export function BadgeOffice(_: BadgeOfficeProps) {
  return null;
}
