import type { PluginListenerHandle } from "@capacitor/core";
import { nativePlugin } from "../../../core/native/shell";

interface AgentStatus {
  /** the service is on */
  accessibility: boolean;
  started: boolean;
  paused: boolean;
  /** the bar is in sight */
  bar: boolean;
  /** The owner has closed the microphone on the bar. */
  micOff: boolean;
}

/** Something on the phone's screen. What else it carries is the server's to read. */
export interface AgentNode {
  i: number;
  /** what tells it from others; it stays on the phone */
  sig?: string;
  text?: string;
  /** a field's name */
  hint?: string;
  editable?: boolean;
  /** its text is never read */
  password?: boolean;
}

export interface AgentScreen {
  /** the app in front */
  package?: string;
  nodes?: AgentNode[];
  /** "inactive" without the agent's service; else why the agent must not see this screen */
  reason?: string;
}

export interface AgentAction {
  kind: string;
  node?: number;
  sig?: string | undefined;
  text?: string;
  package?: string;
}

interface AgentBarChange {
  voiceOff?: boolean;
  micOff?: boolean;
  paused?: boolean;
  /** what was pressed: "stop", "pause", "continue", "voice" or "mic" */
  button?: string;
}

/** What `ZorvaAssist` does for the task agent. Every call may reject. */
export interface AgentPlugin {
  agentStatus(): Promise<AgentStatus>;
  agentScreen(): Promise<AgentScreen>;
  agentAct(action: AgentAction): Promise<{ done: boolean; reason?: string }>;
  /** Shows a text on the bar at the top of the screen. */
  agentBar(line: { text: string }): Promise<unknown>;
  agentPause(pause: { paused: boolean }): Promise<unknown>;
  agentStart(line: { text: string }): Promise<unknown>;
  agentStop(): Promise<unknown>;
  openAccessibility(): Promise<unknown>;
  apps(): Promise<{ apps: { pkg: string; label: string }[] }>;
  /** The phone has ended the agent by itself. */
  addListener(event: "agentEnded", run: () => void): Promise<PluginListenerHandle>;
  /** The service was switched on or off. */
  addListener(event: "service", run: () => void): Promise<PluginListenerHandle>;
  /** The owner has used the bar. */
  addListener(event: "agentBar", run: (change: AgentBarChange) => void): Promise<PluginListenerHandle>;
}

export const getAgentPlugin = (): AgentPlugin | undefined => nativePlugin<AgentPlugin>("ZorvaAssist");
