import type { AdminSetting } from "../../../state/fresh/overview";
import type { AdminSectionContract } from "../section";

interface LiveControlProps extends AdminSectionContract {
  settings: readonly AdminSetting[];
}

export function LiveControl(_: LiveControlProps) {
  return null;
}
