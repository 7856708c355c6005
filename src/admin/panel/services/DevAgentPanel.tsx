import type { Notify } from "../../../state/actions";

interface DevAgentPanelProps {
  isOwner: boolean;
  notify: Notify;
}

export function DevAgentPanel(_: DevAgentPanelProps) {
  return null;
}
