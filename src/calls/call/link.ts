/*
 * Builds the connection of one call around a single peer and a single `life`. It checks device and
 * account, creates the peer, opens the microphone, and then ties negotiation, both sides' media,
 * the sound route and the upkeep of the connection to them. The first offer and answer leave
 * through `whole`, which the caller passes on by way of the server. Once the control channel is
 * open, later descriptions, the state of camera and screen, and the goodbye travel over it
 * directly. The two phones use the returned methods in a fixed order: the caller `offer` and then
 * `accept`, the callee only `answer`.
 */
import type { Device } from "../../core/device";
import type { Description } from "../../core/device/media";
import type { Life } from "../../core/life";
import { stopTracks } from "../../core/media";
import type { CallMode } from "../../core/records";
import { callMicConstraints } from "../../media/capture/constraints";
import type { CallConfig } from "../../media/link/config";
import { waitIceGathering } from "../../media/link/link";
import { createNegotiation } from "../../media/link/negotiation";
import { opusProfileFor, tuneOpusSdp } from "../../settings/media/audio";
import { mediaErrorMessage } from "../../settings/permissions/mediaError";
import { readPrefs } from "../../settings/prefs/prefs";
import { keepConnection } from "./keeping";
import { createMediaRoute } from "./mediaRoute";
import { type CallMessage, readCallMessage } from "./messages";
import { createOwnMedia } from "./ownMedia";
import type { CallMedia } from "./state";
import { followTheirMedia } from "./theirMedia";
import type { VoiceLine } from "./typedVoice";

/** so long the last words take to leave */
const BYE_WAIT_MS = 120;

export interface LinkPhone {
  device: Pick<Device, "clock" | "events" | "media" | "network" | "page" | "storage">;
  loadCallConfig(): Promise<CallConfig>;
  /** Fails with the reason in words. */
  allow(what: "microphone" | "camera", why: "call" | "video", unwanted?: AbortSignal): Promise<void>;
  /** what the app's players have played last */
  medium(): HTMLMediaElement | undefined;
}

/**
 * Made anew for each call, while `LinkPhone` holds what the app offers to any of them.
 */
interface LinkOptions {
  mode: CallMode;
  /** the callee */
  isPolite: boolean;
  life: Life;
  view(): CallMedia;
  patch(part: Partial<CallMedia>): void;
  onConnected(): void;
  /** It can't be kept. */
  onBroken(why: string): void;
  /** The other side says that it hangs up. */
  onBye(): void;
  /** The other side has gone without a word. */
  onVanished(): void;
  /** Something in the call failed; an empty text takes that back. */
  complain(problem: string): void;
}

export type CallLink = Awaited<ReturnType<typeof buildCallConnection>>;

