import type { AccountFeatures, Person } from "../../core/records";
import { NotYet } from "../kit/NotYet";

interface AdminLabProps {
  features: AccountFeatures;
  friends: Person[];
  /** loads the features anew */
  onRefresh(): Promise<void>;
}

export function AdminLab(_: AdminLabProps) {
  return <NotYet />;
}
