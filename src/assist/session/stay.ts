import type { Life } from "../../core/life";
import type { HelperLink, OwnerLink } from "./link";
import type { AssistPhone } from "./phone";
import type { Protection } from "./protection";
import type { AssistSessionRecord } from "./record";
import type { Signalling } from "./signalling";
import type { AssistDevice, AssistView } from "./view";
import type { Voice } from "./voice";

export interface End {
  reason: string;
  by?: string | undefined;
  status?: AssistSessionRecord["status"];
  /** The server doesn't know yet. */
  isOwed?: boolean;
  /** how it is told */
  action?: "end" | "cancel-code" | "decline";
}

/** One session on this phone, as those who run it see it. After the end of its `life` nothing of them counts any more. */
export interface Stay {
  phone: AssistPhone;
  life: Life;
  /** fires with the end of the life */
  unwanted: AbortSignal;
  protection: Protection;
  signalling: Signalling;
  iceServers(): Promise<RTCIceServer[]>;
  view(): AssistView;
  show(part: Partial<AssistView>): void;
  session(): AssistSessionRecord;
  /** The server has accepted a change: what it was asked before doesn't count any more. */
  changed(part: Partial<AssistSessionRecord>): void;
  /** The two speak with each other, here or in a call. */
  isTalking(): boolean;
  refreshDevice(): Promise<AssistDevice>;
  voice: Voice;
  /** The two talk over it until the end, which is said over it too. */
  hold(link: OwnerLink | HelperLink): void;
  /** Asks the server for news. */
  look(): void;
  end(end: End): void;
}