/** Opens the microphone and a connection for a call. Fails with the reason in words; all of it ends with `life`. */
export async function buildCallConnection({ device, loadCallConfig, allow, medium }: LinkPhone, options: LinkOptions) {
  const { mode, isPolite, life, view, patch, complain } = options;
  const { clock, media } = device;
  if (!media.offers("microphone") || !media.offers("peer")) throw new Error("هذا الجهاز لا يدعم المكالمات.");
  const config = await life.until(loadCallConfig());
  // `mode` is itself the name of a field in the configuration, so a video call reads
  // `config.video`. Anything but a plain `true`, a missing field included, refuses the call.
  if (config[mode] !== true) throw new Error("هذه الميزة غير مفعلة لحسابك حالياً.");

  // It looks for its ways while the microphone opens. With a larger pool the first restart would find none.
  const peer = media.peer({ iceServers: config.iceServers, bundlePolicy: "max-bundle", iceCandidatePoolSize: 1 });
  // The delay lets a "bye" sent just before the life ends still get out; closing at once could
  // drop it. Owned before the microphone is asked for, so a refusal there doesn't leave the peer
  // open after the call's end.
  life.own(() => clock.after(BYE_WAIT_MS, () => peer.close()));

  await life.until(allow("microphone", mode === "video" ? "video" : "call", life.ended));
  const own = await life.until(media.microphone(callMicConstraints()), stopTracks).catch((error) => {
    throw new Error(mediaErrorMessage(error));
  });
  // The track has to be on the peer before `offer` or `answer` runs, or the first description
  // would offer no sound from here.
  for (const track of own.getAudioTracks()) peer.addTrack(track, own);

  // With `negotiated`, neither side announces the channel: both must create it themselves with the
  // same id, 0. It exists before the first description, so that one already makes room for it.
  const channel = peer.createDataChannel("ctl", { negotiated: true, id: 0 });
  function sendControl(message: CallMessage): void {
    // Messages before the channel opens, or after it closes, are dropped and not queued. That is
    // why `onopen` tells the camera's state afresh.
    if (channel.readyState === "open") channel.send(JSON.stringify(message));
  }

  const negotiation = createNegotiation({
    clock,
    peer,
    isPolite,
    send: (d) => sendControl({ t: "sdp", d: tuneCallDescription(d) }),
  });
  const theirs = followTheirMedia({ clock, media, peer, life, patch });
  const mine = createOwnMedia({
    device,
    peer,
    life,
    mode,
    own,
    allowCamera: () => allow("camera", "video", life.ended),
    isReady: negotiation.isReady,
    // `keeping` is declared further down and needs `mine` itself, so it may only be reached
    // through this arrow, later. Read while `createOwnMedia` is still running, it would throw; the
    // same goes for `sound` in `onShared`.
    linkLevel: () => keeping.level(),
    view,
    patch,
    tell: sendControl,
    complain,
    onShared: () => sound.refresh(),
  });
  const sound = createMediaRoute({ device, peer, life, medium, view, patch, tell: sendControl });
  const keeping = keepConnection({
    device,
    peer,
    life,
    isPolite,
    isReady: negotiation.isReady,
    screenSender: mine.screenSender,
    patch,
    // Runs again after a cut that healed, not just the first time, so whatever is called here must
    // bear repeating.
    onConnected() {
      options.onConnected();
      sound.refresh();
    },
    onBroken: options.onBroken,
  });
  patch({ isOpen: true, mayShow: config.video === true, isVideo: mode === "video" });

  channel.onopen = () => {
    negotiation.start();
    if (mode !== "video") return;
    sendControl({ t: "camera", on: view().isCameraOn });
    patch({ isCameraInvited: !view().isCameraOn });
  };
  channel.onmessage = ({ data }) => {
    const message = readCallMessage(data);
    // The channel outlives the call by `BYE_WAIT_MS`, and what arrives in that time must no longer
    // change anything.
    if (message && !life.isOver()) handleControlMessage(message);
  };
  channel.onclose = () => {
    if (!life.isOver()) options.onVanished();
  };

  function handleControlMessage(message: CallMessage): void {
    switch (message.t) {
      case "sdp":
        void negotiation.hear(message.d);
        return;
      case "camera":
        theirs.cameraChanged(message.on);
        // A camera that goes off doesn't take `isVideo` back. In an audio call, their camera going
        // on invites this person to turn on theirs, unless it already runs; going off withdraws
        // the invitation.
        if (message.on) patch({ isVideo: true });
        if (mode === "audio") patch({ isCameraInvited: message.on && !view().isCameraOn });
        return;
      case "screen":
        // An empty id stands for "no screen", so `on` without an id counts the same as off.
        theirs.screenChanged(message.on ? (message.id ?? "") : "");
        return;
      case "media":
        theirs.soundChanged(message.on ? (message.id ?? "") : "");
        return;
      case "typed-voice":
        if (typeof message.active === "boolean") theirs.voiceChanged(message.active);
        return;
      case "bye":
        options.onBye();
    }
  }

  /** The server passes on one description from each side, with every way to this phone in it. */
  async function whole(description: Description): Promise<Description> {
    // Setting the local description starts the search for candidates. They show up in
    // `peer.localDescription`, not in the object passed in, which is why it is read again after
    // the wait.
    await life.until(peer.setLocalDescription(tuneCallDescription(description)));
    await life.until(waitIceGathering(clock, peer));
    // What the browser gives here may still grow.
    const { type, sdp } = peer.localDescription ?? description;
    // No later candidates are sent after this description, so one without any would leave the
    // other side nothing to connect to. Failing here gives the reason at once instead of a long
    // wait.
    if (sdp.includes("a=candidate:")) return { type, sdp };
    throw new Error("تعذر تجهيز مسار الاتصال على هذه الشبكة. يلزم خادم ترحيل TURN للشبكات المقيدة.");
  }

  /** What speaks in the microphone's place. */
  const line: VoiceLine = {
    voice() {
      const [mic] = own.getAudioTracks();
      // The sender is found by the microphone's own track. While another track has taken its
      // place, or the connection is down, there is no match and `voice` gives `undefined`.
      const sender = peer.getSenders().find(({ track }) => track === mic);
      return peer.connectionState === "connected" && mic && sender ? { mic, sender } : undefined;
    },
    isOver: life.isOver,
    announce: (active) => sendControl({ t: "typed-voice", active }),
    complain,
  };

  return {
    ...mine,
    line,
    giveUpIn: keeping.giveUpIn,
    /** After a tap, which some platforms wait for. */
    async playVoice(): Promise<void> {
      if (!(await theirs.play())) complain("اسمح بتشغيل الصوت في المتصفح.");
    },
    routeSound: sound.choose,
    muteTheirSound: theirs.muteSound,
    sayBye: () => sendControl({ t: "bye" }),
    offer: async () => whole(await life.until(peer.createOffer())),
    async answer(offer: Description): Promise<Description> {
      // The offer must be in place first: a peer can't create an answer without one.
      await life.until(peer.setRemoteDescription(offer));
      return whole(await life.until(peer.createAnswer()));
    },
    // Resolves when the answer is applied, which is earlier than connected; that is reported
    // through `onConnected`.
    accept: (answer: Description) => life.until(peer.setRemoteDescription(answer)),
  };
}

/**
 * Reads the noise preference at each call, so a change during a call takes effect with the next
 * description.
 */
const tuneCallDescription = ({ type, sdp }: Description): Description => ({
  type,
  sdp: tuneOpusSdp(sdp, opusProfileFor(readPrefs().noise)),
});
