/*
 * Ties the permissions panel to the alerts store, which it both shows and sets, and opens the
 * details as a sheet over the page.
 */
import { useStore } from "../../../core/store";
import { alerts } from "../../../settings/app";
import { PermissionsPanel } from "../../../settings/permissions/PermissionsPanel";
import { openSheet } from "../../../state/place/sheets";

export function Permissions() {
  const on = useStore(alerts);
  return <PermissionsPanel enabled={on} onChange={alerts.set} onDetails={() => openSheet({ permissions: true })} />;
}
