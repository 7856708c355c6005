/*
 * Answers the owner's offers on one peer connection and passes the screen, the sound and the
 * frames that arrive to the callbacks in the options. Opening lasts until the first offer is
 * answered, which may be before the two are connected; later offers come in through `accept` and
 * join the same queue. A timer sends heartbeats that tell how the picture fares, while silence or
 * a lost connection is told as recovering. Both ways to end share one life: `close` is silent, and
 * `fail` also calls `onClosed`.
 */
import type { Transceiver } from "../../core/device/media";
import type { Undo } from "../../core/events";
import { createLife, untilEnd } from "../../core/life";
import { waitIceGathering } from "../../media/link/link";
import { countDecodedFrames, frameAssistChannel, type SendFrame } from "./channel";
import { ASSIST_HEARTBEAT_MS, ASSIST_RECOVERY_MS, ASSIST_STALE_MS } from "./limits";
import type { OpenHelperLink } from "./link";
import type { AssistDescription } from "./record";

/** so long no new picture may come before the owner is asked for a new link */
const STILL_MS = 6_000;

/** Sees the owner's screen. Only the owner makes offers; this side answers each once. */
export const openHelperLink: OpenHelperLink = async (options, signal) => {
  const { clock, media } = options.device;
  const { onRecovering, onOpen, onClosed } = options;
  const life = createLife();
  const peer = media.peer({ iceServers: options.iceServers, bundlePolicy: "max-bundle" });
  let newest = -1;
  let lastAnswer: Promise<void> = Promise.resolve();
  let voice: Transceiver | undefined;
  let send: SendFrame = () => false;
  let isOpen = false;
  let isTold = false;
  let pictures = -1;
  /** ms without a new picture */
  let still = 0;
  let stopGivingUp: Undo = ignore;
  let stopListening: Undo = ignore;

  const after = (ms: number, run: () => void) => life.own(clock.after(ms, run));

  function close(): void {
    // The life ends before the peer closes, so whatever the closing sets off finds it over in
    // `fail`, and `onClosed` isn't called.
    if (life.isOver()) return;
    life.end();
    signal.removeEventListener("abort", close);
    peer.close();
  }
  function fail(reason: "closed" | "failed"): void {
    if (life.isOver()) return;
    close();
    onClosed(reason);
  }
  function tell(isRecovering: boolean): void {
    if (isTold !== isRecovering) onRecovering(isRecovering);
    isTold = isRecovering;
  }

  /** The owner says something every two seconds. */
  function listen(): void {
    stopListening();
    if (!isOpen) return;
    // That is four heartbeats of 2000 ms. Before the first connection nothing is timed, as
    // `isOpen` is still false.
    stopListening = after(ASSIST_STALE_MS, () => tell(true));
    if (peer.connectionState === "connected") tell(false);
  }

  async function beat(): Promise<void> {
    const f = await countDecodedFrames(peer);
    still = f === pictures ? still + ASSIST_HEARTBEAT_MS : 0;
    pictures = f;
    // With a beat every 2000 ms, `still` goes 2000, 4000, 6000, 8000, so the fourth beat without a
    // new picture asks for a new link. It then counts from 0 again, and does not ask with every
    // beat.
    const isStalled = isOpen && peer.connectionState === "connected" && f >= 0 && still > STILL_MS;
    if (isStalled) still = 0;
    send({ k: "hb", t: clock.now(), f, ...(isStalled && { relink: 1 }) });
  }

  async function answer({ sdp, gen }: AssistDescription): Promise<void> {
    // `accept` has raised `newest` by now: if 3 and 4 wait while 2 is being answered, 3 is dropped
    // here and 4 is answered.
    if (gen < newest) return;
    await life.until(peer.setRemoteDescription({ type: "offer", sdp }));
    voice ??= peer.getTransceivers().find(({ receiver }) => receiver.track.kind === "audio");
    // This has to come before the answer is created. A transceiver made by an offer only receives,
    // and `setMic` could then send nothing without another exchange.
    if (voice && voice.direction !== "sendrecv") voice.direction = "sendrecv";
    await life.until(peer.setLocalDescription(await life.until(peer.createAnswer())));
    await life.until(waitIceGathering(clock, peer));
    await life.until(options.publishAnswer({ type: "answer", sdp: peer.localDescription?.sdp ?? "", gen }));
  }

  /** One after the other; of those that wait only the newest counts. */
  function accept(offer: AssistDescription): Promise<void> {
    if (offer.gen <= newest) return lastAnswer;
    newest = offer.gen;
    const next = () => answer(offer);
    // `next` stands for both outcomes, or one failed answer would block all later offers.
    lastAnswer = lastAnswer.then(next, next);
    return lastAnswer;
  }

  peer.ontrack = ({ track, streams, transceiver }) => {
    const stream = streams[0] ?? media.stream([track]);
    if (track.kind !== "audio") return options.onStream(stream);
    // The first audio place is kept for the microphone; a sound that the owner adds later may not
    // take it over.
    voice ??= transceiver;
    options.onAudio(stream);
  };
  peer.ondatachannel = ({ channel }) => {
    if (channel.label === "assist") send = frameAssistChannel(channel, options.onMessage, listen);
  };
  peer.onconnectionstatechange = () => {
    // Each change of state starts the count anew: disconnected at 0 s and failed at 10 s gives up
    // at 55 s.
    stopGivingUp();
    const { connectionState } = peer;
    if (connectionState === "closed") fail("closed");
    if (connectionState === "failed" || connectionState === "disconnected") {
      tell(true);
      stopGivingUp = after(ASSIST_RECOVERY_MS, () => fail("failed"));
    }
    if (connectionState !== "connected") return;
    const isFirst = !isOpen;
    isOpen = true;
    listen();
    // The owner's channel was for an app that is gone. Older web views lose the next one, too, if it is opened before this.
    if (isFirst && newest > 0) peer.createDataChannel("knock");
    if (isFirst) onOpen();
  };

  life.own(clock.every(ASSIST_HEARTBEAT_MS, () => void beat()));
  signal.addEventListener("abort", close);
  try {
    // A signal that was aborted earlier fires no event any more, so the listener alone would miss
    // it.
    if (signal.aborted) throw signal.reason;
    await Promise.race([options.waitOffer(signal).then(accept), untilEnd(life)]);
  } catch (error) {
    close();
    throw error;
  }

  return {
    // `send` is looked up at each call, because every new channel of the owner's replaces it.
    send: (frame) => send(frame),
    setMic: async (track) => voice?.sender.replaceTrack(track),
    accept,
    close,
  };
};

/** Nothing was waited for. */
function ignore(): void {}
