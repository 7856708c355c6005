import { Wrench } from "lucide-react";
import { isManager } from "../../core/people/roles";
import { pageHold } from "../../core/restart";
import { useStore } from "../../core/store";
import { account, fresh, place } from "../../state/app";
import type { PageId } from "../../state/place/place";

interface MaintenanceProps {
  kind?: string;
  message?: string;
}

/** What runs there goes on without the page: a microphone that nobody could close, a film that one has cut for an hour. */
const STAYS_WHILE_BUSY: readonly PageId[] = ["voicerooms", "studio"];

/** What takes the page's place while the server is being worked on. */
export function useMaintenance(page: PageId): MaintenanceProps | undefined {
  const maintenance = useStore(fresh, ({ config }) => config?.maintenance);
  const worksOn = useStore(account, ({ user }) => isManager(user.role));
  const isBusy = useStore(pageHold);
  const stays = worksOn || page === "support" || (isBusy && STAYS_WHILE_BUSY.includes(page));
  return maintenance?.enabled && !stays ? maintenance : undefined;
}

export function Maintenance({ kind, message }: MaintenanceProps) {
  return (
    <section className="v2-account-call">
      <span className="id-mark" aria-hidden="true">
        <Wrench size={40} />
      </span>
      <h2>{kind === "pause" ? "التطبيق متوقف مؤقتاً" : "نرجعلك قريب."}</h2>
      {message && <p>{message}</p>}
      <button type="button" className="zv-link" onClick={() => place.go("support")}>
        الدعم والتذاكر
      </button>
    </section>
  );
}
