import type { ToolProps } from "../kit/contract";
import { CaptionReview } from "./CaptionReview";
import { SpeechClarificationCard } from "./SpeechClarificationCard";

type Props = ToolProps<"final-caption", "draft" | "onAdd" | "onNavigate">;

export function Batch27Caption({ feature, draft, ...chat }: Props) {
  if (feature === 48) return <SpeechClarificationCard draft={draft} {...chat} />;
  // The others don't read the draft, and stay as they are while somebody writes.
  return <CaptionReview feature={feature} draft={feature === 9 ? draft : ""} {...chat} />;
}
