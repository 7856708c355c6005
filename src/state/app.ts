import {
  api,
  cached,
  device,
  deviceOwner,
  endSession,
  identityAuth,
  localRead,
  noteServerFeatures,
  serverOrigin,
  setSessionIdentity,
  whileSignedIn,
  wipeLocalSession,
} from "../core/app";
import type { Clock } from "../core/device";
import { signOutNativeGoogle } from "../core/identity/googlePlugin";
import { loadLocalProfile, saveLocalProfile, toAppUser } from "../core/identity/profile";
import { unregisterPushToken } from "../core/native/launch";
import { pause } from "../core/pause";
import { setRemoteAppConfig } from "../core/remoteConfig";
import { hasIdentity } from "../core/site";
import { createAccount } from "./account/account";
import { guestProfile } from "./account/guest";
import { createActions } from "./actions";
import { createFresh } from "./fresh/fresh";
import { createPlace } from "./place/place";
import { closeAllSheets } from "./place/sheets";

// The app without its screens, in four: who is signed in, what is fresh, where one is, and what is being done.
// Each is a controller of its own; this file makes the app's one set of them.

const { clock, page, storage } = device;

export const actions = createActions(clock);
export const { perform, notify } = actions;

const GOODBYE_MS = 5_000;

/** A dead network keeps nobody from leaving. */
const sayGoodbye = () => Promise.race([Promise.all([endSession(), unregisterPushToken()]), pause(clock, GOODBYE_MS)]);

export const account = createAccount({
  actions,
  api,
  identity: hasIdentity
    ? {
        ...device.identity,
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
  sayGoodbye,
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

/** The time that the server and the other phones go by, whatever this phone's clock says. */
export const serverNow = (): number => clock.now() + fresh.get().clockOffset;
/** The phone's clock, set right. */
export const serverClock: Clock = { ...clock, now: serverNow };

whileSignedIn(() => (canTell) => {
  place.reset();
  closeAllSheets();
  // The last words of a sign-out are still to come.
  if (!canTell) actions.forget();
});
