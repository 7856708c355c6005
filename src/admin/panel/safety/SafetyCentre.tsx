import type { Notify } from "../../../state/actions";

interface SafetyCentreProps {
  queues: readonly string[];
  notify: Notify;
}

export function SafetyCentre(_: SafetyCentreProps) {
  return null;
}
