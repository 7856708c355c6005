import type { Notify } from "../../../state/actions";
import type { AdminUserRow } from "../../../state/fresh/overview";

interface BanDialogProps {
  person: AdminUserRow;
  notify: Notify;
  onClose(): void;
  /** loads the overview anew */
  onDone(): Promise<void>;
}

export function BanDialog(_: BanDialogProps) {
  return null;
}
