import type { Description } from "../../core/device/media";

/** What two phones in a call tell each other directly, as JSON on the channel "ctl". */
export type CallMessage =
  | { t: "sdp"; d: Description }
  | { t: "camera"; on: boolean }
  /** `id`: of the stream that carries it */
  | { t: "screen" | "media"; on: boolean; id?: string }
  | { t: "typed-voice"; active: boolean }
  | { t: "bye" };

/** Nothing for what can't be read; what another version of the app adds is for nobody here. */
export function readCallMessage(data: unknown): CallMessage | undefined {
  try {
    const message = JSON.parse(String(data));
    return typeof message?.t === "string" ? message : undefined;
  } catch {
    return undefined;
  }
}
