import type { Notify } from "../../../state/actions";

interface BotHostingPanelProps {
  isOwner: boolean;
  notify: Notify;
}

export function BotHostingPanel(_: BotHostingPanelProps) {
  return null;
}
