import { type ComponentType, memo } from "react";
import type { ToolProps } from "../kit/contract";
import { AssistantPrefsMemory } from "./AssistantPrefsMemory";
import { CommonTimeSlot } from "./CommonTimeSlot";
import { DeliveryWindowCheck } from "./DeliveryWindowCheck";
import { DraftRedaction } from "./DraftRedaction";
import { PrivateReferenceAnswer } from "./PrivateReferenceAnswer";
import { PublicLinkShare } from "./PublicLinkShare";
import "./control.css";

type Props = ToolProps<"next-control", "accountId" | "scopeKey" | "draft" | "onAdd" | "onReplace">;

const TOOLS: Record<Props["feature"], ComponentType<Omit<Props, "feature">>> = {
  18: DeliveryWindowCheck,
  37: PrivateReferenceAnswer,
  75: CommonTimeSlot,
  83: AssistantPrefsMemory,
  84: PublicLinkShare,
  93: DraftRedaction,
};

/** Checks times, answers from one's own notes, and keeps private what isn't for others. */
export function Batch46Control({ draft, ...host }: Props) {
  // The others don't read the draft, and stay as they are while somebody writes.
  const readsDraft = host.feature === 93;
  return <OpenTool key={`${host.accountId} ${host.scopeKey}`} draft={readsDraft ? draft : ""} {...host} />;
}

const OpenTool = memo(function OpenTool({ feature, ...host }: Props) {
  const Tool = TOOLS[feature];
  return <Tool {...host} />;
});
