import type { Channel, Sender } from "../../core/device/media";
import type { Undo } from "../../core/events";
import { createLife, untilEnd } from "../../core/life";
import { pause } from "../../core/pause";
import { applySenderEncodings, waitIceGathering } from "../../media/link/link";
import { countVoicePackets, frameAssistChannel, type SendFrame } from "./channel";
import { ASSIST_DISCONNECT_GRACE_MS, ASSIST_HEARTBEAT_MS, ASSIST_RECOVERY_MS, ASSIST_STALE_MS } from "./limits";
import type { OpenOwnerLink } from "./link";

/** What fails at once may not fill the network with tries. */
const AGAIN_MS = 1_000;
/** so long after one wish of the helper's for a new link the next one waits */
const RELINK_MS = 15_000;

/** Shows the screen to the helper, and repairs the link: only this side makes offers. */
export const openOwnerLink: OpenOwnerLink = async (options, signal) => {
  const { device, stream, publishOffer, waitAnswer, onRecovering, onOpen, onClosed } = options;
  const { clock, media } = device;
  const life = createLife();
  const peer = media.peer({ iceServers: options.iceServers, bundlePolicy: "max-bundle" });
  let gen = -1;
  let channel: Channel | undefined;
  let send: SendFrame = () => false;
  let isOpen = false;
  /** Something has come over the channel since the last answer. */
  let isHeard = true;
  let isBroken = false;
  /** What is sent has changed since the last offer. */
  let isDue = false;
  let repairing: Promise<void> | undefined;
  let mayRelink = true;
  let sound: Sender | undefined;
  /** of the helper's voice */
  let packets = 0;
  let stopGivingUp: Undo = ignore;
  let stopListening: Undo = ignore;
  let stopGrace: Undo = ignore;

  const wait = (ms: number) => life.until(pause(clock, ms));
  const after = (ms: number, run: () => void) => life.own(clock.after(ms, run));

  function close(): void {
    if (life.isOver()) return;
    life.end();
    signal.removeEventListener("abort", close);
    channel?.close();
    peer.close();
  }
  function fail(reason: "closed" | "failed"): void {
    if (life.isOver()) return;
    close();
    onClosed(reason);
  }

  function openChannel(): void {
    channel?.close();
    const next = peer.createDataChannel("assist", { ordered: true });
    channel = next;
    send = frameAssistChannel(next, options.onMessage, hearBeat);
    next.onopen = () => {
      if (channel === next) options.onChannel();
    };
  }

  function hearBeat(beat: Record<string, unknown> | null): void {
    isHeard = true;
    listen();
    if (!beat?.relink || !mayRelink) return;
    mayRelink = false;
    after(RELINK_MS, () => {
      mayRelink = true;
    });
    repair();
  }

  /** The helper says something every two seconds. */
  function listen(): void {
    stopListening();
    stopListening = isOpen ? after(ASSIST_STALE_MS, repair) : ignore;
  }

  async function negotiate(iceRestart: boolean): Promise<void> {
    const mine = ++gen;
    isDue = false;
    await life.until(peer.setLocalDescription(await life.until(peer.createOffer({ iceRestart }))));
    await life.until(waitIceGathering(clock, peer));
    await life.until(publishOffer({ type: "offer", sdp: peer.localDescription?.sdp ?? "", gen: mine }));
    const { sdp } = await life.until(waitAnswer(signal, mine));
    await life.until(peer.setRemoteDescription({ type: "answer", sdp }));
    // The link stands, and the helper is silent all the same: the knock got lost, or its app is too old to knock.
    if (!isHeard && peer.connectionState === "connected") openChannel();
    isHeard = false;
  }

  /** Offers until one is answered. The time for it goes on until the two are connected again. */
  function repair(): void {
    if (life.isOver()) return;
    if (!isBroken) {
      isBroken = true;
      stopGivingUp = after(ASSIST_RECOVERY_MS, () => fail("failed"));
      onRecovering(true);
    }
    settle();
  }

  function settle(): Promise<void> {
    repairing ??= offerAgain().finally(() => {
      repairing = undefined;
    });
    return repairing;
  }

  async function offerAgain(): Promise<void> {
    do {
      const isDone = await negotiate(isBroken).then(
        () => true,
        () => false,
      );
      // A link that stood all the time tells of no change.
      if (isDone && peer.connectionState === "connected") connected();
      else if (isDone) listen();
      else isDue = true;
      if (isDue) await wait(AGAIN_MS);
    } while (isDue);
  }

  function connected(): void {
    stopGivingUp();
    if (isBroken) onRecovering(false);
    isBroken = false;
    const isFirst = !isOpen;
    isOpen = true;
    listen();
    if (isFirst) onOpen();
  }

  peer.ontrack = ({ track, streams }) => {
    if (track.kind === "audio") options.onAudio(streams[0] ?? media.stream([track]));
  };
  // The helper has opened the app anew, which knows nothing of the old channel, and can hear of another one from now on.
  peer.ondatachannel = ({ channel: knock }) => {
    knock.close();
    openChannel();
  };
  peer.onconnectionstatechange = () => {
    stopGrace();
    const { connectionState } = peer;
    if (connectionState === "connected") connected();
    if (connectionState === "closed") fail("closed");
    if (connectionState === "failed") repair();
    if (connectionState === "disconnected") stopGrace = after(ASSIST_DISCONNECT_GRACE_MS, repair);
  };

  openChannel();
  const [picture] = stream.getVideoTracks();
  const screen = picture && peer.addTrack(picture, stream);
  const voice = peer.addTransceiver("audio", { direction: "sendrecv" });
  life.own(clock.every(ASSIST_HEARTBEAT_MS, () => send({ k: "hb", t: clock.now() })));
  signal.addEventListener("abort", close);
  try {
    if (signal.aborted) throw signal.reason;
    await Promise.race([negotiate(false), untilEnd(life)]);
  } catch (error) {
    close();
    throw error;
  }
  void applySenderEncodings(peer, screen, "good", true);

  return {
    send: (frame) => send(frame),
    setMic: (track) => voice.sender.replaceTrack(track),
    async addSend(track) {
      // The place that was made for the first sound is good for all.
      if (sound) await sound.replaceTrack(track);
      else {
        sound = peer.addTrack(track, media.stream([track]));
        isDue = true;
        await settle();
      }
      return () => void sound?.replaceTrack(null).catch(ignore);
    },
    async hasHeard() {
      const before = packets;
      packets = await countVoicePackets(peer);
      return packets > before;
    },
    close,
  };
};

/** A link that is closed takes and gives nothing. */
function ignore(): void {}
