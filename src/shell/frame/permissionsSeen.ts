import { device } from "../../core/app";

const KEY = "zorva2.permissions-seen";

export function permissionsExplained(): boolean {
  try {
    return device.storage.getItem(KEY) !== null;
  } catch {
    return false;
  }
}

export function notePermissionsExplained(): void {
  try {
    device.storage.setItem(KEY, "1");
  } catch {
    // It shows again at the next start.
  }
}
