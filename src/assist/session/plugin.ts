import type { PluginListenerHandle } from "@capacitor/core";
import { nativePlugin } from "../../core/native/shell";
import type { NativeRequest } from "./frames";
import type { AssistScope } from "./record";

interface AssistPhoneStatus {
  sharing: boolean;
  /** the service is on */
  accessibility: boolean;
  /** Android's API level */
  sdk: number;
  controlOn: boolean;
}

/** How far the service is set up. */
export interface AccessState {
  running: boolean;
  enabled: boolean;
  sdk: number;
  /** whether Android keeps the service from being enabled, where it says so */
  restricted?: boolean;
  manufacturer?: string;
}

export interface PhoneApp {
  pkg: string;
  label: string;
}

/** `ZorvaAssist`, the phone's accessibility service. Every call may reject. */
export interface AssistPlugin {
  status(): Promise<AssistPhoneStatus>;
  apps(): Promise<{ apps: PhoneApp[] }>;
  /** Brings the app to the front. */
  launch(app: { pkg: string }): Promise<unknown>;
  /** Protects the phone during a session. With the scope "app" all but that one is hidden; `pkg` is empty for "device". */
  begin(session: { scope: AssistScope; pkg: string; control: boolean }): Promise<unknown>;
  end(): Promise<unknown>;
  /** On, it rejects while Android's permission is missing. */
  setControl(control: { on: boolean }): Promise<unknown>;
  /** Whether the helper may type into password and sign-in fields. */
  setHelperTypes(typing: { on: boolean }): Promise<{ on: boolean }>;
  /** The owner has completed a step alone. */
  handoverDone(): Promise<{ done: boolean }>;
  /** `reason`, when it isn't done: why the session pauses, or why a text wasn't typed */
  perform(request: NativeRequest): Promise<{ done: boolean; reason?: string }>;
  /** Draws the helper's mark over the screen for some seconds. */
  guide(mark: { kind: string; xy: number[] }): Promise<unknown>;
  openAccessibility(): Promise<unknown>;
  openAppInfo(): Promise<unknown>;
  openAssistService(): Promise<unknown>;
  accessState(): Promise<AccessState>;
  /** Reads a text aloud; not ready while there is no Arabic voice. */
  say(speech: { text: string }): Promise<{ ready: boolean }>;
  addListener(event: "control", run: (control: { on: boolean }) => void): Promise<PluginListenerHandle>;
  /** `reason`: "screen-stopped", "owner" or "notification" (a stop button of the phone's own), or another */
  addListener(event: "ended", run: (end: { reason?: string }) => void): Promise<PluginListenerHandle>;
  addListener(event: "gate", run: (gate: { paused?: string }) => void): Promise<PluginListenerHandle>;
  /** The service was switched on or off. */
  addListener(event: "service", run: () => void): Promise<PluginListenerHandle>;
}

/** Nothing outside the Android app: there one only watches. */
export const getAssistPlugin = (): AssistPlugin | undefined => nativePlugin<AssistPlugin>("ZorvaAssist");
