import type { Clock } from "../../core/device";
import type { Api } from "../../core/server/server";

const CALL_CONFIG_TTL_MS = 240_000;

/** What the account may do, and where its connections find help. */
export interface CallConfig {
  audio: boolean;
  video: boolean;
  iceServers: RTCIceServer[];
}

/** Loads once for all who ask within some minutes, and anew after a failure. */
function keepFresh<Answer>(clock: Clock, load: () => Promise<Answer>): () => Promise<Answer> {
  let held: { at: number; answer: Promise<Answer> } | undefined;
  return () => {
    // A clock that was put back makes nothing young again.
    const age = held ? clock.now() - held.at : -1;
    if (held && age >= 0 && age < CALL_CONFIG_TTL_MS) return held.answer;
    const mine = { at: clock.now(), answer: load() };
    held = mine;
    mine.answer.catch(() => {
      if (held === mine) held = undefined;
    });
    return mine.answer;
  };
}

/** The configuration for calls. */
export const createCallConfig = (clock: Clock, api: Api) => keepFresh(clock, () => api<CallConfig>("/calls/config"));

/** Who helps the phones of a room to find each other. */
export const createIceServers = (clock: Clock, api: Api) =>
  keepFresh(clock, async () => {
    const { iceServers = [] } = await api<{ iceServers?: RTCIceServer[] }>("/rooms", { action: "ice" });
    return iceServers;
  });
