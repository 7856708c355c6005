/*
 * Ties together what runs as long as the shell does: stores are watched, device events are
 * listened for and the polls are started, with the undo of each kept in one list for the returned
 * function. A change of the account's id begins a new wait in `ready`, which ends when `fresh` has
 * everything listed or the time is up, whichever comes first. Other modules get `ready` only as
 * the readable `isReady`.
 */
import { clearedChats } from "../../chat/list/state";
import { api, device, isLiveConnected } from "../../core/app";
import type { Undo } from "../../core/events";
import { undoAll } from "../../core/events";
import { registerPushToken, watchSharedContent } from "../../core/native/launch";
import { createStore, type Readable, watch } from "../../core/store";
import { followTheme } from "../../settings/chosenTheme";
import { followSeason } from "../../settings/season/season";
import { signedInId } from "../../state/account/account";
import { account, actions, fresh, place } from "../../state/app";
import { comeBack } from "../../state/place/comeBack";
import { arrivals, backNavigation, releases } from "../app";
import { patchWatch } from "../frame/watchLayer";
import { rowsKept } from "../pages/home/rowsKept";
import { startPolls } from "./polls";

const { clock, events } = device;

const LISTS_MS = 500;

const ready = createStore(false);
/**
 * The first page waits a moment for the account's lists, from the phone or the server: it would jump when they came.
 * Home knows its form already.
 */
export const isReady: Readable<boolean> = ready;
let stopWaiting = () => {};

function waitForLists(): void {
  // The timer of the wait before must go first. After a switch 400 ms into one wait, it would
  // otherwise show the next account's page 100 ms later.
  stopWaiting();
  const knowsForm = place.get().page === "home" && rowsKept() !== undefined;
  ready.set(knowsForm);
  if (!knowsForm) stopWaiting = clock.after(LISTS_MS, () => ready.set(true));
}

async function resendTones(): Promise<void> {
  // Imported only when the callback given to `registerPushToken` runs, so the start itself doesn't
  // wait for it.
  const { resendTonePrefs } = await import("../../settings/tones/kept");
  await resendTonePrefs();
}

/** Starts everything that runs beside the screens. */
export function startShell(): Undo {
  // First: what is kept on the device is kept for the account that is current.
  const stopAccount = account.start();
  comeBack();
  const undos: Undo[] = [
    stopAccount,
    watch(
      account,
      ({ user }) => user.id,
      () => {
        // Before the switch: that may complete the lists, and a `ready` set back afterwards would
        // hold up a page that has them.
        waitForLists();
        void fresh.switchAccount();
      },
    ),
    watch(
      fresh,
      ({ listed }) => Object.values(listed).every(Boolean),
      (all) => all && ready.set(true),
    ),
    watch(account, signedInId, (id) => void (id && registerPushToken(() => void resendTones()))),
    clearedChats.start(),
    releases.start(),
    startPolls({ ...device, api, isLiveConnected, account, actions, fresh, place }),
    arrivals.start(),
    place.subscribe(backNavigation.placeChanged),
    followSeason(),
    followTheme(),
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
      // A link that `arrivals` takes ends here. Of the others only https ones are played, and the
      // rest are dropped silently.
      if (!arrivals.openLink(url) && url.startsWith("https://"))
        patchWatch({ mounted: true, play: { url, at: clock.now() } });
    }),
  ];
  return undoAll(undos);
}
