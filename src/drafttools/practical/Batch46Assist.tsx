import type { ComponentType } from "react";
import type { ToolHost, ToolProps } from "../kit/contract";
import { ClaimCheckTool } from "./ClaimCheckTool";
import { DiscussionBoard } from "./DiscussionBoard";
import { FactsMessageTool } from "./FactsMessageTool";
import { LocalPollTool } from "./LocalPollTool";
import { OfferCompareTool } from "./OfferCompareTool";
import { PhoneTroubleTool } from "./PhoneTroubleTool";
import { PortLabelTool } from "./PortLabelTool";
import { SkillsSearchTool } from "./SkillsSearchTool";

type Props = ToolProps<"next-assist", "draft" | "onAdd">;

const TOOLS: Record<Props["feature"], ComponentType<Pick<ToolHost, "draft" | "onAdd">>> = {
  38: FactsMessageTool,
  42: DiscussionBoard,
  46: ClaimCheckTool,
  60: PortLabelTool,
  61: OfferCompareTool,
  62: PhoneTroubleTool,
  80: LocalPollTool,
  82: SkillsSearchTool,
};

/** Small aids that work on what one types into them. */
export function Batch46Assist({ feature, ...host }: Props) {
  const Tool = TOOLS[feature];
  return <Tool {...host} />;
}
