import type { Clock } from "../../core/device";
import type { Api } from "../../core/server/server";

const GOOD_FOR_MS = 240_000;

/** Who helps phones to find each other, read once for all links of some minutes. */
export function createIceServers(clock: Clock, api: Api): () => Promise<RTCIceServer[]> {
  let reading: Promise<RTCIceServer[]> | undefined;
  return () => {
    if (reading) return reading;
    const own = api<{ iceServers?: RTCIceServer[] }>("/rooms", { action: "ice" }).then(
      ({ iceServers = [] }) => iceServers,
    );
    const forget = () => {
      if (reading === own) reading = undefined;
    };
    reading = own;
    own.then(() => clock.after(GOOD_FOR_MS, forget), forget);
    return own;
  };
}
