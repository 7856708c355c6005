import type { Device } from "../../core/device";
import type { Undo } from "../../core/events";
import type { Api } from "../../core/server/server";
import type { DeviceSoundCapture } from "../../media/capture/deviceSound";
import type { ScreenCapture } from "../../media/capture/screen";
import type { OpenHelperLink, OpenOwnerLink } from "./link";
import type { AssistPlugin } from "./plugin";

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
