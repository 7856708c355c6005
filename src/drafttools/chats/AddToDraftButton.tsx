import { useState } from "react";
import type { ToolHost } from "../kit/contract";
import { ForDraft, fitsDraft } from "../kit/draft";

interface AddToDraftButtonProps extends Pick<ToolHost, "draft" | "onAdd"> {
  value: string;
  /** There is nothing yet that would be worth adding. */
  isEmpty?: boolean;
}

/** A text as it will stand in the draft, and the button that puts it there, but not twice in a row. */
export function AddToDraftButton({ value, isEmpty = false, draft, onAdd }: AddToDraftButtonProps) {
  const [added, setAdded] = useState<string>();
  return (
    <ForDraft
      text={value}
      draft={draft}
      fits={(draft, text) => !isEmpty && text !== added && fitsDraft(draft, text)}
      onAdd={onAdd}
      onAdded={() => setAdded(value)}
      label="أضف للمسودة فقط"
      added="انضاف النص للمسودة، ما انبعت."
    />
  );
}
