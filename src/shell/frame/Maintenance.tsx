import { Wrench } from "lucide-react";
import { isManager } from "../../core/people/roles";
import { useStore } from "../../core/store";
import { account, fresh, place } from "../../state/app";
import type { PageId } from "../../state/place/place";

interface MaintenanceProps {
  kind?: string;
  message?: string;
}

/** What takes the page's place while the server is being worked on. */
export function useMaintenance(page: PageId): MaintenanceProps | undefined {
  const maintenance = useStore(fresh, ({ config }) => config?.maintenance);
  const worksOn = useStore(account, ({ user }) => isManager(user.role));
  return maintenance?.enabled && !worksOn && page !== "support" ? maintenance : undefined;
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
