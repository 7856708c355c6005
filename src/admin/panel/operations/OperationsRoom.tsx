import type { Notify } from "../../../state/actions";

interface OperationsRoomProps {
  manager: boolean;
  notify: Notify;
  onOpenUser(id: string): void;
}

export function OperationsRoom(_: OperationsRoomProps) {
  return null;
}
