import type { Notify } from "../../state/actions";
import { NotYet } from "../kit/NotYet";

interface MarketScreenProps {
  onBack(): void;
  notify: Notify;
  owner: boolean;
}

export function MarketScreen(_: MarketScreenProps) {
  return <NotYet />;
}
