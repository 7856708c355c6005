import type { AppUser } from "../core/records";
import { PageHeader } from "../ui/bars";
import { Statuses } from "./statuses/Statuses";

export interface UpdatesProps {
  profile: AppUser;
  /** the token of a channel's invitation that the app was opened with */
  incoming?: string | undefined;
  statusesOnly?: boolean;
}

export function Updates({ profile, statusesOnly = false }: UpdatesProps) {
  return (
    <div className="zv-page">
      {statusesOnly ? (
        <PageHeader title="الحالات" subtitle="حالات أصدقائك" />
      ) : (
        <PageHeader title="التحديثات" subtitle="حالات أصدقائك وقنواتك" />
      )}
      <Statuses profile={profile} />
    </div>
  );
}
