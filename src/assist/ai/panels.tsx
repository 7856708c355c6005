import { Bot, ListTodo, type LucideIcon } from "lucide-react";
import type { ComponentType } from "react";
import { lazyScreen } from "../../ui/lazy";
import type { AgentPanelProps } from "./agent/AgentPanel";
import { getAgentPlugin } from "./agent/plugin";

interface AssistantPanel {
  /** the button that opens it */
  label: string;
  Icon: LucideIcon;
  /** missing: always */
  isOffered?(): boolean;
  /** loaded when it is first opened */
  Panel: ComponentType<AgentPanelProps>;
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
