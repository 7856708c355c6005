import type { ToolProps } from "../kit/contract";
import { CaptionReview } from "./CaptionReview";
import { SpeechClarificationCard } from "./SpeechClarificationCard";

type Props = ToolProps<"final-caption", "draft" | "onAdd" | "onNavigate">;

export function Batch27Caption({ feature, draft, ...chat }: Props) {
  const clarifies = feature === 48;
  if (clarifies) return <SpeechClarificationCard draft={draft} {...chat} />;
  // The others don't read the draft, and stay as they are while somebody writes.
  const readsDraft = feature === 9;
  return <CaptionReview feature={feature} draft={readsDraft ? draft : ""} {...chat} />;
}
