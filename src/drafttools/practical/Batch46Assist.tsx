import { type ComponentType, memo } from "react";
import type { ToolProps } from "../kit/contract";
import { ClaimCheckTool } from "./ClaimCheckTool";
import { DiscussionBoard } from "./DiscussionBoard";
import { FactsMessageTool } from "./FactsMessageTool";
import { LocalPollTool } from "./LocalPollTool";
import { OfferCompareTool } from "./OfferCompareTool";
import { PhoneTroubleTool } from "./PhoneTroubleTool";
import { PortLabelTool } from "./PortLabelTool";
import { SkillsSearchTool } from "./SkillsSearchTool";

type Props = ToolProps<"next-assist", "draft" | "onAdd">;
type Feature = Props["feature"];

const TOOLS: Record<Exclude<Feature, 38>, ComponentType> = {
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
  return feature === 38 ? <FactsMessageTool {...host} /> : <AloneTool feature={feature} />;
}

/** Knows nothing of the draft: a letter in the composer doesn't draw it anew. */
const AloneTool = memo(function AloneTool({ feature }: { feature: keyof typeof TOOLS }) {
  const Tool = TOOLS[feature];
  return <Tool />;
});
