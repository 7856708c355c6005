import type { Notify } from "../../../state/actions";

interface ModerationCentreProps {
  manager: boolean;
  notify: Notify;
  onOpenTickets(): void;
}

export function ModerationCentre(_: ModerationCentreProps) {
  return null;
}
