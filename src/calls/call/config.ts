import type { Clock } from "../../core/device";
import type { Api } from "../../core/server/server";

const CALL_CONFIG_TTL_MS = 240_000;

/** What the account may do, and where its connections find help. */
export interface CallConfig {
  audio: boolean;
  video: boolean;
  iceServers: RTCIceServer[];
}

/** Loads the configuration for calls, and again when it has grown old. */
export function createCallConfig(clock: Clock, api: Api): () => Promise<CallConfig> {
  let held: { at: number; config: Promise<CallConfig> } | undefined;
  return () => {
    // A clock that was put back makes nothing young again.
    const age = held ? clock.now() - held.at : -1;
    if (held && age >= 0 && age < CALL_CONFIG_TTL_MS) return held.config;
    const mine = { at: clock.now(), config: api<CallConfig>("/calls/config") };
    held = mine;
    mine.config.catch(() => {
      if (held === mine) held = undefined;
    });
    return mine.config;
  };
}
