import type { AdminSectionContract } from "../section";

interface ServiceStatusPanelProps extends AdminSectionContract {
  /** as the overview gives it */
  status: unknown;
  isOwner: boolean;
}

export function ServiceStatusPanel(_: ServiceStatusPanelProps) {
  return null;
}
