import type { Channel, Peer } from "../../core/device/media";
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
export async function countDecodedFrames(peer: Pick<Peer, "getStats">): Promise<number> {
  try {
    let frames = 0;
    (await peer.getStats()).forEach(({ type, kind, framesDecoded = 0 }) => {
      if (type === "inbound-rtp" && kind === "video") frames += framesDecoded;
    });
    return frames;
  } catch {
    return -1;
  }
}
