import { Bot, ListTodo, type LucideIcon } from "lucide-react";
import type { ComponentType } from "react";
import { lazyScreen } from "../../ui/lazy";
import { getAgentPlugin } from "./agent/plugin";

export interface PanelProps {
  /** speaks a text while replies are spoken */
  say(text: string): void;
  /** speaks a text, and comes back when it has been spoken */
  voice(text: string): Promise<void>;
}

interface AssistantPanel {
  /** the button that opens it */
  label: string;
  Icon: LucideIcon;
  /** missing: always */
  isOffered?(): boolean;
  /** loaded when it is first opened */
  Panel: ComponentType<PanelProps>;
}

/** What else the assistant does, above the talk. To add one, add an entry. */
export const ASSISTANT_PANELS: Record<string, AssistantPanel | undefined> = {
  agent: {
    label: "وضع المهام (تجريبي)",
    Icon: Bot,
    isOffered: () => getAgentPlugin() !== undefined,
    Panel: lazyScreen(async () => (await import("./agent/AgentPanel")).AgentPanel),
  },
  tasks: { label: "مهامي", Icon: ListTodo, Panel: lazyScreen(async () => (await import("./tasks/AiTasks")).AiTasks) },
};
