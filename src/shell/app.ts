import { App as NativeApp } from "@capacitor/app";
import { Capacitor } from "@capacitor/core";
import {
  api,
  cached,
  device,
  deviceOwner,
  identityAuth,
  isLiveConnected,
  localRead,
  noteServerFeatures,
  sealLegacyCache,
  serverOrigin,
  setSessionIdentity,
  wipeLocalSession,
} from "../core/app";
import type { Undo } from "../core/events";
import { signOutNativeGoogle } from "../core/identity/googlePlugin";
import { loadLocalProfile, saveLocalProfile, toAppUser } from "../core/identity/profile";
import { requestAnswer } from "../core/native/callBridge";
import { readLaunchTarget, registerPushToken, unregisterPushToken, watchSharedContent } from "../core/native/launch";
import { messageablePeople } from "../core/people/social";
import { setRemoteAppConfig } from "../core/remoteConfig";
import { hasIdentity, site } from "../core/site";
import { createStore, type Readable, watch } from "../core/store";
import { pendingManualLock } from "../settings/lock/manualLock";
import { notifyNewActivity } from "../settings/permissions/platform";
import { followSeason } from "../settings/season/season";
import { createAccount } from "../state/account/account";
import { guestProfile, isGuest } from "../state/account/guest";
import { createActions } from "../state/actions";
import { forgetListChoice } from "../chat/list/state";
import { createAlerts } from "../settings/permissions/alerts";
import { createFresh } from "../state/fresh/fresh";
import { startPolls } from "./start/polls";
import { addFriend, closeAddFriend, forgetAddFriend } from "../people/friends/addFriend";
import { createArrivals } from "./start/arrivals";
import { startBackNavigation } from "./start/backNavigation";
import { createClearedChats } from "../chat/list/clearedChats";
import { closeAllLayers, closeLayer, patchWatch, watchLayer } from "../state/place/sheets";
import { parseAppLink } from "../state/place/links";
import { createPlace, openChat } from "../state/place/place";
import { followTheme } from "../settings/themes/chosen";
import { createReleases } from "./update/releases";

// The App root in three: the account (who), what is fresh (the lists and counts), and the place (where one is).
// Each is a controller of its own; this file makes the app's one set of them.

const { clock, page, events, storage } = device;
const guest = () => guestProfile({ storage, uuid: device.uuid, now: clock.now });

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
  guestProfile: guest,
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
  onConfig({ features, app, restart }) {
    noteServerFeatures(features ?? {});
    setRemoteAppConfig(app);
    if (restart) void obeyRestart(restart);
  },
  onRole: account.setRole,
});

async function obeyRestart(counter: unknown): Promise<void> {
  const { applyRemoteRestart } = await import("../settings/update/restart");
  await applyRemoteRestart(counter);
}

export const releases = createReleases({ ...device, config: fresh });

export const alerts = createAlerts({
  clock,
  page,
  storage,
  api,
  account,
  pendingManualLock: () => pendingManualLock() !== null,
  notifyNewActivity,
});

export const clearedChats = createClearedChats({ api, events, storage, account, fresh });

/** The hosts whose addresses lead into the app. */
export function appHosts(): string[] {
  const publicHost = new URL(site.publicOrigin).host;
  return [new URL(serverOrigin).host, publicHost, `www.${publicHost}`, location.host];
}

const onNativeApp = Capacitor.isPluginAvailable("App") && Capacitor.isNativePlatform();

/** Listens to the phone's app plug-in; the undo also holds while the listener is still being made. */
function listenNative(listener: Promise<{ remove(): Promise<void> }>): Undo {
  return () => void listener.then((handle) => handle.remove());
}

