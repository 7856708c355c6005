import { App as NativeApp } from "@capacitor/app";
import { Capacitor } from "@capacitor/core";
import { api, device } from "../core/app";
import { requestAnswer } from "../core/native/answerLatch";
import { readLaunchTarget } from "../core/native/launch";
import { undoListener } from "../core/native/undoListener";
import { readLocalJson, tryLocalJson } from "../core/storage/localJson";
import { closeAddFriend, findFriend } from "../people/friends/addFriend";
import { account, actions, fresh, place, serverClock } from "../state/app";
import { appHosts, parseAppLink } from "../state/place/links";
import { closeAllSheets, closeSheet } from "../state/place/sheets";
import { shownChat } from "../state/place/shownChat";
import { createArrivals } from "./start/arrivals";
import { startBackNavigation } from "./start/backNavigation";
import { createReleases } from "./update/releases";

// What the shell makes once over the app's state: the ways in from outside, the way back, and the published builds.

const onNativeApp = Capacitor.isPluginAvailable("App") && Capacitor.isNativePlatform();

const FOLLOWED_KEY = "zorva.followed-link";
/** The link that the phone opened the app with. It names the same one after every reload of the page. */
let launchUrl = "";

function isFollowed(url: string): boolean {
  const [start] = performance.getEntriesByType("navigation") as PerformanceNavigationTiming[];
  return start?.type === "reload" && readLocalJson(FOLLOWED_KEY) === url;
}

/** Takes the link out of reach of a reload. */
function forgetAddress(): void {
  history.replaceState(history.state, "", location.pathname);
  if (launchUrl) tryLocalJson(FOLLOWED_KEY, launchUrl);
}

/** Closes what lies over the pages, for what is opened from beside them. */
export function makeWay(): void {
  closeAllSheets();
  closeAddFriend();
}

export const releases = createReleases({ ...device, clock: serverClock, config: fresh });

export const arrivals = createArrivals({
  ...device,
  api,
  account,
  actions,
  fresh,
  place,
  parseLink: (text) => parseAppLink(text, appHosts()),
  address: location.href,
  onDeepLink: onNativeApp
    ? (run) => {
        void NativeApp.getLaunchUrl().then((launch) => {
          launchUrl = launch?.url ?? "";
          if (launchUrl && !isFollowed(launchUrl)) run(launchUrl);
        });
        return undoListener(NativeApp.addListener("appUrlOpen", ({ url }) => run(url)));
      }
    : undefined,
  readLaunchTarget,
  requestAnswer,
  findFriend: (username) => {
    place.go("friends");
    findFriend(username);
    // A guest comes back to it after the sign-in.
    if (account.get().signedIn) forgetAddress();
  },
  forgetAddress,
  makeWay,
});

/** Whether a sign-out would take something with it that nobody has sent. What can't tell keeps nobody from leaving. */
export const hasUnsent = (): Promise<boolean> =>
  import("../chat/app").then((chat) => chat.hasUnsent()).catch(() => false);

export const backNavigation = startBackNavigation({
  chatKey: () => shownChat.get()?.key,
  closeChat: place.closeChat,
  page: () => place.get().page,
  otherBack: place.back,
  onBackButton: onNativeApp
    ? (run) => undoListener(NativeApp.addListener("backButton", ({ canGoBack }) => run(canGoBack)))
    : undefined,
  minimise: () => void NativeApp.minimizeApp(),
});

export const chatBack = backNavigation.back;

/** The chat is gone on the server: its screen closes together with its entry in the browser's history. */
export function chatRemoved(): void {
  closeSheet("info"); // it would take the step back for itself
  if ((history.state as { zorvaChat?: string } | null)?.zorvaChat) history.back();
  else place.closeChat();
}
