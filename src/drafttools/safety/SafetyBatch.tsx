import type { ToolProps } from "../kit/contract";
import { CoercionReview } from "./CoercionReview";
import { LinkReview } from "./LinkReview";
import { MediaSearch } from "./MediaSearch";

/** Looks at links and messages before one trusts them, and finds media that one has chosen. */
export function SafetyBatch({ feature, draft }: ToolProps<"safety", "draft">) {
  if (feature === "link-review") return <LinkReview draft={draft} />;
  if (feature === "coercion-review") return <CoercionReview draft={draft} />;
  return <MediaSearch />;
}
