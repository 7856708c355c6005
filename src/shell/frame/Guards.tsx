import { useEffect } from "react";
import { AppLockGate } from "../../settings/lock/AppLockGate";
import { clearAppLock } from "../../settings/lock/lock";
import { startLockKey } from "../../settings/lock/quickLock";
import { StepUpDialog } from "../../settings/security/StepUpDialog";
import { account } from "../../state/app";
import { hasUnsent } from "../app";

/** Who has forgotten the PIN leaves the account, and the PIN with it. */
async function leaveWithPin(): Promise<void> {
  try {
    await account.signOut();
  } finally {
    if (!account.get().signedIn) clearAppLock();
  }
}

/** What may stand between a person and what they want to see or do. */
export function Guards() {
  useEffect(startLockKey, []);
  return (
    <>
      <StepUpDialog />
      <AppLockGate onForgot={leaveWithPin} hasUnsent={hasUnsent} />
    </>
  );
}
