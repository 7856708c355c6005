import { api, device } from "../core/app";
import { account } from "../state/app";
import { pendingManualLock } from "./lock/manualLock";
import { createAlerts } from "./permissions/alerts";

/** The app's own notifications of new activity. */
export const alerts = createAlerts({
  ...device,
  api,
  account,
  pendingManualLock: () => pendingManualLock() !== null,
  notifyNewActivity: async () => (await import("./permissions/platform")).notifyNewActivity(),
});
