import { useStore } from "../../../core/store";
import { PermissionsPanel } from "../../../settings/permissions/PermissionsPanel";
import { alerts } from "../../app";
import { openLayer } from "../../../state/place/sheets";

export function Permissions() {
  const on = useStore(alerts);
  return <PermissionsPanel enabled={on} onChange={alerts.set} onDetails={() => openLayer({ permissions: true })} />;
}
