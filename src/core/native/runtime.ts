import { type PluginListenerHandle, registerPlugin } from "@capacitor/core";
import type { EventPayload } from "../records";

type NativePermission = "granted" | "denied" | "prompt" | "prompt-with-rationale";
export type AudioRouteId = "earpiece" | "speaker" | "wired" | "bluetooth";

export interface AudioRoutes {
  routes: { id: AudioRouteId; name: string }[];
  active?: AudioRouteId;
  needsBluetooth?: boolean;
}

export interface UpdateProgress {
  /** anything but "waiting" and "verifying" is a download */
  state: string;
  /** negative while it is unknown */
  percent: number;
  received?: number | null;
  total?: number | null;
  failures?: number;
}

/** "permission": installs from this app have to be allowed first. Otherwise the install prompt is showing. */
export interface InstallAnswer {
  status: string;
}

export interface SharedIntoApp {
  text?: string;
  subject?: string;
  files?: { name?: string; mime?: string; size?: number; path?: string }[];
}

/** The Android side's own operations. Each may reject. */
export interface RuntimePlugin {
  // the window
  insets(): Promise<{ top: number; bottom: number }>;
  setSystemBars(look: { dark: boolean; color?: string }): Promise<unknown>;
  setTextZoom(zoom: { percent: number }): Promise<unknown>;
  /** `cap` in Hz, 0 for none */
  setRefreshRate(rate: { cap: number; max: boolean }): Promise<unknown>;
  refreshInfo(): Promise<{ current: number; highest: number }>;
  /** `thermal` is 0 while the phone is cool */
  powerState(): Promise<{ thermal: number; saver: boolean }>;
  /** while on, screenshots and the task preview are blocked */
  setSecure(state: { on: boolean }): Promise<unknown>;

  // what the app was opened with; each is handed out once
  pushToken(): Promise<{ token?: string }>;
  takeLaunchTarget(): Promise<{ call?: string; answer?: boolean; scope?: string; id?: string }>;
  takeShared(): Promise<SharedIntoApp>;

  // permissions
  permissionStatus(): Promise<{ microphone: NativePermission; camera: NativePermission }>;
  requestMicrophone(): Promise<{ granted: boolean }>;
  requestCamera(): Promise<{ granted: boolean }>;
  openSettings(): Promise<unknown>;

  // tones and ringing
  setTonePrefs(prefs: { json: string }): Promise<unknown>;
  previewTone(tone: { spec: string; call: boolean }): Promise<unknown>;
  stopPreview(): Promise<unknown>;
  /** only the status "selected" with a `uri` is a choice */
  pickDeviceTone(tone: { call: boolean; current: string }): Promise<{ status: string; uri?: string; title?: string }>;
  startRing(ring: { personId: string }): Promise<unknown>;
  stopRing(): Promise<unknown>;
  /** whether an incoming call may fill the locked screen */
  callScreenStatus(): Promise<{ fullScreen: boolean }>;
  openCallScreenSettings(): Promise<unknown>;

  // where a call is heard
  audioRoutes(): Promise<AudioRoutes>;
  setAudioRoute(route: { id: AudioRouteId }): Promise<unknown>;
  resetAudio(): Promise<unknown>;
  setSpeaker(state: { on: boolean }): Promise<unknown>;
  requestBluetooth(): Promise<unknown>;

  // contacts, calendar, files
  saveContact(contact: { name: string; phone: string }): Promise<unknown>;
  /** any status but "selected": the person backed out */
  pickContact(): Promise<{ status: string; name?: string; phone?: string }>;
  openCalendarEvent(event: EventPayload): Promise<unknown>;
  /** The native side downloads the file itself, with the token. */
  exportPrivateFile(file: {
    url: string;
    idToken: string;
    name: string;
    action: "save" | "share";
  }): Promise<{ status: "saved" | "shared" | "cancelled" }>;

  // packages
  installUpdate(update: {
    url: string;
    sha256: string;
    versionCode: number;
    size: number;
    idToken?: string;
  }): Promise<InstallAnswer>;
  installStoreApp(app: { url: string; sha256?: string; idToken: string }): Promise<InstallAnswer>;
  canInstallUpdates(): Promise<{ allowed: boolean }>;
  openInstallPermission(): Promise<unknown>;

  addListener(event: "updateProgress", run: (progress: UpdateProgress) => void): Promise<PluginListenerHandle>;
  /** `type`: "call", "call_end", "call_delivered" among others */
  addListener(event: "push", run: (push: { type?: string }) => void): Promise<PluginListenerHandle>;
}

/** Only to be called where `isNativeShell()` holds; elsewhere every call rejects. */
export const ZorvaRuntime = registerPlugin<RuntimePlugin>("ZorvaRuntime");
