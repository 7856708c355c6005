import type { ComponentType } from "react";
import type { ToolHost, ToolProps } from "../kit/contract";
import { CoercionReview } from "./CoercionReview";
import { LinkReview } from "./LinkReview";
import { MediaSearch } from "./MediaSearch";

type Props = ToolProps<"safety", "draft">;

const TOOLS: Record<Props["feature"], ComponentType<Pick<ToolHost, "draft">>> = {
  "link-review": LinkReview,
  "coercion-review": CoercionReview,
  "media-search": MediaSearch,
};

/** Looks at links and messages before one trusts them, and finds media that one has chosen. */
export function SafetyBatch({ feature, draft }: Props) {
  const Tool = TOOLS[feature];
  return <Tool draft={draft} />;
}
