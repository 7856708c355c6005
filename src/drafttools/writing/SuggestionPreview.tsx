import type { ToolHost } from "../kit/contract";
import { ForDraft } from "../kit/draft";
import { Made } from "../kit/face";

interface SuggestionPreviewProps extends Pick<ToolHost, "draft" | "onAdd"> {
  text: string;
  /** told once it was added */
  clear(): void;
}

/** A text that one may take into the draft. */
export function SuggestionPreview({ text, draft, onAdd, clear }: SuggestionPreviewProps) {
  return (
    <Made title="معاينة الاقتراح">
      <ForDraft text={text} draft={draft} onAdd={onAdd} onAdded={clear} />
    </Made>
  );
}
