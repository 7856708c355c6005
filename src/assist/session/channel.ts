import type { Channel, Peer, PeerReport } from "../../core/device/media";
import type { HelperFrame, OwnerFrame } from "./frames";
import { ASSIST_FRAME_MAX } from "./limits";

const HEARTBEAT = '{"k":"hb"';

/** False when the frame was not sent. */
export type SendFrame = (frame: OwnerFrame | HelperFrame) => boolean;

/**
 * Listens to a channel and gives what sends over it. `onHeartbeat` hears of every sign of life: a heartbeat as it is,
 * anything else as null, before `onMessage` gets it.
 */
export function frameAssistChannel(
  channel: Channel,
  onMessage: (text: string) => void,
  onHeartbeat: (beat: Record<string, unknown> | null) => void,
): SendFrame {
  channel.onmessage = ({ data }) => {
    if (typeof data !== "string" || data.length > ASSIST_FRAME_MAX) return;
    if (data.startsWith(HEARTBEAT)) return onHeartbeat(readBeat(data));
    onHeartbeat(null);
    onMessage(data);
  };
  return (frame) => {
    if (channel.readyState !== "open") return false;
    const text = JSON.stringify(frame);
    if (text.length > ASSIST_FRAME_MAX) return false;
    try {
      channel.send(text);
      return true;
    } catch {
      return false; // it has closed, or can't take more for now
    }
  };
}

function readBeat(text: string): Record<string, unknown> | null {
  try {
    return JSON.parse(text);
  } catch {
    return null;
  }
}

/** The pictures that have been decoded so far, or -1 when the platform doesn't tell. */
export const countDecodedFrames = (peer: Pick<Peer, "getStats">): Promise<number> =>
  count(peer, "video", ({ framesDecoded = 0 }) => framesDecoded);

/** Grows as long as the other side's microphone is open. */
export const countVoicePackets = (peer: Pick<Peer, "getStats">): Promise<number> =>
  count(peer, "audio", ({ packetsReceived = 0 }) => packetsReceived);

async function count(
  peer: Pick<Peer, "getStats">,
  kind: string,
  read: (report: PeerReport) => number,
): Promise<number> {
  try {
    let sum = 0;
    (await peer.getStats()).forEach((report) => {
      if (report.type === "inbound-rtp" && report.kind === kind) sum += read(report);
    });
    return sum;
  } catch {
    return -1;
  }
}
