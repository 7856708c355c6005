import type { Clock } from "../../core/device";
import type { Description, Peer } from "../../core/device/media";
import { waitIceGathering } from "./link";

interface NegotiationOptions {
  clock: Clock;
  peer: Peer;
  /** When the offers of both sides cross, the polite one takes its own back. */
  isPolite: boolean;
  send(description: Description): void;
}

/** Settles what a running call sends and receives, whenever either side changes it. */
export function createNegotiation({ clock, peer, isPolite, send }: NegotiationOptions) {
  let isReady = false;
  let isAnswering = false;
  let isDue = false;
  let offering: object | undefined;
  /** The next offer may arrive while the answer to ours is still being applied, and crosses nothing. */
  let isBeingAnswered = false;

  async function sendWhole(type: "offer" | "answer", isStillMeant = () => true): Promise<void> {
    // After a restart the ways to this phone are found anew.
    if (!peer.localDescription?.sdp.includes("a=candidate:")) await waitIceGathering(clock, peer);
    if (peer.localDescription?.type === type && isStillMeant()) send(peer.localDescription);
  }

  async function offer(): Promise<void> {
    const mine = {};
    offering = mine;
    try {
      await peer.setLocalDescription();
      await sendWhole("offer", () => offering === mine && peer.signalingState === "have-local-offer");
    } catch {
      // The connection's own state decides whether the call goes on.
    }
    if (offering === mine) offering = undefined;
  }

  async function hear(description: Description): Promise<void> {
    if (description.type !== "offer") return applyAnswer(description);
    const isFree = !offering && (peer.signalingState === "stable" || isBeingAnswered);
    if (!isFree && !isPolite) return;
    isAnswering = true;
    try {
      await peer.setRemoteDescription(description);
      await peer.setLocalDescription();
      await sendWhole("answer");
    } catch {
      // As above.
    }
    isAnswering = false;
    offerIfDue();
  }

  async function applyAnswer(answer: Description): Promise<void> {
    isBeingAnswered = true;
    await peer.setRemoteDescription(answer).catch(() => {
      // It came twice, or to an offer that was taken back.
    });
    isBeingAnswered = false;
  }

  /** An own offer would take the place of an answer that still waits to be sent. */
  function offerIfDue(): void {
    if (!isDue || !isReady || isAnswering) return;
    isDue = false;
    void offer();
  }

  peer.onnegotiationneeded = () => {
    isDue = true;
    offerIfDue();
  };

  return {
    hear,
    /** The way to the other side is there. */
    start(): void {
      isReady = true;
      offerIfDue();
    },
    isReady: () => isReady,
  };
}
