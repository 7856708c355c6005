import { readStoppedShares } from "../../chat/cards/stoppedShares";
import { clearedChats } from "../../chat/list/state";
import { api, device, isLiveConnected, sealLegacyCache } from "../../core/app";
import type { Undo } from "../../core/events";
import { undoAll } from "../../core/events";
import { registerPushToken, watchSharedContent } from "../../core/native/launch";
import { createStore, type Readable, watch } from "../../core/store";
import { alerts } from "../../settings/app";
import { followTheme } from "../../settings/chosenTheme";
import { followSeason } from "../../settings/season/season";
import { followRestart } from "../../settings/update/restart";
import { signedInId } from "../../state/account/account";
import { account, actions, fresh, place } from "../../state/app";
import { comeBack } from "../../state/place/comeBack";
import { arrivals, backNavigation, releases } from "../app";
import { patchWatch } from "../frame/watchLayer";
import { rowsKept } from "../pages/home/rowsKept";
import { startPolls } from "./polls";

const { clock, events, storage } = device;

const LISTS_MS = 500;
const TIDY_AFTER_MS = 4_000;

const ready = createStore(false);
/**
 * The first page waits a moment for the account's lists, from the phone or the server: it would jump when they came.
 * Home knows its form already.
 */
export const isReady: Readable<boolean> = ready;
let stopWaiting = () => {};

function waitForLists(): void {
  stopWaiting();
  const knowsForm = place.get().page === "home" && rowsKept() !== undefined;
  ready.set(knowsForm);
  if (!knowsForm) stopWaiting = clock.after(LISTS_MS, () => ready.set(true));
}

async function resendTones(): Promise<void> {
  const { resendTonePrefs } = await import("../../settings/tones/kept");
  await resendTonePrefs();
}

/** A place that was stopped without a network is still shown to others. Nobody may open its chat again. */
async function tellStoppedShares(id: string): Promise<void> {
  if (readStoppedShares(storage, id).length === 0) return;
  await import("../../chat/cards/state").catch(() => {
    // The next start tells it.
  });
}

/** What the phone keeps is put in order once the first page stands. */
async function tidy(): Promise<void> {
  await sealLegacyCache();
  const { chats, clockOffset } = fresh.get();
  const chat = await import("../../chat/app").catch(() => undefined);
  await chat?.dropExpired(Object.keys(chats), clock.now() + clockOffset);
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
    watch(account, signedInId, (id) => void (id && tellStoppedShares(id))),
    clearedChats.start(),
    releases.start(),
    startPolls({ ...device, api, isLiveConnected, account, actions, fresh, place }),
    alerts.start(),
    followRestart(),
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
      if (!arrivals.openLink(url) && url.startsWith("https://"))
        patchWatch({ mounted: true, play: { url, at: clock.now() } });
    }),
    clock.after(TIDY_AFTER_MS, () => void tidy()),
  ];
  return undoAll(undos);
}
