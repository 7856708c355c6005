import type { Device } from "../../core/device";
import type { Undo } from "../../core/events";
import type { Api } from "../../core/server/server";
import type { DeviceSoundCapture } from "../../media/capture/deviceSound";
import type { ScreenCapture } from "../../media/capture/screen";
import type { Life } from "../../media/link/life";
import type { HelperLink, OpenHelperLink, OpenOwnerLink, OwnerLink } from "./link";
import type { AssistPlugin } from "./plugin";
import type { Protection } from "./protection";
import type { AssistSessionRecord } from "./record";
import type { Signalling } from "./signalling";
import type { AssistDevice, AssistView } from "./view";
import type { Voice } from "./voice";

/** What remote help needs of the phone that it runs on. */
export interface AssistPhone {
  device: Pick<Device, "clock" | "events" | "media" | "network" | "page" | "storage">;
  api: Api;
  /** Comes back once the microphone may be used, and fails with the reason in words. */
  allow(what: "microphone", why: "call"): Promise<void>;
  plugin: AssistPlugin | undefined;
  startCapture(onEnded: () => void): Promise<ScreenCapture>;
  startDeviceSound(): Promise<DeviceSoundCapture>;
  /** Keeps the microphone in use while the person is in another app. */
  keepMicrophone(on: boolean): Promise<boolean>;
  /** Has the phone play aloud; gives the way back. */
  playAloud: (() => Undo) | undefined;
  openOwnerLink: OpenOwnerLink;
  openHelperLink: OpenHelperLink;
}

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
