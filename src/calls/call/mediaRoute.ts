/*
 * Carries out the person's choice of who hears the media they play during a call. A choice, a
 * refresh or a newly playing medium leads to `apply`, which gets a plan, withdraws what was sent
 * before, sets what is heard here and then sends the element's routed track or a capture of the
 * phone's sound. `latest` marks the newest run, so an older one still waiting for its capture
 * neither sends nor reports. `stopSending` and `giveBack` hold the undo of what is in force, and
 * both run when the life ends.
 */
import type { Device } from "../../core/device";
import type { Peer, Sender } from "../../core/device/media";
import type { Undo } from "../../core/events";
import type { Life } from "../../core/life";
import { screenPlugin } from "../../core/native/screen";
import { startDeviceSoundCapture } from "../../media/capture/deviceSound";
import { trackGenerator } from "../../media/capture/pictures";
import {
  classifyMediaSource,
  isSent,
  MEDIA_ROUTE_MODES,
  type MediaRouteMode,
  type MediaRoutePlan,
  mediaRouteProblem,
  planMediaRoute,
} from "./mediaRoutePlan";
import { type MediumRouter, routeMediaElement, routerOf } from "./mediumRouter";
import type { CallMessage } from "./messages";
import type { CallMedia } from "./state";

const MODE_KEY = "zorva.call.mediaRoute";

/**
 * The plugin, the track generator and AudioData are needed together; if one is missing, the plan
 * can't choose "device".
 */
const canCaptureDeviceSound = () =>
  screenPlugin() !== undefined && trackGenerator() !== undefined && "AudioData" in globalThis;

/** The last medium that has played in the app, for a call that begins later. */
export function rememberMedium({ events }: Pick<Device, "events">): () => HTMLMediaElement | undefined {
  let last: HTMLMediaElement | undefined;
  // An event without a medium keeps the last one, while a medium without `currentSrc` clears it,
  // so that an older element isn't taken for the one now playing.
  events.listen("audio-playing", (medium) => {
    // What an outside player shows can't be sent.
    if (medium) last = "currentSrc" in medium ? (medium as HTMLMediaElement) : undefined;
  });
  // Judged at the time of asking: an element that has left the page or lost its source counts as
  // none.
  return () => (last?.isConnected && last.currentSrc ? last : undefined);
}

interface MediaRouteOptions {
  device: Pick<Device, "events" | "media" | "page" | "storage">;
  peer: Peer;
  life: Life;
  medium(): HTMLMediaElement | undefined;
  view(): CallMedia;
  patch(part: Partial<CallMedia>): void;
  tell(message: CallMessage): void;
}

/** Lets the other side hear what the person plays, here or in other apps, or keeps it from either. */
export function createMediaRoute({ device, peer, life, medium, view, patch, tell }: MediaRouteOptions) {
  const { events, media, page, storage } = device;
  /** the same for all that is sent during the call */
  const stream = media.stream([]);
  let mode = readMode();
  let latest = {};
  let stopSending: Undo = () => {};
  let giveBack: Undo = () => {};

  // Accepts only an id from the list. A missing or unknown value, like storage that throws, gives
  // "mine", with which nothing is sent.
  function readMode(): MediaRouteMode {
    try {
      const kept = storage.getItem(MODE_KEY);
      return MEDIA_ROUTE_MODES.find(({ id }) => id === kept)?.id ?? "mine";
    } catch {
      return "mine";
    }
  }

  const isTalking = () => peer.connectionState === "connected";

  async function apply(): Promise<void> {
    // An object equals only itself, so `latest === mine` holds until another run or the end of the
    // life replaces it.
    const mine = {};
    latest = mine;
    const element = medium();
    const plan = planMediaRoute(mode, {
      inApp: classifyMediaSource(element?.currentSrc ?? "", page.origin),
      deviceCapture: canCaptureDeviceSound(),
      sharingScreen: view().isSharing,
    });
    // The old track goes before another is added. A change from "both" to "theirs" therefore tells
    // off and then on again, with the same stream id.
    stopSending();
    let { notes } = plan;
    try {
      const router = element && hearHere(element, plan);
      if (plan.send === "in-app" && router) sendMedium(router);
      if (plan.send === "device") await sendDeviceSound(() => latest === mine);
    } catch (error) {
      // For an older run `stopSending` may already belong to its successor, so only the newest may
      // call it.
      if (latest === mine) stopSending();
      notes = [mediaRouteProblem((error as Error).message), ...notes];
    }
    if (latest === mine) patch({ soundMode: mode, soundNotes: notes });
  }

  /** What was routed once is heard through its router only. */
  function hearHere(element: HTMLMediaElement, { local, send }: MediaRoutePlan): MediumRouter | undefined {
    const isOn = local === "on";
    // Only sending creates a router. Otherwise an existing one is looked up, so that an element
    // isn't bound to an audio context merely to be heard or hushed.
    const router = send === "in-app" ? routeMediaElement(element) : routerOf(element);
    // Undoes the hold on the element handled before, which may be a different one, and only then
    // sets this one.
    giveBack();
    giveBack = () => {};
    if (router) {
      router.resume().catch(() => {
        // It goes on with the next touch.
      });
      router.setLocal(isOn);
      giveBack = () => router.setLocal(true);
    } else if (!isOn && !element.muted) {
      // An element that was muted already doesn't come here, so giving back won't unmute what the
      // person had silenced.
      element.muted = true;
      giveBack = () => {
        element.muted = false;
      };
    }
    return router;
  }

  function sendMedium(router: MediumRouter): void {
    // The router is kept and used again for its element. Its undo therefore closes the gain and
    // leaves the track alone, because a stopped track can't be started again.
    router.setSend(true);
    send(router.track, () => router.setSend(false));
  }

  async function sendDeviceSound(isWanted: () => boolean): Promise<void> {
    const capture = await life.until(startDeviceSoundCapture(), (late) => late.stop());
    // Another choice may have been made while the capture was starting; then it is stopped at once
    // and never sent.
    if (isWanted()) send(capture.track, capture.stop);
    else capture.stop();
  }

  function send(track: MediaStreamTrack, stop: Undo): void {
    tell({ t: "media", on: true, id: stream.id });
    const sender: Sender = peer.addTrack(track, stream);
    stopSending = () => {
      // Replaced first, so that a second call does nothing.
      stopSending = () => {};
      // On a closed connection `removeTrack` would throw, and `stop` below would be skipped.
      if (peer.signalingState !== "closed") peer.removeTrack(sender);
      tell({ t: "media", on: false });
      stop();
    };
  }

  life.own(() => {
    // Makes a run that still waits for its capture stop it instead of sending it after the end.
    latest = {};
    stopSending();
    giveBack();
  });
  life.own(events.listen("audio-playing", (element) => void (element && isTalking() && apply())));
  patch({ soundMode: mode });
  return {
    /** The call has connected, or the screen is shared or not any more. */
    refresh: () => void (isTalking() && isSent(mode) && apply()),
    choose(next: MediaRouteMode): void {
      mode = next;
      try {
        storage.setItem(MODE_KEY, next);
      } catch {
        // It holds for this call.
      }
      void apply();
    },
  };
}
