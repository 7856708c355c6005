import type { ToolProps } from "../kit/contract";
import { CaptionReview } from "./CaptionReview";
import { SpeechClarificationCard } from "./SpeechClarificationCard";

type Props = ToolProps<"final-caption", "draft" | "onAdd" | "onNavigate">;

export function Batch27Caption({ feature, ...chat }: Props) {
  return feature === 48 ? <SpeechClarificationCard {...chat} /> : <CaptionReview feature={feature} {...chat} />;
}
