/*
 * Keeps the stored on/off choice for activity alerts and runs the activity poll while that choice
 * is on and someone is signed in. Changes of the account and of the switch both lead to the same
 * restart.
 */
import type { Undo } from "../../core/events";
import { undoAll } from "../../core/events";
import { readLocalJson, tryLocalJson } from "../../core/storage/localJson";
import { createStore, type Readable, watch } from "../../core/store";
import { type Account, signedInId } from "../../state/account/account";
import { type ActivityDeps, startActivity } from "./activity";

const KEY = "zorva2.notifications";

export interface Alerts extends Readable<boolean> {
  /** Whether the app itself tells of new activity, apart from what the phone allows. */
  set(on: boolean): void;
  start(): Undo;
}

export function createAlerts(deps: ActivityDeps & { account: Account }): Alerts {
  const { account, storage } = deps;
  const on = createStore(readLocalJson(KEY, storage) === 1);

  return {
    ...on,
    set(value) {
      on.set(value);
      tryLocalJson(KEY, value ? 1 : 0, storage);
    },
    start() {
      let stop: Undo | undefined;
      const follow = () => {
        // The old poll ends before a new one may start, so two accounts are never polled side by
        // side.
        stop?.();
        const { user, signedIn } = account.get();
        stop = signedIn && on.get() ? startActivity(deps, user.id) : undefined;
      };
      // The last entry reads stop when it runs, so it ends whichever poll is current by then.
      const undos = [watch(account, signedInId, follow), on.subscribe(follow), () => stop?.()];
      return undoAll(undos);
    },
  };
}
