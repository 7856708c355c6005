import type { Clock } from "../../core/device";
import type { Peer, Sender } from "../../core/device/media";
import type { Undo } from "../../core/events";
import { audioBitrateFor, audioEncodingParams } from "../../settings/media/audio";
import type { NetworkLevel } from "../../settings/media/network";
import { dataSaverLimits, type SenderLimits, senderLimits } from "../../settings/media/senders";
import { readPrefs } from "../../settings/prefs/prefs";
import { callVideoProfile, screenVideoProfile } from "../capture/constraints";

export type LinkGrade = NetworkLevel;

export const ICE_GATHER_TIMEOUT_MS = 3_000;
/** what else may be found when the internet has answered once */
const MORE_CANDIDATES_MS = 200;
const GRADE_EVERY_MS = 3_000;

/** Comes back when the local description may be sent whole: candidates are never sent one by one. */
export function waitIceGathering(clock: Clock, peer: Peer): Promise<void> {
  const found = () => peer.localDescription?.sdp ?? "";
  return new Promise((resolve) => {
    let isSeenOutside = false;
    const undo = [
      clock.after(ICE_GATHER_TIMEOUT_MS, finish),
      listen("icegatheringstatechange", () => peer.iceGatheringState === "complete" && finish()),
      listen("icecandidate", () => {
        if (isSeenOutside || !/ typ (srflx|relay) /.test(found())) return;
        isSeenOutside = true;
        undo.push(clock.after(MORE_CANDIDATES_MS, finish));
      }),
    ];
    // When a restart begins, the state is still the last one's and nothing is found yet.
    if (peer.iceGatheringState === "complete" && found().includes("a=candidate:")) finish();

    function listen(event: "icecandidate" | "icegatheringstatechange", run: () => void): Undo {
      peer.addEventListener(event, run);
      return () => peer.removeEventListener(event, run);
    }
    function finish(): void {
      for (const stop of undo) stop();
      resolve();
    }
  });
}

/** Sets what each sender may use of a link of this grade. A shared screen stays sharp unless it is sent as motion. */
export async function applySenderEncodings(
  peer: Peer,
  screenSender?: Sender | null,
  grade: LinkGrade = "good",
  motion = false,
): Promise<void> {
  const { dataSaverCalls, callQuality, screenQuality, noise } = readPrefs();
  const saved = (limits: SenderLimits, quality: string) =>
    dataSaverCalls || quality === "saver" ? dataSaverLimits(limits) : limits;
  const call = saved(senderLimits(grade, callVideoProfile()), callQuality);
  const screen = saved(senderLimits(grade, screenVideoProfile(), true), screenQuality);

  for (const sender of peer.getSenders()) {
    const { track } = sender;
    if (!track) continue;
    try {
      const parameters = sender.getParameters();
      const encoding = parameters.encodings?.[0] ?? {};
      if (!parameters.encodings?.length) parameters.encodings = [encoding];
      if (track.kind === "audio") {
        Object.assign(encoding, audioEncodingParams(audioBitrateFor(noise, call.audio.maxBitrate)));
        track.contentHint = "speech";
      } else {
        const isScreen = sender === screenSender;
        const { maxBitrate, maxFramerate, scale } = (isScreen ? screen : call).video;
        Object.assign(encoding, { maxBitrate, maxFramerate, scaleResolutionDownBy: scale });
        const isSharp = isScreen && !motion;
        parameters.degradationPreference = isSharp ? "maintain-resolution" : "balanced";
        track.contentHint = isSharp ? "detail" : "motion";
      }
      await sender.setParameters(parameters);
    } catch {
      // It goes on with what it had, and the others get theirs.
    }
  }
}

/** Tells every few seconds how good the link is. */
export function watchLinkGrade(clock: Clock, peer: Peer, onGrade: (grade: LinkGrade) => void): Undo {
  let before = { lost: 0, received: 0 };
  let isWatching = true;

  async function measure(): Promise<void> {
    const now = { lost: 0, received: 0 };
    let roundTrip = 0;
    (await peer.getStats()).forEach((report) => {
      const { type, state, nominated, currentRoundTripTime: seconds } = report;
      if (type === "candidate-pair" && state === "succeeded" && nominated && seconds !== undefined)
        roundTrip = seconds * 1000;
      if (type !== "inbound-rtp") return;
      now.lost += report.packetsLost ?? 0;
      now.received += report.packetsReceived ?? 0;
    });
    const lost = now.lost - before.lost;
    const packets = lost + now.received - before.received;
    before = now;
    if (isWatching) onGrade(gradeOf(packets > 0 ? lost / packets : 0, roundTrip));
  }

  const stop = clock.every(GRADE_EVERY_MS, () => {
    measure().catch(() => {
      // The next statistics will tell.
    });
  });
  return () => {
    isWatching = false;
    stop();
  };
}

/** `loss` from 0 to 1, `roundTrip` in ms */
export function gradeOf(loss: number, roundTrip: number): LinkGrade {
  if (loss > 0.1 || roundTrip > 600) return "poor";
  return loss > 0.03 || roundTrip > 300 ? "fair" : "good";
}
