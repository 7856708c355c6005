import {
  api,
  cached,
  device,
  deviceOwner,
  identityAuth,
  localRead,
  noteServerFeatures,
  serverOrigin,
  setSessionIdentity,
  wipeLocalSession,
} from "../core/app";
import type { Undo } from "../core/events";
import { signOutNativeGoogle } from "../core/identity/googlePlugin";
import { loadLocalProfile, saveLocalProfile, toAppUser } from "../core/identity/profile";
import { unregisterPushToken } from "../core/native/launch";
import { setRemoteAppConfig } from "../core/remoteConfig";
import { hasIdentity } from "../core/site";
import { createAccount } from "./account/account";
import { guestProfile } from "./account/guest";
import { createActions } from "./actions";
import { createFresh } from "./fresh/fresh";
import { createPlace } from "./place/place";

// The app without its screens, in four: who is signed in, what is fresh, where one is, and what is being done.
// Each is a controller of its own; this file makes the app's one set of them.

const { clock, page, storage } = device;

export const actions = createActions(clock);
export const { perform, notify } = actions;

/** Tells the signed-in user's id, as soon as the identity service's client is there and knows it. */
function listenToIdentity(run: (id: string | undefined) => void): Undo {
  let stop: Undo | undefined;
  let ended = false;
  void identityAuth().then((service) => {
    if (!ended) stop = service?.onAuthStateChanged((user) => run(user?.uid));
  });
  return () => {
    ended = true;
    stop?.();
  };
}

export const account = createAccount({
  actions,
  api,
  identity: hasIdentity
    ? {
        onUser: listenToIdentity,
        userId: device.identity.userId,
        signOut: async () => (await identityAuth())?.signOut(),
      }
    : undefined,
  servedByServer: !device.native.shell && page.origin === serverOrigin,
  storage,
  loadLocalProfile,
  saveLocalProfile,
  toAppUser: (profile, local) => toAppUser(profile, { origin: serverOrigin, local }),
  guestProfile: () => guestProfile({ storage, uuid: device.uuid, now: clock.now }),
  setSessionIdentity,
  unregisterPushToken,
  signOutNativeGoogle,
  wipeLocalSession,
});

export const place = createPlace();

export const fresh = createFresh({
  now: clock.now,
  api,
  cached,
  kept: <Answer>(path: string) => localRead(`${deviceOwner()}:${path}`) as Promise<Answer | undefined>,
  userId: () => account.get().user.id,
  onConfig({ features, app }) {
    noteServerFeatures(features ?? {});
    setRemoteAppConfig(app);
  },
  onRole: account.setRole,
});
