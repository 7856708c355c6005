import type { Notify } from "../../../state/actions";

interface ClientErrorListProps {
  canClear: boolean;
  notify: Notify;
}

export function ClientErrorList(_: ClientErrorListProps) {
  return null;
}
