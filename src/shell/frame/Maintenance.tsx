import { Wrench } from "lucide-react";
import type { AccountRole } from "../../core/records";
import { useStore } from "../../core/store";
import { account, fresh, place } from "../app";
import type { PageId } from "../place/place";

/** Who works on through a maintenance. */
const FRAME_STAFF: readonly (AccountRole | undefined)[] = ["admin", "director", "deputy", "owner"];
export const isFrameStaff = (role?: AccountRole) => FRAME_STAFF.includes(role);

interface MaintenanceProps {
  kind?: string;
  message?: string;
}

/** What takes the page's place while the server is being worked on. */
export function useMaintenance(page: PageId): MaintenanceProps | undefined {
  const maintenance = useStore(fresh, ({ config }) => config?.maintenance);
  const staff = useStore(account, ({ user }) => isFrameStaff(user.role));
  return maintenance?.enabled && !staff && page !== "support" ? maintenance : undefined;
}

export function Maintenance({ kind, message }: MaintenanceProps) {
  return (
    <section className="v2-account-call">
      <Wrench size={40} aria-hidden="true" />
      <h2>{kind === "pause" ? "التطبيق متوقف مؤقتاً" : "نرجعلك قريب."}</h2>
      {message && <p data-tpl="">{message}</p>}
      <button type="button" className="zv-link" onClick={() => place.go("support")}>
        الدعم والتذاكر
      </button>
    </section>
  );
}
