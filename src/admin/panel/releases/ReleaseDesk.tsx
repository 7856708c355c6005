import type { AccountRole } from "../../../core/records";
import type { AdminRelease, AdminReleaseNotice } from "../../../state/fresh/overview";
import type { AdminSectionContract } from "../section";

export interface Maintenance {
  enabled: boolean;
  kind?: string;
  message?: string;
}

interface ReleaseDeskProps extends AdminSectionContract {
  releases: readonly AdminRelease[];
  notices: readonly AdminReleaseNotice[];
  maintenance: Maintenance | null;
  userRole: AccountRole | undefined;
}

export function ReleaseDesk(_: ReleaseDeskProps) {
  return null;
}
