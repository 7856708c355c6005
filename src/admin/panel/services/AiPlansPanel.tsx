import type { Notify } from "../../../state/actions";

interface AiPlansPanelProps {
  notify: Notify;
}

export function AiPlansPanel(_: AiPlansPanelProps) {
  return null;
}