export const arrivals = createArrivals({
  api,
  page,
  events,
  account,
  actions,
  fresh,
  place,
  parseLink: (text) => parseAppLink(text, appHosts()),
  address: location.href,
  onDeepLink: onNativeApp
    ? (run) => {
        void NativeApp.getLaunchUrl().then((launch) => launch?.url && run(launch.url));
        return listenNative(NativeApp.addListener("appUrlOpen", ({ url }) => run(url)));
      }
    : undefined,
  readLaunchTarget,
  requestAnswer,
  findFriend: (username) => {
    addFriend.set((now) => ({ ...now, field: username, found: undefined }));
    place.go("friends");
  },
  makeWay() {
    closeAllLayers();
    closeAddFriend();
  },
});

export const shownChat = () => openChat(place.get(), messageablePeople(fresh.get().social));

const backNavigation = startBackNavigation({
  chatKey: () => shownChat()?.key,
  closeChat: place.closeChat,
  page: () => place.get().page,
  otherBack: place.back,
  onBackButton: onNativeApp
    ? (run) => listenNative(NativeApp.addListener("backButton", ({ canGoBack }) => run(canGoBack)))
    : undefined,
  minimise: () => void NativeApp.minimizeApp(),
});

export const chatBack = backNavigation.back;

/** The chat is gone on the server: its screen closes together with its entry in the browser's history. */
export function chatRemoved(): void {
  closeLayer("info"); // it would take the step back for itself
  if ((history.state as { zorvaChat?: string } | null)?.zorvaChat) history.back();
  else place.closeChat();
}

const LISTS_MS = 500;
const SEAL_AFTER_MS = 4_000;

const ready = createStore(false);
/** The first page waits a moment for the account's lists, from the phone or the server: it would jump when they came. */
export const isReady: Readable<boolean> = ready;
let stopWaiting = () => {};

function waitForLists(): void {
  stopWaiting();
  ready.set(false);
  stopWaiting = clock.after(LISTS_MS, () => ready.set(true));
}

async function resendTones(): Promise<void> {
  const { resendTonePrefs } = await import("../settings/tones/store");
  await resendTonePrefs();
}

/** Nothing of one account is there for the next. */
function forgetAccount(previous: string): void {
  const { signedIn } = account.get();
  place.reset(!signedIn);
  closeAllLayers();
  forgetAddFriend();
  forgetListChoice();
  // The last words of a sign-out are still to come.
  if (signedIn) actions.forget();
  // What was shared into the app before the sign-in waits for whoever signs in.
  if (!isGuest(previous)) watchLayer.set({ mounted: false });
}

/** Starts everything that runs beside the screens. */
export function startShell(): Undo {
  const undos: Undo[] = [
    // First: what is kept on the device is kept for the account that is current.
    account.start(),
    watch(
      account,
      ({ user }) => user.id,
      (_, previous) => {
        if (previous !== undefined) forgetAccount(previous);
        waitForLists();
        void fresh.switchAccount();
      },
    ),
    watch(
      fresh,
      ({ listed }) => Object.values(listed).every(Boolean),
      (all) => all && ready.set(true),
    ),
    watch(
      account,
      ({ user, signedIn }) => (signedIn ? user.id : ""),
      (id) => void (id && registerPushToken(() => void resendTones())),
    ),
    clearedChats.start(),
    releases.start(),
    startPolls({
      clock,
      page,
      events,
      api,
      isLiveConnected,
      account,
      actions,
      fresh,
      place,
    }),
    alerts.start(),
    arrivals.start(),
    place.subscribe(backNavigation.placeChanged),
    followSeason(),
    followTheme(notify),
    events.listen("banned", ({ message }) =>
      account.setBan(message || "تم حظرك من استخدام زورفا. تواصل مع الإدارة للاستفسار."),
    ),
    events.listen("session-revoked", ({ message }) => void account.endRevoked(message)),
    watchSharedContent(),
    events.listen("shared", (shared) => {
      patchWatch({ mounted: true, shared });
      place.go("watch");
    }),
    events.listen("watch-link", ({ url }) => {
      if (url.startsWith("https://")) patchWatch({ mounted: true, play: { url, at: clock.now() } });
    }),
    clock.after(SEAL_AFTER_MS, () => void sealLegacyCache()),
  ];
  return () => {
    for (const undo of undos) undo();
  };
}
