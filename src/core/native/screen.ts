import type { PluginListenerHandle } from "@capacitor/core";
import { nativePlugin } from "./shell";

export interface ScreenFrame {
  /** a JPEG in base64 */
  data?: string;
  width?: number;
  height?: number;
  /** what is on the screen may not be shown */
  hidden?: boolean;
}

/** `ZorvaScreen`: the phone's screen and the sound of its apps. */
export interface ScreenPlugin {
  /** Rejects when the person refuses, and with "busy" in its text while another feature shares the screen. */
  start(preset: { maxEdge: number; fps: number; quality: number }): Promise<unknown>;
  stop(): Promise<unknown>;
  /** `reason` when it isn't done: "unsupported", "needs-permission", "not-sharing" or "failed" */
  sound(state: { on: boolean }): Promise<{ done?: boolean; reason?: string }>;
  /** Keeps the microphone in use while another app is in front. */
  microphone(state: { on: boolean }): Promise<{ done?: boolean }>;
  addListener(event: "frame", run: (frame: ScreenFrame) => void): Promise<PluginListenerHandle>;
  /** `data`: 16-bit mono samples at 48 kHz in base64 */
  addListener(event: "audio", run: (sound: { data: string }) => void): Promise<PluginListenerHandle>;
  addListener(event: "stopped", run: () => void): Promise<PluginListenerHandle>;
}

/** Nothing outside the Android shell. */
export const screenPlugin = (): ScreenPlugin | undefined => nativePlugin<ScreenPlugin>("ZorvaScreen");
