/*
 * Builds the app's one alerts object from the device, the server's clock and the account.
 */
import { api, device } from "../core/app";
import { account, serverClock } from "../state/app";
import { pendingManualLock } from "./lock/manualLock";
import { createAlerts } from "./permissions/alerts";

/** The app's own notifications of new activity. */
export const alerts = createAlerts({
  ...device,
  clock: serverClock,
  api,
  account,
  pendingManualLock: () => pendingManualLock() !== null,
  // The platform code is loaded when there is something to notify.
  notifyNewActivity: async () => (await import("./permissions/platform")).notifyNewActivity(),
});
