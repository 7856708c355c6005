import { readRunningShares } from "../../chat/cards/begunShares";
import { readStoppedShares } from "../../chat/cards/stoppedShares";
import { device, sealLegacyCache } from "../../core/app";
import { watch } from "../../core/store";
import { signedInId } from "../../state/account/account";
import { account, fresh, serverNow } from "../../state/app";

const { clock, storage } = device;

const TIDY_AFTER_MS = 3_000;

/**
 * A place that was stopped without a network is still shown to others, and one that is shared ends with a sign-out. Nobody
 * may open its chat before.
 */
async function followShares(id: string): Promise<void> {
  const shares = [...readStoppedShares(storage, id), ...readRunningShares(storage, serverNow())];
  if (shares.length === 0) return;
  await import("../../chat/cards/state").catch(() => {
    // The next start tells it.
  });
}

/** What the phone keeps is put in order once the first page stands. */
async function tidy(): Promise<void> {
  // With this part of the app comes what sends the messages that still wait.
  const chat = await import("../../chat/app").catch(() => undefined);
  await sealLegacyCache();
  await chat?.dropExpired(Object.keys(fresh.get().chats), serverNow());
}

/** Ends what the last run of the app has left open. */
export function startTidying(): void {
  watch(account, signedInId, (id) => void (id && followShares(id)));
  clock.after(TIDY_AFTER_MS, () => void tidy());
}
